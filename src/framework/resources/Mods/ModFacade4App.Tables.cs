using System.Diagnostics;
using MLib.Files;

namespace Corvane.ResourceManager;

// Workbooks of mods become tables that the game reads.
public static partial class ModFacade4App
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("ModFacade");

    private static IConfigTableService Tables => Solo<IConfigTableService>.One ?? throw new NotSupportedException("IConfigTableService");

    /// <summary>Makes the tables of all mods authored in this project.</summary>
    public static void GenDataInEditor(string regV2Folder, bool force)
    {
        foreach (var name in ModPathHelper.AllModNamesBuildTime)
        {
            var agent = new ModAgent(name, forBuild: true);
            var clock = Stopwatch.StartNew();
            logger.Info("►►►►►►►►►►►► 开始生成MOD配置表 [{0}]", agent.ModName);
            Tables.GenDataInEditor(regV2Folder, agent.SrcRoot!, agent.TempRoot!.CreateDir(), agent.ABSDeployRoot, "", force);
            logger.Info("◄◄◄◄◄◄◄◄◄◄◄◄ MOD配置表完成 [{0}], 耗时 {1}", agent.ModName, clock.Elapsed.FormatTimeSpanShort());
        }
    }

    /// <param name="dstRoot">The deployed mod that gets the tables.</param>
    public static void GenDataRuntime(string modName, string srcFolder, string dstRoot, bool force) =>
        Tables.GenDataByExtToolsV2(ModFacade4AppConfig.RegV2Path, srcFolder, ModPathHelper.GetBuildTempFolder(modName),
            dstRoot.Sub(ModPathHelper.DeployABSFolderName), "", ModFacade4AppConfig.Excel2XMLToolPath, force);

    /// <summary>The tables go where the workbooks are.</summary>
    public static void GenDataRuntimeInUserSrcFolder(string modName, string srcFolder, bool force)
    {
        Mini.ThrowIfFalse(ModPathHelper.IsValidModName(modName), "放置到标准MOD输出目录的MOD名称必须是标准的[{0}]", modName);
        GenDataRuntime(modName, srcFolder, srcFolder, force);
    }

    /// <summary>As <see cref="GenDataRuntimeInUserSrcFolder"/>, while frames go on; a routine may yield it.</summary>
    public static KXVoidYieldInstruction GenDataRuntimeToDefaultLocationAsync(string modName, string srcFolder, bool force) =>
        KXVoidYieldInstruction.WrapInThreadPool("GenData", () => GenDataRuntimeInUserSrcFolder(modName, srcFolder, force));
}
