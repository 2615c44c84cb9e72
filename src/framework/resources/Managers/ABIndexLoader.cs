/*
 * Builds the lookup from asset key to ResourceABPair for one game or mod, and opens bundle files
 * at once or asynchronously. Do gets its index from DoInner, which picks one form: forms 1 and 2
 * go to ReadBundle, which opens their bundle with LoadAB, and form 3 goes to ReadFile. Both
 * readers end in ByKey, so callers get the same kind of dictionary whatever the form. Without an
 * index the dictionary is empty, but one that is there and can't be read throws
 * InvalidDataException.
 */
using KXProtoBuf;
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

/// <summary>Reads the index of a game's or a mod's bundles, in any of its three forms, and opens bundle files.</summary>
public static class ABIndexLoader
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Bundle");

    /// <summary>No index at all is an empty one.</summary>
    /// <param name="memo">Whose index it is, for people.</param>
    /// <param name="ab1">The bundle with an index of the first form, and its key there.</param>
    /// <param name="ab2">The same of the second form. The third is a file of its own.</param>
    public static Dictionary<string, ResourceABPair> Do(
        string memo, string ab1, string path1, string ab2, string path2, Func<string, bool> abExists, Func<string, string> abToFile)
    {
        var index = DoInner(memo, ab1, path1, ab2, path2, abExists, abToFile);
        if (KXRuntimeOptions.Has("RM_DumpIndex"))
        {
            // What a mod calls itself is no path, on no system.
            var file = KXAppEngine.InTemp($"RMIndex_{string.Join('_', memo.Split('/', '\\', ':'))}.txt");
            // Two lines for each entry: its key, then a tab and its bundle names joined by commas.
            File.WriteAllLines(file, index.Values.SelectMany(static pair => new[] { pair.PathKey!, "\t" + string.Join(", ", pair.AllABNames) }));
            logger.Info("{0} 已存储", file);
        }
        return index;
    }

    /// <summary>Null, with a line in the log, when the file is no bundle.</summary>
    public static Bundle? LoadAB(string abNameDbgOnly, string strFullPath)
    {
        var clock = new LoadClock();
        // When this returns true, its bundle is taken as it is, null included, and the file isn't
        // opened here. Only on false is it opened directly.
        if (!SmartAssetLoaderAsync.Instance.ABLoadingAsyncToSync(abNameDbgOnly, strFullPath, out var bundle))
        {
            logger.Trace("AB[{0}] Loading [{1}] ", abNameDbgOnly, strFullPath);
            bundle = World.Current.Assets.OpenBundle(strFullPath);
        }
        if (bundle is null)
        {
            logger.Error("AB[{0}] Load Failed.[{1}]", abNameDbgOnly, strFullPath);
            return null;
        }
        CheckName(bundle, strFullPath);
        if (logger.IsTraceEnabled)
            logger.Trace("AB[{0}] Loaded. [{1}]", abNameDbgOnly, clock.Cost);
        return bundle;
    }

    /// <summary>
    /// Only the caller who is told that it is the first checks the name and logs the outcome. The
    /// others pass on what they were handed, null included, so one load leaves one set of lines in
    /// the log.
    /// </summary>
    public static async Task<Bundle?> LoadABAsync(string abName, string strFullPath)
    {
        var clock = new LoadClock();
        logger.Trace("AB[{0}] Async Loading [{1}] ", abName, strFullPath);
        var (isFirst, bundle) = await SmartAssetLoaderAsync.Instance.LoadAssetBundleAsyncIfFirst(strFullPath);
        if (!isFirst)
            return bundle;
        if (bundle is null)
        {
            logger.Error("AB[{0}] AsyncLoad Failed.", abName);
            return null;
        }
        CheckName(bundle, strFullPath);
        if (logger.IsTraceEnabled)
            logger.Trace("AB[{0}] AsyncLoaded. [{1} {2}帧]", abName, clock.Cost, clock.Frames);
        return bundle;
    }

    /// <summary>
    /// A differing name is only noted, and the bundle is used all the same: one named "ui.ab" that
    /// lies in "ui_2.ab" gives a line in the log, not a failure.
    /// </summary>
    private static void CheckName(Bundle bundle, string path)
    {
        if (bundle.Name != Path.GetFileName(path))
            logger.Info("AB[{0}] 文件名重构 [{1}]", bundle.Name, Path.GetFileName(path));
    }

    private static Dictionary<string, ResourceABPair> DoInner(
        string memo, string ab1, string path1, string ab2, string path2, Func<string, bool> abExists, Func<string, string> abToFile)
    {
        const string file3 = KXEngineEnv.ResourceABIndexABNameV3;
        var (has1, has2, has3) = (abExists(ab1), abExists(ab2), abExists(file3));
        // A developer can insist on an old form.
        if (has1 && File.Exists("forceABIndexV1"))
            return ReadBundle(memo, 1, ab1, path1, abToFile(ab1));
        // The form is chosen from the top down. With all three present and no forcing file, form 3
        // wins; with forms 1 and 2 only, form 2 does; form 1 unforced is the last resort. The
        // forcing files are looked for in the current directory of the process.
        if (has2 && (!has3 || File.Exists("forceABIndexV2")))
            return ReadBundle(memo, 2, ab2, path2, abToFile(ab2));
        if (has3)
            return ReadFile(memo, abToFile(file3));
        if (has1)
            return ReadBundle(memo, 1, ab1, path1, abToFile(ab1));
        logger.Info("{0} 没有资源索引文件AB包。", memo);
        return [];
    }

    private static Dictionary<string, ResourceABPair> ReadFile(string memo, string file)
    {
        try
        {
            using var stream = new DeKXIconzipStream(file.OpenReadStream());
            var index = ByKey(PSolo<IConfigTableService>.One!.LoadListNewVerWithStrLibVerbose<ResourceABPair>(stream, null));
            logger.Info("{0} V3资源AB包索引文件加载成功。[{1}个] [{2}]", memo, index.Count, file);
            return index;
        }
        catch (Exception e)
        {
            throw new InvalidDataException($"从 [{file}] 中加载字典失败", e);
        }
    }

    private static Dictionary<string, ResourceABPair> ReadBundle(string memo, int form, string name, string key, string file)
    {
        // DoInner has already found this bundle to exist, so failing to open it must not pass for
        // having no index.
        var bundle = LoadAB(name, file) ?? throw new InvalidDataException($"无法加载资源索引AB包 [{name}] [{file}]");
        try
        {
            // A missing asset and one without bytes both fail this pattern. The throw lies outside
            // the inner try, so its message isn't wrapped in a second one.
            if (bundle.Get<TextAsset>(key) is not { Bytes: { Length: > 0 } bytes })
                throw new InvalidDataException($"无法从AB包 [{name}] 中加载资源索引文件 [{file}]");
            try
            {
                // Form 1 is a dictionary whose numeric keys are dropped, form 2 a plain list. Both
                // are keyed anew by PathKey.
                var index = ByKey(form == 1
                    ? DirectProtoBufTools.Deserialize<Dictionary<uint, ResourceABPair>>(bytes)!.Values
                    : DirectProtoBufTools.Deserialize<List<ResourceABPair>>(bytes)!);
                logger.Info("{0} V{1}资源AB包索引文件加载成功。[{2}个] [{3}] [{4}]", memo, form, index.Count, bundle.Name, file);
                return index;
            }
            catch (Exception e)
            {
                throw new InvalidDataException($"从 [{name}].[{key}] 中加载字典失败.[{bundle.Name}] [{file}]", e);
            }
        }
        finally
        {
            // Runs last on success and on failure, because the log line and the error message
            // above still read the bundle's name.
            bundle.Unload();
        }
    }

    private static Dictionary<string, ResourceABPair> ByKey(IReadOnlyCollection<ResourceABPair> pairs)
    {
        var index = new Dictionary<string, ResourceABPair>(pairs.Count, StringComparer.Ordinal);
        // Add throws on a repeated key, so two entries with the same PathKey make the whole index
        // fail, wrapped by the calling reader, instead of one quietly replacing the other. Keys
        // that differ only in case are two keys.
        foreach (var pair in pairs)
            index.Add(pair.PathKey!, pair);
        return index;
    }
}
