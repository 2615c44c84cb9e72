/*
 * Serves packed config tables from the program's packaged files through IBinaryResourceLoader, and
 * hands design-mode XML loads to updaters. Byte loads build a name under the packaged root and
 * give null, with a log line, when the file is absent. The main stream load picks one list format
 * through CTDataLoaderConfig and adds a patch stream and an MD5 hasher just for V2. Mod files come
 * from the packaged files or straight from disk, as IModHelper decides. The DevOnly methods each
 * open a fixed version and turn it into rows or a holder.
 */
using System.Security.Cryptography;
using KXFrameWork.Component;
using KXFrameWork.ConfigTable.Inner;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Loads the tables that are shipped with the program, or what a hot update has put in their place.</summary>
public sealed class CTDataLoaderImpl : KXSingleton<CTDataLoaderImpl>, ICTDataLoader
{
    private const string Root = "Assets/StreamingAssets";
    private const string Dict = "kxframework_cevalues.bytes";
    /// <summary>
    /// ListOfTag takes over the {0}, so the tag "abc" gives kxframework_cevalues_abc.bytes here and
    /// listver_kxframework_cevalues_abc.bytes there.
    /// </summary>
    private const string DictOfTag = "kxframework_cevalues_{0}.bytes";
    private const string List = "listver_" + Dict;
    private const string ListOfTag = "listver_" + DictOfTag;
    private const string Patch = Root + "/listver_kxframework_cevalues_patch.bytes";
    private const string V2 = Root + "/" + List;
    private const string V3 = Root + "/listintern_" + Dict;
    private const string V4 = Root + "/listtrump_" + Dict;
    private const string V4Full = Root + "/listtrumpfull_" + Dict;

    /// <summary>
    /// These three are looked up at each use, so this class keeps no reference of its own to a
    /// logger, loader or context.
    /// </summary>
    private static IKXLogger Logger => ConfigTableBasic.Logger;
    private static IBinaryResourceLoader Files => The<IBinaryResourceLoader>.One;
    private static CTProtoBufTools CTProtoBufTools => CT.Context.PBTools;

    /// <summary>
    /// True unless the CTBytes option is on. The option is asked for again at each read, while
    /// those in CTDataLoaderConfig are read once, when that class is initialised.
    /// </summary>
    public bool PreferStream => !KXRuntimeOptions.Has("CTBytes", false);

    public byte[]? LoadConfigTableData() => LoadFromStreamingAssets(Root + "/" + Dict);
    public byte[]? LoadConfigTableDataListVer() => LoadFromStreamingAssets(V2);
    public Stream? LoadConfigTableDataAsStream() => Exists(Root + "/" + Dict) ? Open(Root + "/" + Dict) : null;

    /// <summary>
    /// When no list is found, the result is null and both lengths stay 0. The patch stream, its
    /// length and the hasher are filled only for V2 with a patch file beside it.
    /// </summary>
    public Stream? LoadConfigTableDataAsStreamListVer(
        out Stream? patchStream, out IncrementalHash? md5Hasher, out long fileLen, out long patchFileLen)
    {
        (patchStream, md5Hasher, fileLen, patchFileLen) = (null, null, 0, 0);
        // Asks Files directly, because Exists would log a missing V2 even when another version is
        // about to be chosen.
        var hasV2 = Files.IsAssetExistsInStreamingAssets(V2);
        // With V2 and V4 there but no V4Full, UseV2IfExists gives V2; without it Choose gives V4,
        // unless SkipListVerV4 is set.
        var chosen = hasV2 && CTDataLoaderConfig.UseV2IfExists
            ? V2
            : CTDataLoaderConfig.Choose(V2, V3, V4, V4Full, Files.IsAssetExistsInStreamingAssets);
        // Choose falls back to V2 without checking it, so it may be missing here. Exists also
        // writes the log line.
        if (chosen == V2 && !Exists(V2))
            return null;
        fileLen = Files.AssetSize(chosen);
        // The patch belongs to V2 alone: any other list is opened without it, even if the patch
        // file is there.
        if (chosen != V2 || !Files.IsAssetExistsInStreamingAssets(Patch))
            return Open(chosen);
        patchFileLen = Files.AssetSize(Patch);
        patchStream = Open(Patch);
        Logger.Info("Reading [{0}]", V2);
        // Bypasses Open because the overload with the hasher is needed, hence the separate log
        // line.
        return Files.CreateStreamFromCEBinary(V2, out md5Hasher);
    }

    public byte[]? LoadConfigTableDataV2(string? tag) => LoadFromStreamingAssets(Root + "/" + NameOf(Dict, DictOfTag, tag));
    public byte[]? LoadConfigTableDataV2ListVer(string? tag) => LoadFromStreamingAssets(Root + "/" + NameOf(List, ListOfTag, tag));
    public byte[]? LoadModConfigTableData(string modName, string? tag) => LoadOfMod(modName, NameOf(Dict, DictOfTag, tag));
    public byte[]? LoadModConfigTableDataListVer(string modName, string? tag) => LoadOfMod(modName, NameOf(List, ListOfTag, tag));

    public void ResourceManagerLoadDesignModeDelegate(Dictionary<Type, Dictionary<string, BaseBean>> beanDict) =>
        LoadXml(AbsXMLBDUpdaterHolder<IBeanDictContextEditor>.Instance, beanDict);

    public void ResourceManagerLoadDesignModeDelegateV2(string? tag, Dictionary<Type, Dictionary<string, BaseBean>> beanDict) =>
        LoadXml(PartialXMLBDUpdater.Get(PSolo<IBeanDictContextEditor>.One!, tag!), beanDict);

    // To compare the versions with each other, whatever the options say.

    public Dictionary<Type, Dictionary<string, BaseBean>> LoadConfigTableV2DevOnly()
    {
        using var stream = Open(V2);
        return BeanDictConverter.Convert(CTProtoBufTools.DeserializeBeanList(stream!, null, null), CT.Context);
    }

    /// <param name="clearList">Lets go of texts and rows as soon as they are sorted.</param>
    public Dictionary<Type, Dictionary<string, BaseBean>> LoadConfigTableV3DevOnly(bool clearList, Action<List<BaseBean>>? loaded)
    {
        using var stream = Open(V3);
        // A missing file ends in an exception here, while the regular loads report it with null.
        var rows = CTProtoBufTools.LoadBeanListV3Verbose(stream ?? throw new FileNotFoundException(null, V3), clearList);
        // Runs before the conversion, since ConvertAndClearList takes the list by reference and
        // the rows may be gone afterwards.
        loaded?.Invoke(rows);
        return clearList ? BeanDictConverter.ConvertAndClearList(ref rows, CT.Context) : BeanDictConverter.Convert(rows, CT.Context);
    }

    public BeanHolderTrump LoadConfigTableV4DevOnly(bool fullVersion, bool internStrIfNoStrList)
    {
        using var stream = Open(fullVersion ? V4Full : V4);
        return CTProtoBufTools.LoadBeanListV4Verbose(
            stream ?? throw new FileNotFoundException(null, fullVersion ? V4Full : V4), PlatformAware.InTemp("_trumpdump.bin"), internStrIfNoStrList, null, forceLoadToMemory: false);
    }

    /// <summary>
    /// Only null selects the plain name; any other tag is put into the pattern.
    /// </summary>
    private static string NameOf(string name, string nameOfTag, string? tag) => tag is null ? name : nameOfTag.f0(tag);

    private static bool Exists(string path)
    {
        if (Files.IsAssetExistsInStreamingAssets(path))
            return true;
        Logger.Info("{0} 不存在", path);
        return false;
    }

    private static Stream? Open(string path)
    {
        Logger.Info("Reading [{0}]", path);
        return Files.CreateStreamFromCEBinary(path);
    }

    private static byte[]? LoadFromStreamingAssets(string path)
    {
        if (!Exists(path))
            return null;
        Logger.Info("Reading [{0}]", path);
        // The file was found just before, so errorLog covers the case that reading it fails.
        return Files.LoadBinary(path, errorLog: true);
    }

    private static byte[]? LoadOfMod(string modName, string file)
    {
        // A streamed root is taken as relative to the packaged root and goes through the resource
        // loader. Any other root is a path on disk, read directly and without the loader.
        var root = The<IModHelper>.One.ABSDeployRoot(modName, out var streamed);
        if (streamed)
            return LoadFromStreamingAssets(Root.EasySub(root).EasySub(file));
        var path = root.Sub(file);
        if (path.SafeReadAllBytes() is { } data)
            return data;
        Logger.Info("{0} 不存在", path);
        return null;
    }

    private static void LoadXml(XMLBDUpdater updater, Dictionary<Type, Dictionary<string, BaseBean>> beanDict)
    {
        // The bar stays until UpdateChanged has returned, as it is disposed of at the end of the
        // method.
        using var bar = ProgressBarAutoHide.Get(0);
        updater.Reset().UpdateChanged(beanDict, static (file, progress) => KXProgressBar.Display("正在加载XML", file, progress));
    }
}

/// <summary>Which versions of the tables are left aside although they are there.</summary>
public static class CTDataLoaderConfig
{
    /// <summary>
    /// The options only give the starting values; code may set these properties later, and the next
    /// Choose follows them.
    /// </summary>
    public static bool SkipListVerV3 { get; set; } = KXRuntimeOptions.Has("ConfigTable_SkipListVerV3", false);
    public static bool SkipListVerV4 { get; set; } = KXRuntimeOptions.Has("ConfigTable_SkipListVerV4", false);
    public static bool SkipListVerV4Full { get; set; } = KXRuntimeOptions.Has("ConfigTable_SkipListVerV4Full", false);

    /// <summary>V2 with its patch comes first, on devices.</summary>
    public static bool UseV2IfExists { get; set; } = KXRuntimeOptions.Has("ConfigTable_UseV2IfExists", false);

    /// <summary>The first that is there and not left aside; V2 if there is no other.</summary>
    internal static string Choose(string v2, string v3, string v4, string v4Full, Predicate<string> exists)
    {
        // The order is the preference. With V4 and V3 there and nothing skipped, V4 is returned;
        // with SkipListVerV4 set, V3.
        foreach (var (file, isSkipped) in new[] { (v4Full, SkipListVerV4Full), (v4, SkipListVerV4), (v3, SkipListVerV3) })
            if (!isSkipped && exists(file))
                return file;
        // Not tested with exists, so callers must check V2 themselves before opening it.
        return v2;
    }
}
