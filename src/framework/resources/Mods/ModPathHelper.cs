using System.Collections.Frozen;
using System.Text.RegularExpressions;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>How mods are called, where they lie, and what their asset keys mean.</summary>
public static partial class ModPathHelper
{
    /// <summary>Stands for the game's own content where others name a mod.</summary>
    public const string InnerModName = "";

    public const string AllModAssetKeyRoot = "Assets/ZelUser.Mod/";
    public const string InnerRawAssetKeyRoot = "Assets/ZelUser.RES/";

    public const string InnerRawAssetZipABName = "kxframework_res.bytes";
    public const string InnerRawAssetZipFileKey = "Assets/StreamingAssets/" + InnerRawAssetZipABName;
    public const string InnerVirtualAssetsABName = "kxframework_virtual_assets.bytes";
    public const string InnerVirtualAssetDescFileKey = "Assets/StreamingAssets/" + InnerVirtualAssetsABName;
    public const string SelfOverrideABName = "kxframework_overrides.bytes";
    public const string InnerSelfOverrideFile = "Assets/Corvane.Application/Interface/overrides.txt";

    internal const string BundleFolder = "ABS/", RawFolder = "RES/";

    public const string DeployABSFolderName = "_StreamingAssets";
    public const string DeployABSFolderNameWithEnd = DeployABSFolderName + "/";
    public const string DeployABSFolderNameS = "SStreamingAssets";
    public const string DeployAddressableFolderName = "_Addressable";
    public const string StreamedModsRootFolder = "StreamedMods.KX";

    private const string Replaced = ".old";
    private const string Archive = "other.bundle", ArchiveSum = Archive + ".md5.bytes", UnpackedSum = Archive + ".md5.txt";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");
    private static readonly string writable = KXEngineEnv.IsEditorOrStandardWin ? KXAppEngine.ProjectRoot : KXEngineEnv.PersistentDataPath;

    private static readonly FrozenSet<string> TextAssetExts =
        FrozenSet.Create(StringComparer.Ordinal, ".txt", ".html", ".htm", ".xml", ".bytes", ".json", ".csv", ".yaml", ".fnt");

    public static bool ForceModNameLowerCaseOnly { get; set; } = KXRuntimeOptions.Has("ModName_LowerCaseOnly");

    /// <summary>Owner, name and version, as in "qinglan#lantern_feast#1.2". Nothing in it can lead out of a folder.</summary>
    public static bool IsValidModName(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        return IsValidModName(name.AsSpan());
    }

    private static bool IsValidModName(ReadOnlySpan<char> name) =>
        (ForceModNameLowerCaseOnly || PlatformAware.TargetPlatform == PlatformKind.IosPlayer ? LowerCaseName() : AnyName()).IsMatch(name);

    [GeneratedRegex(@"^[A-Za-z0-9\-\.][@A-Za-z0-9_\-\.]+#[A-Za-z0-9_\-\.]+#[0-9][0-9\.]*\z", RegexOptions.CultureInvariant)]
    private static partial Regex AnyName();

    [GeneratedRegex(@"^[a-z0-9\-\.][@a-z0-9_\-\.]+#[a-z0-9_\-\.]+#[0-9][0-9\.]*\z", RegexOptions.CultureInvariant)]
    private static partial Regex LowerCaseName();

    // A key of a mod is "Assets/ZelUser.Mod/", its name, and the path in its folder.

    public static KXAssetType GetAssetType(string assetKey)
    {
        if (assetKey.StartsWithG(InnerRawAssetKeyRoot))
            return KXAssetType.InnerRES;
        if (!assetKey.StartsWithG(AllModAssetKeyRoot))
            return assetKey.StartsWithG("Assets/") ? KXAssetType.InnerAB : KXAssetType.None;
        return ModOf(assetKey, out var path).IsWhiteSpace() ? KXAssetType.None
            : path.StartsWith(BundleFolder, StringComparison.Ordinal) ? KXAssetType.ModAB
            : path.StartsWith(RawFolder, StringComparison.Ordinal) ? KXAssetType.ModRES
            : KXAssetType.ModOther;
    }

    public static bool CanBeLoadedAsBytes(string assetKey) => GetAssetType(assetKey) switch
    {
        KXAssetType.None => false,
        KXAssetType.InnerAB or KXAssetType.ModAB => TextAssetExts.Contains(assetKey.Ext().ToLowerInvariant()),
        _ => true,
    };

    public static string GetAssetKeyRoot(string modName) => $"{AllModAssetKeyRoot}{modName}/";

    /// <summary>The mod of a key, always as the same string; <see cref="InnerModName"/> for what belongs to none.</summary>
    public static string GetModNameFromAssetKey(string assetKey)
    {
        if (!assetKey.StartsWithG(AllModAssetKeyRoot))
            return InnerModName;
        var mod = ModOf(assetKey, out _);
        return IsValidModName(mod) ? mod.ToStrInterned() : InnerModName;
    }

    /// <summary>The key of a file among the project's assets.</summary>
    public static string GetAssetKeyFromRealPath(string realPath)
    {
        KXEngineEnv.ThrowInNotInEditor("ModFacade.GetAssetKeyFromRealPath");
        var key = ProjectRoot.GetRelativePath(realPath).Replace('\\', '/');
        Mini.ThrowIfFalse(key.StartsWithG("Assets/"), "MW编程错误，无法获取AssetKey [{0}]/[{1}]/[{2}]", key, realPath, ProjectRoot);
        return key;
    }

    /// <summary>The bundle of a folder where a mod is authored: ABS/ui/icons gives "ab#cd#1.0_ui_icons".</summary>
    public static string GetABNameFromRealPath(string realPath)
    {
        KXEngineEnv.ThrowInNotInEditor("ModFacade.GetABNameFromRealPath");
        var path = AllModSrcRoot.GetRelativePath(realPath).ToLowerInvariant().Replace('\\', '/');
        var at = path.IndexOf("/abs", StringComparison.Ordinal);
        return (at < 0 ? path : path.Remove(at, "/abs".Length)).Replace('/', '_');
    }

    /// <param name="path">What follows in the mod's folder; empty when the key ends with the name.</param>
    private static ReadOnlySpan<char> ModOf(string modKey, out ReadOnlySpan<char> path)
    {
        var rest = modKey.AsSpan(AllModAssetKeyRoot.Length);
        var end = rest.IndexOf('/');
        path = end < 0 ? [] : rest[(end + 1)..];
        return end < 0 ? rest : rest[..end];
    }

    // Where each copy of a mod lies, and which mods there are.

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

    // Mods that come with the program: their bundles are read where they are, the rest is an archive that is unpacked.

    private static string Packaged => KXEngineEnv.InStreamingAssetsFolder(StreamedModsRootFolder);

    /// <summary>For a build of the program: packs deployed mods with it, and no others.</summary>
    public static void BuildStreamedMods(IEnumerable<string>? mods)
    {
        Packaged.DelFolder();
        foreach (var name in mods ?? [])
        {
            var (source, target) = (FolderOf(AllModDeployRoot, name), Packaged.Sub(name.ToLowerInvariant()));
            var (bundles, archive) = (source.Sub(DeployABSFolderName), target.Sub(Archive));
            if (bundles.ExistsAsFolder())
            {
                logger.Info("[{0}] >> [{1}]", bundles, target.Sub(DeployABSFolderNameS));
                EasySyncEx.Mirror(bundles, target.Sub(DeployABSFolderNameS));
            }
            logger.Info("[{0}] >> [{1}]", source, archive);
            new KXFastZip { IgnoreDelegate = path => path.IsSubOf(bundles) }.ZipFolder(source, archive, null);
            target.Sub(ArchiveSum).WriteAllText(archive.FileMD5Ex());
        }
    }

    /// <summary>
    /// Unpacks the mods that come with the program, as far as that hasn't been done. Before the loader starts. One that can't be
    /// unpacked, for instance onto a full disk, is tried again with the next start.
    /// </summary>
    public static void PrepareStreamedMods()
    {
        foreach (var gone in FolderNames(AllModStreamedRoot.CreateDir()).Where(static name => !FolderOf(Packaged, name).ExistsAsFolder()).ToList())
        {
            logger.Info("程序不再自带Mod[{0}]", gone);
            AllModStreamedRoot.Sub(gone).SafeDelFolder();
        }
        foreach (var archive in Packaged.GetFiles(Archive, SearchOption.AllDirectories))
        {
            if (Packaged.GetRelativePath(archive.FullName).Split('/') is not [var name, _])
                continue;
            if (!IsValidModName(name))
            {
                logger.Warn("目录名称不正确 [{0}]", archive.FullName);
                continue;
            }
            try
            {
                Prepare(name, archive);
            }
            catch (Exception e)
            {
                logger.Error(e, "Mod[{0}]无法解压", name);
            }
        }
    }

    private static void Prepare(string name, FileInfo archive)
    {
        var target = AllModStreamedRoot.Sub(name.ToLowerInvariant());
        var (expected, unpacked) = (archive.FullName.ParentFolder().Sub(ArchiveSum).TryReadAllText(), target.Sub(UnpackedSum).TryReadAllText());
        if (expected is not null && expected == unpacked)
        {
            logger.Info("Other包不需要重新解压: [{0}]", name);
            return;
        }
        if (expected is null)
            logger.Warn("Other包没有MD5跟随，重新解压. [{0}]", name);
        else if (unpacked is null)
            logger.Warn("Other包本地MD5不存在，重新解压. [{0}]", name);
        else
            logger.Warn("Other包MD5不一致，重新解压. [{0}] [实际{1}] [应该{2}]", name, unpacked, expected);
        // Until everything is there, nothing says so.
        target.Sub(UnpackedSum).Delete();
        new KXFastZip { CheckCrcBeforeOverwrite = true, CleanDstFolder = true }
            .UnZip(archive.OpenRead(), target, null, $"释放MOD[{name}]", logger);
        if (expected is not null)
            target.Sub(UnpackedSum).WriteAllText(expected);
    }
}

/// <summary>What an asset key leads to.</summary>
public enum KXAssetType
{
    None = 0,

    /// <summary>An asset in the game's own bundles.</summary>
    InnerAB = 1,

    /// <summary>A file of the game that is taken as it is.</summary>
    InnerRES = 2,

    /// <summary>An asset in a mod's bundles.</summary>
    ModAB = 3,

    /// <summary>A file of a mod that is taken as it is.</summary>
    ModRES = 4,

    /// <summary>Anything else of a mod: what describes and configures it.</summary>
    ModOther = 5,
}
