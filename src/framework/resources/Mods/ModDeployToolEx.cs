namespace Corvane.ResourceManager;

public static class ModDeployToolEx
{
    /// <summary>From where it is authored.</summary>
    public static void ModDeploy(ModAgent agent)
    {
        KXEngineEnv.ThrowInNotInEditor("ModDeployToolEx.ModDeploy");
        ModDeployTool.ModDeploy(agent.SrcRoot!, agent.DeployRoot, ModDeploySrcPos.AssetsFolder, agent.ModName);
    }

    /// <summary>Puts a built mod among those that the game loads.</summary>
    public static void ModDeployFromBuildDst2Game(string modName, string SrcRoot)
    {
        Mini.ThrowIfFalse(ModPathHelper.IsValidModName(modName), "放置到标准MOD输出目录的MOD名称必须是标准的");
        ModDeployTool.ModDeploy(SrcRoot, ModPathHelper.FolderOf(ModPathHelper.AllModDeployRoot, modName), ModDeploySrcPos.BuildDstFolder, modName);
    }
}
