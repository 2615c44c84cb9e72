using System.Collections.Concurrent;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// One mod on the disk: which of its copies counts, and where everything in it lies. A mod has bundles, plain files in "RES",
/// and texts in "Interface" and "Config" that describe it.
/// </summary>
public sealed partial class ModAgent
{
    public const string VirtualFileName = "_virtuals.txt";

    /// <summary>Begins the files of a mod's bundles where its own name would do harm.</summary>
    internal const string NameStandIn = "vasko";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("MODAgent");

    /// <summary>Which copy of a mod was taken last, so that the log tells it only when it changes.</summary>
    private static readonly ConcurrentDictionary<string, ModType> active = new(StringComparer.Ordinal);

    private readonly string name;

    /// <param name="forBuild">The mod needn't be there yet.</param>
    /// <param name="modRoot">A copy somewhere else, instead of the one that the game would take.</param>
    public ModAgent(string modName, bool forBuild = false, string? modRoot = null)
    {
        Mini.ThrowIfFalse(ModPathHelper.IsValidModName(modName), "程序编写错误：MOD名称非法 [{0}]", modName);
        (name, ModName) = (modName, modName.ToLowerInvariant());
        if (forBuild)
            Upgrade(modName);
        (Type, DeployRoot) = modRoot is null ? ChooseCopy() : (ModType.None, modRoot);
        ABSDeployRoot = IsStreamed ? PackagedBundles() : DeployedBundles();

        if (KXAppEngine.IsEditor && modRoot is null && !IsStreamed)
        {
            SrcRoot = ModPathHelper.TryGetExternalModDef(ModName)?.SrcRoot ?? ModPathHelper.AllModSrcRoot.Sub(modName);
            Mini.ThrowIfTrue(IsExternal && ABSSrcRoot.ExistsAsFolder(), "简单模式下的MOD不可以有ABS目录");
            RunInSrc = !IsExternal && ModPathHelper.CanRunInSrc(modName);
        }
        Root = RunInSrc ? SrcRoot! : DeployRoot;
        Mini.ThrowIfFalse(forBuild || Root.ExistsAsFolder(),
            modRoot is null ? "编程错误，MOD[{0}]在源码和发布目录都不存在。[{1}]" : "编程错误，MOD[{0}]的根目录不存在。[{1}]", modName, Root);
    }

    /// <summary>In lower case.</summary>
    public string ModName { get; }

    public ModType Type { get; }
    public bool IsExternal => Type == ModType.External;
    public bool IsStreamed => Type == ModType.Streamed;

    /// <summary>An editor takes the mod from where it is authored.</summary>
    public bool RunInSrc { get; }

    /// <summary>The folder that is read.</summary>
    public string Root { get; }

    public string ABSFolder => RunInSrc ? ABSSrcRoot! : ABSDeployRoot;
    public string ConfigFolder => Root.Sub("Config");
    public string InterfaceFolder => Root.Sub("Interface");
    public string VirtualAssetsFile => InterfaceFolder.Sub(VirtualFileName);
    public string OverrideFile => InterfaceFolder.Sub("overrides.txt");
    public string OverrideFile1 => InterfaceFolder.Sub("_overrides.txt");
    public string RequiresFile => InterfaceFolder.Sub("requires.txt");

    public string DeployRoot { get; }
    public string ABSDeployRoot { get; }
    public string InterfaceDeployRoot => DeployRoot.Sub("Interface");
    public string DeployVirtualAssetsPath => InterfaceDeployRoot.Sub(VirtualFileName);

    /// <summary>Where it is authored; null outside an editor.</summary>
    public string? SrcRoot { get; }

    public string? ExcelRoot => SrcRoot?.Sub("excel");
    public string? ValueBundleRoot => SrcRoot?.Sub("valuebundle");
    public string? ABSSrcRoot => SrcRoot?.Sub("ABS");
    public string? RESSrcRoot => SrcRoot?.Sub("RES");
    public string? InterfaceSrcRoot => SrcRoot?.Sub("Interface");
    public string? SrcVirtualAssetsPath => InterfaceSrcRoot?.Sub(VirtualFileName);
    public string? TempRoot => KXAppEngine.IsEditor ? ModPathHelper.GetBuildTempFolder(name) : null;

    public string AssetKeyRoot => field ??= ModPathHelper.GetAssetKeyRoot(name);
    public string ABSKeyRoot => field ??= AssetKeyRoot + ModPathHelper.BundleFolder;
    public string ResourceIndexAssetKey => AssetKeyRoot + "resourceindex.bytes";
    public string ResourceIndexAssetKeyV2 => AssetKeyRoot + "resourceindex_v2.bytes";
    public string ResourceABIndexABName => name + "_kxframework_resourceabindex.bundle";
    public string ResourceABIndexABNameV2 => name + "_kxframework_resourceabindex_v2.bundle";

    /// <summary>What players call it.</summary>
    public string? NickName => ReadInterface("Name.txt");

    public string? Desc => ReadInterface("Desc.txt");
    public string? URL => ReadInterface("URL.txt");

    public string[] Configs =>
        [.. ConfigFolder.GetTopFiles().Where(static file => !file.Extension.Equals(".meta", StringComparison.OrdinalIgnoreCase)).Select(static file => file.Name)];

    public string? NameInDefaultConfig => TryGetNameInDefaultConfig(DeployRoot);

    /// <summary>Read anew each time, from its list and from what it replaces.</summary>
    public RequiresInfo Requires => new(ModName, ((IEnumerable<string>)
    [
        .. ModTextFile.Lines(RequiresFile.ExistsAsFile() ? RequiresFile.ReadAllLines() : []),
        .. OverrideInfo.GetRequires(ModName, OverrideFile),
        .. OverrideInfo.GetRequires(ModName, OverrideFile1),
    ]).Select(static name => name.ToLowerInvariant()));

    /// <summary>Read while it is enumerated.</summary>
    public IEnumerable<OverrideInfo> Overrides => OverrideInfo.Load(ModName, OverrideFile).Concat(OverrideInfo.Load(ModName, OverrideFile1));

    /// <summary>Null when there is no such file.</summary>
    public string? ReadConfig(string configName) => ConfigFolder.Sub(configName) is var file && file.IsSubOf(ConfigFolder) ? file.TryReadAllText() : null;

    public static string? TryGetNameInDefaultConfig(string folder) => Mini.DefaultOnException(null, () =>
        folder.Sub("Config/default.json").TryReadAllText() is { } json && json.Visible()
            ? KXJsonFacade.ToStrDict(json)?.GetValueOrDefault("name")
            : null);

    /// <summary>Brings a mod from where mods were deployed before to where they are now.</summary>
    public static void Upgrade(string modName)
    {
        var legacy = ModPathHelper.FolderOf(ModPathHelper.AllModDeployRootLegacy, modName);
        if (legacy.ExistsAsFolder())
        {
            var current = ModPathHelper.FolderOf(ModPathHelper.AllModDeployRoot, modName);
            // The old copy is the only one until the new one is whole.
            if (current.ExistsAsFolder() || legacy.MirrorFolderTo(current))
            {
                logger.Warn("升级MOD发布目录，删除旧的MOD发布目录[{0}]", modName);
                legacy.SafeDelFolder();
            }
        }
        ModPathHelper.SafeDeleteDeployRootLegacy();
    }

    public static string ModTypeToString(ModType type) => type switch
    {
        ModType.External => "外部",
        ModType.Deployed => "标准",
        ModType.Streamed => "内置",
        ModType.Configed => "开发",
        _ => "NA",
    };

    private (ModType, string Root) ChooseCopy()
    {
        var external = ModPathHelper.TryGetExternalModDef(ModName)?.DeployRoot;
        var deployed = ModPathHelper.GetNormalModDeployRoot(ModName);
        var streamed = ModPathHelper.GetStreamedModRoot(ModName);
        var (isDeployed, isStreamed) = (deployed.ExistsAsFolder(), streamed.ExistsAsFolder());

        (ModType Type, string Root) chosen =
            isStreamed && (ResourceLoaderConfig.StreamedModFirst || (!isDeployed && external is null)) ? (ModType.Streamed, streamed)
            : external is not null && (ResourceLoaderConfig.ExternalModFirst || !isDeployed) ? (ModType.External, external)
            : (ModType.Deployed, deployed);
        if (active.GetValueOrDefault(name) != chosen.Type)
        {
            var hasOthers = new[] { isDeployed, isStreamed, external is not null }.Count(static one => one) > 1;
            logger.Info("Mod[{0}]将使用{1}版本{2}", name, ModTypeToString(chosen.Type), hasOthers ? ", 忽略其他版本." : ".");
            active[name] = chosen.Type;
        }
        return chosen;
    }

    private string DeployedBundles()
    {
        var bundles = DeployRoot.Sub(ModPathHelper.DeployABSFolderName);
        if (DeployRoot.Sub("ABS") is var authored && authored.ExistsAsFolder() && !bundles.ExistsAsFolder())
        {
            Directory.Move(authored, bundles);
            logger.Info("自动将 [{0}] 的ABS>_StreamingAssets", name);
        }
        return bundles;
    }

    private string PackagedBundles() =>
        ModPathHelper.FolderOf(KXEngineEnv.InStreamingAssetsFolder(ModPathHelper.StreamedModsRootFolder), name).Sub(ModPathHelper.DeployABSFolderNameS);

    private string? ReadInterface(string file) => InterfaceFolder.Sub(file).SafeReadAllText();

    // The keys of what is in it.

    private Dictionary<string, ResourceABPair> Index => field ??= ABIndexLoader.Do($"Mod[{NameInDefaultConfig ?? "NA"}/{ModName}]",
        ResourceABIndexABName, ResourceIndexAssetKey, ResourceABIndexABNameV2, ResourceIndexAssetKeyV2, IsAbExistsInDeploy, GetABPathInDeploy);

    /// <summary>The keys below a folder of the mod: "RES/ui/", or "ABS/ui/" for what is in bundles.</summary>
    public List<string> SearchByFolder(string assetFolderShort) =>
        assetFolderShort.StartsWithG("RES") ? SearchByFolderInFileSys(assetFolderShort)
        : assetFolderShort.StartsWithG("ABS") ? SearchByFolderInABS(assetFolderShort)
        : throw new Exception("MW编程错误：SearchByFolder(shortKey不以RES和ABS开头)");

    /// <summary>Nothing when the folder is missing or can't be read.</summary>
    public List<string> SearchByFolderInFileSys(string assetFolderShort)
    {
        var folder = InRoot(assetFolderShort);
        if (!folder.ExistsAsFolder())
        {
            logger.Debug("文件系统资源 [{0}] 不存在。", assetFolderShort);
            return [];
        }
        try
        {
            List<string> keys =
            [
                .. folder.GetAllFiles().Select(file => Root.GetRelativePath(file.FullName)).Where(IsResourceFile)
                    .Select(path => AssetKeyRoot + path),
            ];
            logger.Debug("[{0}] 在文件系统中共找到了 {1}个资源 [{2}]", assetFolderShort, keys.Count, folder);
            return keys;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Fatal(e, "枚举目录时异常 [{0}]", folder);
            return [];
        }
    }

    /// <summary>What the mod's index has there.</summary>
    public List<string> SearchByFolderInABS(string assetFolderShort)
    {
        if (RunInSrc)
            return SearchByFolderInFileSys(assetFolderShort);
        var folder = AssetKeyRoot + assetFolderShort;
        List<string> keys = [.. Index.Keys.Where(key => key.StartsWithG(folder))];
        logger.Debug("[{0}] [{1}] 在资源索引文件中共找到了 {2}个资源", ModName, assetFolderShort, keys.Count);
        return keys;
    }

    /// <param name="path">In the mod's folder: "RES/a.png".</param>
    internal bool Has(string path) => path.StartsWithG("ABS") && !RunInSrc ? Index.ContainsKey(AssetKeyRoot + path) : InRoot(path).ExistsAsFile();

    /// <summary>Reads the index, once, and fails when it is damaged, or leads out of the mod.</summary>
    public void TryLoadResourceIndex()
    {
        foreach (var bundle in Index.Values.SelectMany(static pair => pair.AllABNames).Distinct())
            Mini.ThrowIfFalse(PathOf(bundle).IsSubOf(ABSDeployRoot), "Mod[{0}]的AB包[{1}]不在它的目录之内", ModName, bundle);
    }

    /// <summary>All that the mod has where it is authored.</summary>
    public List<string> EnumAllAssetKeysInSrc()
    {
        KXEngineEnv.ThrowInNotInEditor("EnumAllAssetKeysInSrc");
        return [.. FileSysAssetFinderEditor.EnumAllAssetKeys([ABSSrcRoot!, RESSrcRoot!])];
    }

    /// <summary>Hidden files and what editors keep beside assets are none.</summary>
    /// <param name="file">Seen from the mod's folder, which itself may well be in a hidden one.</param>
    public static bool IsResourceFile(string file) =>
        !file.StartsWith('.') && !file.Contains("/.", StringComparison.Ordinal) && !file.Contains("\\.", StringComparison.Ordinal)
        && !Path.GetExtension(file).Equals(".meta", StringComparison.OrdinalIgnoreCase)
        && !Path.GetFileName(file).Equals("_kx_new_ab.txt", StringComparison.OrdinalIgnoreCase);

    /// <summary>The file of a key that leads to no bundle.</summary>
    public string GetNonABSAssetRealPath(string assetKey)
    {
        Mini.ThrowIfFalse(assetKey.StartsWithG(AssetKeyRoot) && !assetKey.StartsWithG(ABSKeyRoot), "MW编程错误");
        return InRoot(assetKey[AssetKeyRoot.Length..]);
    }

    /// <summary>A mod may name any path, and reaches none outside its folder.</summary>
    private string InRoot(string path)
    {
        var full = Root.Sub(path);
        Mini.ThrowIfFalse(full.IsSubOf(Root), "Mod[{0}]的路径[{1}]不在它的目录之内", ModName, path);
        return full;
    }

    // The files of its bundles begin with the mod's name, or with a stand-in where that name would do harm.

    public bool MayHasAbs => ABSDeployRoot.ExistsAsFolder();

    /// <summary>The languages for which the mod brings tables; null is the common one.</summary>
    public string?[] ValueBundles
    {
        get
        {
            var tags = new HashSet<string?>();
            if (IsAbExistsInDeployRaw(KXEngineEnv.CEValuesABName) || IsAbExistsInDeployRaw(KXEngineEnv.CEValuesABNameListVer))
                tags.Add(null);
            tags.UnionWith(GetAbNamesRaw(KXEngineEnv.CEValuesV2ABNameFilter).Select(KXEngineEnv.GetV2Tag).Where(StrReadExt.NotEmpty));
            tags.UnionWith(GetAbNamesRaw(KXEngineEnv.CEValuesV2ABNameFilterListVer).Select(KXEngineEnv.GetV2TagListVer).Where(StrReadExt.NotEmpty));
            return [.. tags];
        }
    }

    /// <summary>The name under which a bundle may lie there as well.</summary>
    public string GetFallBackAB(string ab) => ab.StartsWithG(ModName) ? NameStandIn + ab[ModName.Length..] : ab;

    public bool IsAbExistsInDeployRaw(string ab) => PathOf(ab).ExistsAsFile();
    public bool IsAbExistsInDeploy(string ab) => IsAbExistsInDeployRaw(ab) || IsAbExistsInDeployRaw(GetFallBackAB(ab));

    /// <summary>Where a bundle is, or would be.</summary>
    public string GetABPathInDeploy(string ab) => PathOf(GetFallBackAB(ab)) is var standIn && standIn.ExistsAsFile() ? standIn : PathOf(ab);

    public List<string> GetAbNamesRaw(string pattern, SearchOption searchOption = SearchOption.TopDirectoryOnly) =>
        [.. ABSDeployRoot.GetFiles(pattern, searchOption).Select(static file => file.Name)];

    private string PathOf(string ab) => ABSDeployRoot.EasySub(ab);
}

/// <summary>The copies of a mod that there can be.</summary>
public enum ModType
{
    None = 0,

    /// <summary>In a folder that the program named.</summary>
    External = 1,

    /// <summary>In the player's folder of mods.</summary>
    Deployed = 2,

    /// <summary>The mod came with the program.</summary>
    Streamed = 3,

    /// <summary>Still in work.</summary>
    Configed = 4,
}
