/*
 * Finds assets by key in bundles and plain files, and keeps track of the bundles it has opened.
 * The first use of Index runs ReadIndex, which sets catalog, unpacks the plain files and maps keys
 * to places; pathOf must be set before that. A key then goes through PlaceOf to its place, and
 * Open opens the place's bundles in order, while BundleOf answers a raw key with plainFiles. The
 * lock opening guards both the reading of the index and the dictionary bundles.
 */
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

/// <summary>
/// Bundles with an index that tells which of them holds what, and plain files beside them. The game's own are
/// <see cref="InnerABM"/>; a mod derives a class and says where its files are.
/// </summary>
/// <remarks>
/// It only finds things: the engine opens the bundles, makes each asset once, and gives up what nobody uses. So everybody
/// gets the same object, whether they ask this, <see cref="ResourceLoader"/> or the engine.
/// </remarks>
public partial class AssetBundleManager : ABMAbstract, IAssetBundleManager, IAssetManagerHasUsageInfo
{
    /// <summary>
    /// Made on first use of InnerABM and cleared on disposal. It may be a FowardableABManager
    /// around the manager and not the manager itself; see MakeInner.
    /// </summary>
    private static IAssetBundleManager? inner;

    private readonly Assets assets = World.Current.Assets;
    private readonly Bundle plainFiles;
    /// <summary>
    /// Guards bundles and the first reading of the index. It can't be held across an await, so
    /// async methods take it in short pieces before and after.
    /// </summary>
    private readonly Lock opening = new();

    private readonly Dictionary<string, ABHot> bundles = new(StringComparer.Ordinal);
    private readonly HashSet<(string, string, string?)> reported = [];
    private Func<string, string> pathOf = HotPatch.GetABFilePath;
    /// <summary>
    /// Volatile because the Index getter reads it without the lock: whoever sees it non-null must
    /// also see the finished index.
    /// </summary>
    private volatile ResourceIndex? index;
    /// <summary>
    /// Set by ReadIndex before index is, so it means something only once Index has been read; null
    /// means that there is no catalog.
    /// </summary>
    private IReadOnlySet<string>? catalog;

    public AssetBundleManager(string name, bool noLog = false)
    {
        (Name, ABMName) = (name, $"ABM[{name}]");
        // NotRawRES is tested first because RESAssetKeyToRealPath refuses keys that aren't raw.
        // The lookup gives null when the file doesn't exist.
        plainFiles = new(name, key => !NotRawRES(key) && RESAssetKeyToRealPath(key) is var path && File.Exists(path) ? path : null);
        if (!noLog)
            BundleLogger.Info("{0} ► 创建", ABMName);
    }

    /// <summary>The game's own assets.</summary>
    public static IAssetBundleManager InnerABM => inner ??= MakeInner();

    /// <summary>Loads of single assets beside the frames, begun and ended.</summary>
    public static KXPoolStatus AsyncTaskContextPoolStatus => ProgressHolder.Status;

    public string Name { get; }
    public string ABMName { get; set; }

    /// <summary>Short, for file names.</summary>
    public string? ABMNameSimple { get; set; }

    public IEnumerable<IAssetBundleManager>? Children => null;

    public Func<string, string> GetABFilePathDelegate
    {
        get => pathOf;
        set
        {
            // Once the index is read, bundles may have been looked up with the old paths, so a
            // change is refused.
            Mini.ThrowIfTrue(index is not null, "AssetBundleManager已经加载完成，无法被配置。");
            pathOf = value;
        }
    }

    protected virtual string ResourceIndexABName => KXEngineEnv.ResourceABIndexABName;
    protected virtual string ResourceIndexABNameV2 => KXEngineEnv.ResourceABIndexABNameV2;
    protected virtual string ResourceIndexAssetKey => KXEngineEnv.ResourceABIndexFile;
    protected virtual string ResourceIndexAssetKeyV2 => KXEngineEnv.ResourceABIndexFileV2;

    /// <summary>The assets that come from a catalog, which then are all that there are; see <see cref="ITarvelCtrl"/>.</summary>
    protected virtual IReadOnlySet<string>? PrepareTarvelAssets() => null;

    /// <summary>The plain files come in an archive, which is unpacked when the index is read.</summary>
    protected virtual bool UnZipRawRESFromABS => true;

    /// <summary>
    /// Checked once without the lock and again inside it, so threads that arrive together cause one
    /// reading. If ReadIndex throws, index stays null and the next access tries again.
    /// </summary>
    private ResourceIndex Index
    {
        get
        {
            if (index is { } known)
                return known;
            lock (opening)
                return index ??= ReadIndex();
        }
    }

    public static void DisposeInnerABM(string reason)
    {
        if (inner is null)
            return;
        BundleLogger.Info("销毁内部ABM，原因[{0}]", reason);
        inner.Dispose(reason);
        // Dispose clears inner only when the manager itself is stored there; when a
        // FowardableABManager is, it has to be cleared here.
        inner = null;
    }

    public bool IsCold()
    {
        CheckDisposed();
        return index is null;
    }

    public void LoadIndex()
    {
        CheckDisposed();
        _ = Index;
    }

    public bool ContainsPathKey(string pathKey)
    {
        CheckDisposed();
        // A bundle key counts when the index or the catalog knows it; a raw key is looked up on
        // disk and doesn't cause the index to be read.
        return NotRawRES(pathKey) ? Index.Find(pathKey) is not null || catalog?.Contains(pathKey) == true : Path.Exists(RESAssetKeyToRealPath(pathKey));
    }

    public string? Resolve(string pathKey) => pathKey;

    /// <summary>
    /// Goes to the index directly, not through PlaceOf, so an unknown key gives null without a
    /// report, as does a disposed manager.
    /// </summary>
    public Bundle? BundleOf(string pathKey) => Disposed ? null : NotRawRES(pathKey) ? Index.Find(pathKey) is { } place ? Open(place) : null : PlainFiles();

    public IEnumerable<string> GetAllAssets(Func<string, bool> condition)
    {
        CheckDisposed();
        return Index.Keys.Where(condition);
    }

    public void GetAllAssets(string folder, List<string> found)
    {
        CheckDisposed();
        found.AddRange(Index.In(folder));
    }

    /// <summary>The bundle exists, here or in a patch.</summary>
    protected virtual bool IsABExists(string abName) => File.Exists(pathOf(abName));

    /// <summary>The asset is a plain file.</summary>
    public bool IsRawRES(string assetKey) => !NotRawRES(assetKey);

    /// <summary>The asset lies in a bundle.</summary>
    protected virtual bool NotRawRES(string assetKey) => !assetKey.StartsWithG(ModPathHelper.InnerRawAssetKeyRoot);

    protected virtual string RESAssetKeyToRealPath(string assetKey)
    {
        Mini.ThrowIfTrue(NotRawRES(assetKey), "MW编程错误");
        // The root prefix is cut off and the rest placed under the deploy folder: with root R/,
        // the key R/a/b.txt becomes a/b.txt there.
        return SafePath(ModPathHelper.InnerRESDeployRoot, assetKey[ModPathHelper.InnerRawAssetKeyRoot.Length..]);
    }

    protected virtual IEnumerable<string> EnumAllAssetKeyFromRawResDeployFolder() => FileSysAssetFinder.EnumAllAssetKeyFromDefaultRawResDeployFolder();

    /// <summary>Where an asset is. A key that the index doesn't know is reported once.</summary>
    public ResourceABPair? GetResourceABPair(string pathKey) => PlaceOf(pathKey)?.Pair;

    private ResourceIndex.Place? PlaceOf(string pathKey)
    {
        CheckDisposed();
        var place = Index.Find(pathKey);
        if (place is null)
            Report("资源没有索引 [{0}] {1}", pathKey, null);
        return place;
    }

    private static IAssetBundleManager MakeInner()
    {
        IAssetBundleManager made = new AssetBundleManager("内部缺省");
        var file = HotPatch.GetABFilePath(ModPathHelper.SelfOverrideABName);
        if (!File.Exists(file))
            return made;
        // The wrapper gets the forwarded and deleted keys. The dump is for reading only, so a
        // failure to write it is swallowed and the manager is made all the same.
        var own = ResourceOverrideInfo.Read(file);
        var dump = PlatformAware.InTemp("_InnerABMOverrides.txt");
        Mini.EatException(() => own.Dump(dump), "重定向列表无法导出", AssetLogger);
        AssetLogger.Warn("内部缺省ABM包含了重定向[{0}条={1}新+{2}覆], 禁用{3}条. 导出到 [{4}]",
            own.ForwardedCount, own.NewCount, own.OverrideCount, own.DeletedCount, dump);
        return new FowardableABManager(made, own.Forwarded, own.Deleted);
    }

    private ResourceIndex ReadIndex()
    {
        var start = SharedG.TS;
        BundleLogger.Info("{0} ★ 自动预热", ABMName);
        if (NeedWarmup())
            WarmupSync();
        catalog = PrepareTarvelAssets();
        if (catalog is not null)
            BundleLogger.Info("Tarvel[{0}] 索引文件加载成功 [{1}个]。", Name, catalog.Count);
        // With a catalog the bundle index isn't read at all, and pairs stay empty.
        var pairs = catalog is not null ? [] : ABIndexLoader.Do(
            ABMName, ResourceIndexABName, ResourceIndexAssetKey, ResourceIndexABNameV2, ResourceIndexAssetKeyV2, IsABExists, pathOf);
        // Must precede the next step: without a catalog, the raw keys come from listing the deploy
        // folder, and files unpacked later would be missing from the index.
        if (UnZipRawRESFromABS && !ResourceLoaderConfig.ModDisabledCompileTime)
            UnpackPlainFiles();
        var read = new ResourceIndex(pairs, catalog ?? EnumAllAssetKeyFromRawResDeployFolder());
        BundleLogger.Info("{0} 自动预热耗时 {1}", ABMName, SharedG.SinceStr(start));
        return read;
    }

    private static void UnpackPlainFiles()
    {
        var archive = HotPatch.GetABFilePath(ModPathHelper.InnerRawAssetZipABName);
        if (!File.Exists(archive))
        {
            BundleLogger.Info("RESZip不存在。");
            return;
        }
        var folder = ModPathHelper.InnerRESDeployRoot;
        try
        {
            Directory.CreateDirectory(folder);
            // Cleared first so that files no longer in the archive don't stay behind and get
            // listed as assets.
            folder.RetriedClearDirectory();
            new KXFastZip().UnZip(archive, folder, null);
            BundleLogger.Info("将RES解压至 [{0}]", folder);
        }
        catch (Exception e)
        {
            // On a full disk, for instance. What lies in bundles is there all the same.
            BundleLogger.Error(e, "RES无法解压至 [{0}]", folder);
        }
    }

    /// <summary>A key may come from anywhere; it leads to no file outside the folder.</summary>
    private static string SafePath(string folder, string path)
    {
        // GetFullPath resolves the dots before the comparison: folder /res with path ../x gives
        // /x, which isn't below /res and is refused.
        var full = Path.GetFullPath(Path.Combine(folder, path));
        Mini.ThrowIfFalse(full.IsSubOf(folder), "MW编程错误");
        return full;
    }

    /// <summary>Says once what is missing.</summary>
    private void Report(string format, string key, string? kind, bool isError = true)
    {
        // Only the bookkeeping is locked; the log is written outside. Two calls with the same
        // format, key and kind give one line, while another kind for the same key gives its own.
        lock (reported)
        {
            if (!reported.Add((format, key, kind)))
                return;
        }
        // When kind is null, the placeholder {1} is filled with a stack trace instead, made only
        // for the first report.
        if (!isError || ResourceLoaderConfig.NotFoundAsWarn)
            AssetLogger.Warn(format, key, kind ?? ResourceLoader.SmartStackTraceString());
        else
            AssetLogger.Error(format, key, kind ?? ResourceLoader.SmartStackTraceString());
    }

    // Which bundles are open.

    /// <summary>The bundle of a key, after all that it needs.</summary>
    public Bundle? LoadABCachedByPath(string pathKey) => PlaceOf(pathKey) is { } place ? Open(place) : null;

    public Bundle? LoadABCachedByName(string abName)
    {
        lock (opening)
        {
            if (TryFindOpened(abName, out var bundle))
                return bundle;
            bundle = ABIndexLoader.LoadAB(abName, pathOf(abName));
            bundles[abName] = new(bundle);
            return bundle;
        }
    }

    /// <summary>Opens nothing: true when the bundle of a key is there, with all that it needs.</summary>
    public bool TryLoadABFromCache(string pathKey, out Bundle? ab)
    {
        ab = null;
        if (PlaceOf(pathKey) is not { } place)
            return false;
        ab = place.Bundle;
        if (ab is { IsOpen: true })
            return true;
        lock (opening)
        {
            foreach (var name in place.Pair.AllABNames)
            {
                if (!bundles.TryGetValue(name, out var hot) || hot.AB is { IsOpen: false })
                    return false;
                ab = hot.AB;
            }
        }
        place.Bundle = ab;
        return true;
    }

    /// <summary>For developers: what it has opened so far.</summary>
    public Dictionary<string, ABHot> CloneCachedABDevOnly()
    {
        CheckDisposed();
        lock (opening)
            return new(bundles, StringComparer.Ordinal);
    }

    /// <summary>Opens what is missing beside the frames.</summary>
    public async Task<Bundle?> LoadABCachedByPathAsync(string pathKey)
    {
        if (TryLoadABFromCache(pathKey, out var known))
            return known;
        if (Index.Find(pathKey) is not { } place)
            return null;
        foreach (var name in place.Pair.AllABNames)
        {
            // One after the other in list order, what is needed before what needs it. A disposal
            // during the wait ends the loop with null.
            await LoadABCachedByNameAsync(name);
            if (Disposed)
                return null;
        }
        return Open(place);
    }

    public async Task<Bundle?> LoadABCachedByNameAsync(string abName)
    {
        lock (opening)
        {
            if (TryFindOpened(abName, out var known))
                return known;
        }
        var bundle = await ABIndexLoader.LoadABAsync(abName, pathOf(abName));
        if (Disposed)
        {
            if (bundle is not null)
                BundleLogger.Warn("AB[{0}] 异步加载完成，然而ABM销毁，故此卸载.", abName);
            bundle?.Unload();
            return null;
        }
        lock (opening)
            bundles[abName] = new(bundle);
        return bundle;
    }

    public (string Key, Bundle? Bundle) WarmupAB(string pathKey) => (pathKey, LoadABCachedByPath(pathKey));
    public async Task<(string Key, Bundle? Bundle)> WarmupABAsync(string pathKey) => (pathKey, await LoadABCachedByPathAsync(pathKey));

    /// <summary>
    /// Closes bundles by need, not by count: one stays when it is in the list of a kept key or of a
    /// key still loading. If the kept key a needs [x, a1] and the key b needs [x, b1], then x and
    /// a1 stay and b1 is closed.
    /// </summary>
    public void UnloadAllExcept(string[] paths)
    {
        CheckDisposed();
        var kept = paths.ToHashSet(StringComparer.Ordinal);
        var templates = ForgetTemplates(kept);
        var needed = kept.Select(GetResourceABPair).SelectMany(static pair => pair?.AllABNames ?? []).ToHashSet(StringComparer.Ordinal);
        // What is on its way will want them in a moment.
        needed.UnionWith(loading.SelectMany(key => Index.Find(key)?.Pair.AllABNames ?? []));
        List<string> closed;
        lock (opening)
        {
            closed = [.. bundles.Keys.Where(name => !needed.Contains(name))];
            Close(closed);
        }
        var logger = KXMemFreeUtils.UnloadLogger;
        logger.Debug("卸载了 [{0}] 个Prefab. 卸载了 [{1}] 个AB包. 保留了 [{2}] 个AB包.", templates.Count, closed.Count, bundles.Count);
        logger.Trace("卸载了 [{0}] 个Prefab: \n[{1}]", templates.Count, string.Join("\n", templates));
        logger.Trace("卸载了 [{0}] 个AB包: \n[{1}]", closed.Count, string.Join(", ", closed));
    }

    public string GetAllLoadedABs()
    {
        CheckDisposed();
        lock (opening)
            return "已经加载的AB包 [{0}]个：[{1}]".f(bundles.Count, string.Join(", ", bundles.Keys));
    }

    public void DumpAllLoadedABs() => BundleLogger.Trace(GetAllLoadedABs());

    /// <summary>
    /// Runs once; later calls return at the first test. The dump comes before the templates,
    /// bundles and created assets are given up, while their keys can still be listed. The empty set
    /// passed to ForgetTemplates names nothing to keep.
    /// </summary>
    public void Dispose(string reason)
    {
        if (Disposed)
            return;
        Disposed = true;
        BundleLogger.Info("{0} ◄ 销毁. 原因 [{1}]", ABMName, reason);
        if (!ResourceLoaderStatus.ShuttingDown)
            DumpKilled();
        ForgetTemplates(new HashSet<string>());
        lock (opening)
            Close([.. bundles.Keys]);
        plainFiles.Unload();
        CreatedAssets.DestroyAll();
        if (ReferenceEquals(inner, this))
            inner = null;
    }

    /// <summary>
    /// The loop relies on the order of AllABNames: the last name is the bundle of the place itself,
    /// so own ends as the right one. The place's bundle is used again while it is open, and an
    /// empty list gives null.
    /// </summary>
    private Bundle? Open(ResourceIndex.Place place)
    {
        if (place.Bundle is { IsOpen: true } open)
            return open;
        Bundle? own = null;
        foreach (var name in place.Pair.AllABNames)
            own = LoadABCachedByName(name);
        return place.Bundle = own;
    }

    /// <summary>Somebody else may have closed it.</summary>
    private bool TryFindOpened(string abName, out Bundle? bundle)
    {
        bundle = null;
        // A missing entry or a closed bundle means that it must be loaded; a null bundle passes as
        // found. RefCount grows with each hit and doesn't decide what Close takes.
        if (!bundles.TryGetValue(abName, out var hot) || hot.AB is { IsOpen: false })
            return false;
        BundleLogger.Trace("AB[{0}] Cached.", abName);
        hot.RefCount++;
        bundle = hot.AB;
        return true;
    }

    private Bundle PlainFiles()
    {
        assets.Add(plainFiles);
        return plainFiles;
    }

    /// <summary>
    /// Call it with opening held and with a list of its own, not the live Keys.
    /// </summary>
    private void Close(List<string> names)
    {
        foreach (var name in names)
        {
            bundles.Remove(name, out var hot);
            hot?.AB?.Unload();
        }
        index?.ForgetBundles();
    }

    /// <summary>Somebody may still hold these.</summary>
    private void DumpKilled()
    {
        var killed = CreatedAssets.Keys.Concat(LoadedAssets.Keys).ToList();
        // A slash in the name would be read as a folder, so ABM[a/b] gives
        // KilledAssets_ABM[a_b].txt. Nothing is written or logged when no key is left.
        var file = Path.Combine(KXAppEngine.DebugPath, $"KilledAssets_{(ABMNameSimple ?? ABMName).Replace('/', '_')}.txt");
        if (killed.Count > 0 && string.Join("\r\n", killed).SafeSaveToFile(file, BundleLogger))
            BundleLogger.Info("{0} 在销毁时尚有 {1} 个活动资源。存入 [{2}]", ABMName, killed.Count, file);
    }
}
