using MLib.Files;

namespace Corvane.ResourceManager;

// Where each copy of a mod lies, and which mods there are.
public static partial class ModPathHelper
{
    public const string DeployABSFolderName = "_StreamingAssets";
    public const string DeployABSFolderNameWithEnd = DeployABSFolderName + "/";
    public const string DeployABSFolderNameS = "SStreamingAssets";
    public const string DeployAddressableFolderName = "_Addressable";
    public const string StreamedModsRootFolder = "StreamedMods.KX";

    private const string Replaced = ".old";

    private static readonly string writable = KXEngineEnv.IsEditorOrStandardWin ? KXAppEngine.ProjectRoot : KXEngineEnv.PersistentDataPath;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    public static string ProjectRoot { get; } = KXAppEngine.ProjectRoot;
    public static string AssetsSrcRoot { get; } = ProjectRoot.Sub("Assets");

    /// <summary>Where mods are authored, a folder for each.</summary>
    public static string AllModSrcRoot { get; } = AssetsSrcRoot.Sub("ZelUser.Mod");

    public static string SrcDebugRoot { get; } = KXEngineEnv.DebugPath;

    /// <summary>Where players put their mods, a folder for each.</summary>
    public static string AllModDeployRoot { get; } = Whole(writable.Sub("DeployedMods.KX")).CreateDir();

    /// <summary>The mods that were there before, while others take their place.</summary>
    internal static string ReplacedMods => AllModDeployRoot + Replaced;

    /// <summary>What was unpacked of the mods that come with the program.</summary>
    public static string AllModStreamedRoot { get; } =
        writable.Sub(KXEngineEnv.IsEditorOrStandardWin ? "StreamedMods.KX" : "StreamingMods.KX").CreateDir();

    /// <summary>Where mods were deployed before.</summary>
    public static string AllModDeployRootLegacy { get; } = writable.Sub("KXFrameWork.Mods");

    /// <summary>The game's own files that are taken as they are, unpacked.</summary>
    public static string InnerRESDeployRoot { get; } = KXAppEngine.InTemp("RES").CreateDir();

    public static string DeployDebugRoot { get; } = KXAppEngine.InTemp("ModDebug").CreateDir();

    /// <summary>For what the loader tells those who look for a mistake.</summary>
    public static string RuntimeDebugFolder => KXAppEngine.IsEditor ? SrcDebugRoot : DeployDebugRoot;

    /// <summary>All mods that are there, each once, those of players first.</summary>
    public static List<string> AllModNamesRuntime
    {
        get
        {
            IEnumerable<string> roots = [AllModDeployRoot, AllModStreamedRoot, AllModDeployRootLegacy];
            if (KXAppEngine.IsEditor && !ResourceLoaderConfig.LoadFromABAlways)
                roots = roots.Append(AllModSrcRoot);
            // Names that differ only in their case mean the same mod.
            return [.. roots.Where(FolderStrExts.ExistsAsFolder).SelectMany(GetAllModNamesFromDir)
                .Concat(ExternalModNamesRuntime).Distinct(StringComparer.OrdinalIgnoreCase)];
        }
    }

    /// <summary>The mods that can be loaded, in lower case, each behind those that it needs.</summary>
    public static List<string> AllModNamesRuntimeAutoOrdered()
    {
        foreach (var stranger in FolderNames(AllModDeployRoot).Except(GetAllModNamesFromDir(AllModDeployRoot)))
            logger.Error("[{0}]已跳过：名字应该像[owner#name#1.0]。", AllModDeployRoot.Sub(stranger));
        return LoadableMods.InOrder(AllModNamesRuntime);
    }

    public static List<ModAgent> AllModAgentRuntime => [.. AllModNamesRuntime.Select(static name => new ModAgent(name))];

    public static List<string> AllModNamesBuildTime
    {
        get
        {
            KXEngineEnv.ThrowInNotInEditor("ModFacade.AllModNamesBuildTime");
            return [.. GetAllModNamesFromDir(AllModSrcRoot), .. ExternalModNamesBuildTime];
        }
    }

    public static List<string> InvalidModNamesInSrc
    {
        get
        {
            KXEngineEnv.ThrowInNotInEditor("ModFacade.InvalidModNamesInSrc");
            return [.. FolderNames(AllModSrcRoot).Where(static name => !IsValidModName(name))];
        }
    }

    public static List<string> GetAllModNamesFromDir(string folder) => [.. FolderNames(folder).Where(IsValidModName)];

    /// <summary>Where a mod is deployed, or will be. An old copy that nobody needs any more is deleted.</summary>
    public static string GetNormalModDeployRoot(string modName)
    {
        SafeDeleteDeployRootLegacy();
        var (current, legacy) = (FolderOf(AllModDeployRoot, modName), FolderOf(AllModDeployRootLegacy, modName));
        if (!legacy.ExistsAsFolder())
            return current;
        if (!current.ExistsAsFolder())
            return legacy;
        logger.Info("删除旧的DeployedMods [{0}]", legacy);
        legacy.SafeDelFolder();
        return current;
    }

    public static void SafeDeleteDeployRootLegacy()
    {
        if (!AllModDeployRootLegacy.ExistsAsFolder() || FolderNames(AllModDeployRootLegacy).Any())
            return;
        logger.Warn("删除旧的DeployedRoot [{0}]", AllModDeployRootLegacy);
        AllModDeployRootLegacy.SafeDelFolder();
    }

    public static string GetStreamedModRoot(string modName) => FolderOf(AllModStreamedRoot, modName);
    public static bool IsModDeployed(string modName) => GetNormalModDeployRoot(modName).ExistsAsFolder();
    public static bool IsModStreamed(string modName) => GetStreamedModRoot(modName).ExistsAsFolder();
    public static string GetBuildTempFolder(string modName) => KXAppEngine.InTemp("ModGenDataRoot").Sub(modName);

    /// <summary>Whether an editor may take the mod from where it is authored.</summary>
    public static bool CanRunInSrc(string modName)
    {
        KXEngineEnv.ThrowInNotInEditor("ModFacade.CanRunInSrc");
        return !IsExternalMod(modName) && !ResourceLoaderConfig.LoadFromABAlways && AllModSrcRoot.Sub(modName).ExistsAsFolder();
    }

    /// <summary>
    /// The folder of a mod has its name in lower case. One that somebody copied there under the name as its author writes it
    /// counts too, also where the case of files matters.
    /// </summary>
    internal static string FolderOf(string root, string modName)
    {
        var folder = root.Sub(modName.ToLowerInvariant());
        return folder.ExistsAsFolder() || !root.ExistsAsFolder() ? folder
            : FolderNames(root).FirstOrDefault(name => name.Equals(modName, StringComparison.OrdinalIgnoreCase)) is { } written ? root.Sub(written)
            : folder;
    }

    /// <summary>Brings the mods back whose replacement never came, because the program ended in between.</summary>
    private static string Whole(string mods)
    {
        if (!mods.ExistsAsFolder() && (mods + Replaced).ExistsAsFolder())
            Directory.Move(mods + Replaced, mods);
        return mods;
    }

    /// <summary>
    /// In the same order on every machine: of two mods that replace the same thing the later one may win. None of a folder that can't be
    /// listed.
    /// </summary>
    internal static IEnumerable<string> FolderNames(string folder) =>
        Directory.EnumerateDirectories(folder, "*", new EnumerationOptions { AttributesToSkip = 0 })
            .Select(static path => Path.GetFileName(path)).Order(StringComparer.Ordinal);
}
