using System.Text.RegularExpressions;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Copies what the game needs of a mod to where the game looks for it, and deletes there what its author deleted.</summary>
public static class ModDeployTool
{
    public const string ABFilePreFallback = ModAgent.NameStandIn;

    private const RegexOptions AnyCase = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("ModDeploy");

    /// <summary>What only authors need.</summary>
    private static readonly HashSet<string> authorsOnly =
        new(["abs", "excel", "valuebundle", "modengineproject", "_streamingassets"], StringComparer.OrdinalIgnoreCase);

    public static void ModDeploy(string srcRoot, string dstRoot, ModDeploySrcPos srcPos, string modName) =>
        ModDeployFinal(srcRoot, dstRoot, srcPos, modName);

    /// <summary>The bundles stay that are deployed already, unless the source has some.</summary>
    /// <param name="srcPos">Makes no difference.</param>
    public static void ModDeployFinal(string srcRoot, string dstRoot, ModDeploySrcPos srcPos, string modName)
    {
        logger.Info("[{0}] >> [{1}]", srcRoot, dstRoot);
        var results = new SyncEx(srcRoot, dstRoot) { Logger = logger }.Start(new()
        {
            ExcludeHidden = true,
            ExcludeDirs = Patterns(@"^ABS($|/)", @"^Excel($|/)", @"^valuebundle($|/)", @"^ModEngineProject($|/)"),
            ExcludeFiles = Patterns(@"^resourceindex(|_v\d)\.bytes$", @"\.meta$"),
            DeleteFromDest = true,
            DeleteExcludeDirs = Patterns(@"^_StreamingAssets($|/)"),
        });
        logger.Info(results.Info);
        if (ModDeployConfig.SafeModFileName || KXRuntimeOptions.Has("RL_SafeModFileName"))
            EscapeABFileNames(dstRoot, modName);
    }

    /// <summary>Takes the mod's name out of those of its bundles and writes it into a text instead.</summary>
    public static void EscapeABFileNames(string deployRoot, string modName)
    {
        if (!modName.Contains('#'))
            return;
        var bundles = deployRoot.Sub(ModPathHelper.DeployABSFolderName);
        foreach (var file in bundles.GetTopFiles().Where(file => file.Name.StartsWithG(modName)))
            file.MoveTo(bundles.Sub(ABFilePreFallback + file.Name[modName.Length..]), overwrite: true);
        deployRoot.Sub("Interface").Sub(ModPathHelper.NameFile).WriteAllText(modName);
        logger.Warn("重命名AB包文件名称完成");
    }

    /// <summary>The first file with a "#" in its path, which can't be uploaded; null when there is none.</summary>
    public static string? CheckBeforeUpload(string root) =>
        root.GetAllFiles().Select(file => root.GetRelativePath(file.FullName)).FirstOrDefault(static path => path.Contains('#'));

    /// <summary>An earlier form: folder by folder, and nothing beside them.</summary>
    public static void ModDeployNew(string srcRoot, string dstRoot, ModDeploySrcPos srcPos)
    {
        var kept = new HashSet<string>(["_streamingassets"], StringComparer.OrdinalIgnoreCase);
        foreach (var folder in new DirectoryInfo(srcRoot).GetDirectories())
        {
            if (folder.Attributes.HasFlag(FileAttributes.Hidden) || folder.Name.StartsWith('.') || authorsOnly.Contains(folder.Name))
                continue;
            kept.Add(folder.Name);
            DeploySub(srcRoot, dstRoot, folder.Name);
        }
        if (srcPos == ModDeploySrcPos.BuildDstFolder)
            DeploySub(srcRoot, dstRoot, ModPathHelper.DeployABSFolderName);
        foreach (var folder in new DirectoryInfo(dstRoot.CreateDir()).GetDirectories().Where(folder => !kept.Contains(folder.Name)))
        {
            logger.Warn("删除无效目录 [{0}]", folder.FullName);
            folder.FullName.SafeDelFolder();
        }
        foreach (var file in dstRoot.GetTopFiles())
        {
            logger.Warn("删除无效文件 [{0}]", file.FullName);
            file.FullName.SafeDeleteFile();
        }
    }

    public static void DeploySub(string srcRoot, string dstRoot, string sub)
    {
        var (source, copy) = (srcRoot.Sub(sub), dstRoot.Sub(sub));
        if (!source.ExistsAsFolder())
            return;
        logger.Info("[{0}] >> [{1}]", source, copy);
        new SyncEx(source, copy) { Logger = logger }
            .Start(new() { ExcludeHidden = true, DeleteFromDest = true, ExcludeFiles = Patterns(@"\.meta$") });
    }

    /// <summary>The earliest form, which looks at names only, however deep they lie.</summary>
    public static void ModDeployOld(string srcRoot, string dstRoot, ModDeploySrcPos srcPos)
    {
        logger.Info("[{0}] >> [{1}]", srcRoot, dstRoot);
        new SyncEx(srcRoot, dstRoot) { Logger = logger }.Start(new()
        {
            ExcludeHidden = true,
            ExcludeDirs = Patterns(@"(^|/)(ABS|excel|valuebundle|ModEngineProject)$"),
            ExcludeFiles = Patterns(@"(^|/)resourceindex\.bytes$", @"\.meta$"),
            DeleteFromDest = true,
            DeleteExcludeDirs = srcPos == ModDeploySrcPos.AssetsFolder ? Patterns(@"(^|/)_StreamingAssets$") : null,
        });
    }

    private static Regex[] Patterns(params string[] patterns) => Array.ConvertAll(patterns, static pattern => new Regex(pattern, AnyCase));
}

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

/// <summary>Where a mod comes from when it is deployed.</summary>
public enum ModDeploySrcPos
{
    /// <summary>Where it is authored.</summary>
    AssetsFolder = 0,

    /// <summary>The mod is built already, with its bundles.</summary>
    BuildDstFolder = 1,
}

public static class ModDeployConfig
{
    /// <summary>The names of a mod's bundles don't contain its own, which has a "#" that some shops refuse.</summary>
    public static bool SafeModFileName { get; set; }
}
