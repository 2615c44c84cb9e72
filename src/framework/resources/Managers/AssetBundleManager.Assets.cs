/*
 * Loads single assets, templates, scenes, text and bytes, and sets of assets out of one bundle.
 * For a single asset TryFactory is asked first; if it declines, a raw key leads to a plain file
 * and another key to its bundle. What is loaded from there passes through Given, which records it,
 * or reports the failure. Templates are looked up among the remembered ones before that.
 * Asynchronous loads keep their key in the loading list while they run, and look at Disposed after
 * waiting, because the manager may have been closed meanwhile.
 */
namespace Corvane.ResourceManager.Impl;

public partial class AssetBundleManager
{
    /// <summary>
    /// Part of the log text and a switch as well: Given compares with it to choose the form of its
    /// line.
    /// </summary>
    private const string Async = "Async";

    // Single assets and templates, at once or beside the frames.

    /// <summary>The keys of what is on its way.</summary>
    private readonly List<string> loading = [];

    public EngineObject? LoadAsset(Type type, string assetPath)
    {
        CheckDisposed();
        RefuseTemplates(type);
        if (AssetLogger.IsTraceEnabled)
            AssetLogger.Trace("LoadAsset( [{0}] , [{1}] )", type.Name, assetPath);
        return LoadAssetInner(type, assetPath);
    }

    public Task<EngineObject?> LoadAssetAsync(Type type, string assetPath, float weight)
    {
        CheckDisposed();
        RefuseTemplates(type);
        if (AssetLogger.IsTraceEnabled)
            AssetLogger.Trace("LoadAssetAsync( [{0}] , [{1}] )", type.Name, assetPath);
        // What TryFactory yields is made right here, before the method returns, and comes back in
        // a finished task. Only the rest has to wait.
        return TryFactory(type, assetPath, out var made) ? Task.FromResult(made) : LoadAsync(type, assetPath, weight);
    }

    public SceneObject? LoadPrefabCached(string path)
    {
        // True means that nothing is left to load, and go may then be null, as for a raw key.
        if (LoadPrefabCachedShared(path, out var go))
            return go;
        go = (SceneObject?)LoadAssetInner(typeof(SceneObject), path);
        TryCachePrefab(path, go);
        return go;
    }

    public Task<SceneObject?> LoadPrefabCachedAsync(string pathKey, float weight)
    {
        // Not an async method itself, so a disposed manager throws at the call and not through the
        // task.
        return LoadPrefabCachedShared(pathKey, out var known) ? Task.FromResult(known) : Load();

        async Task<SceneObject?> Load()
        {
            // Goes to LoadAsync directly, because LoadAssetAsync refuses this type.
            var go = (SceneObject?)(TryFactory(typeof(SceneObject), pathKey, out var made) ? made : await LoadAsync(typeof(SceneObject), pathKey, weight));
            // Does nothing if the manager was disposed during the wait.
            TryCachePrefab(pathKey, go);
            return go;
        }
    }

    /// <summary>
    /// Only looks: it neither loads nor counts a use, unlike LoadPrefabCached.
    /// </summary>
    public bool TryGetPrefabFromCache(string path, out SceneObject? go)
    {
        CheckDisposed();
        return Templates.TryGetValue(path, out go);
    }

    public async Task LoadSceneAsync(string scenePath, bool add, float weight, Action<Loading<Scene>>? touchAO = null)
    {
        await WarmupABAsync(scenePath);
        await SmartAssetLoaderAsync.Instance.LoadSceneAsync(scenePath, add, weight, touchAO);
    }

    /// <summary>
    /// A raw key is read from its plain file, and any other must be a TextAsset in a bundle. A
    /// missing file gives null with a warning from PlainFile, but an empty one gives an empty
    /// string.
    /// </summary>
    public string? LoadText(string assetKey) => IsRawRES(assetKey)
        ? PlainFile(assetKey) is { } file ? File.ReadAllText(file) : null
        : ((TextAsset?)LoadAsset(typeof(TextAsset), assetKey))?.Text;

    public byte[]? LoadBytes(string assetKey) => IsRawRES(assetKey)
        ? PlainFile(assetKey) is { } file ? File.ReadAllBytes(file) : null
        : ((TextAsset?)LoadAsset(typeof(TextAsset), assetKey))?.Bytes;

    /// <summary>
    /// A raw file is read from disk as the caller goes along, so the caller has to close it. An
    /// asset of a bundle is fetched whole first and then wrapped in a stream that can't be written
    /// to.
    /// </summary>
    public Stream? OpenStream(string assetKey) => IsRawRES(assetKey)
        ? PlainFile(assetKey) is { } file ? File.OpenRead(file) : null
        : LoadBytes(assetKey) is { } bytes ? new MemoryStream(bytes, writable: false) : null;

    private static void RefuseTemplates(Type type, string member = "LoadAsset")
    {
        if (type == typeof(SceneObject))
            throw new AppCodeBugException($"上层编程错误：{member}不支持GameObject，请使用LoadPrefab*");
    }

    private async Task<EngineObject?> LoadAsync(Type type, string key, float weight) =>
        (EngineObject?)await SmartAssetLoaderAsync.Instance.Join(this, key, type, weight, async progress =>
        {
            // A list and not a set: if one key is loaded as two types at a time, it stands here
            // twice, and the first load to finish takes away only one entry.
            loading.Add(key);
            var clock = new LoadClock();
            try
            {
                // Only a bundle has to be waited for; a raw key gets the holder of plain files at
                // once. Without either, Given is still called with null, so that the failure is
                // reported.
                if ((IsRawRES(key) ? BundleFor(key) : await LoadABCachedByPathAsync(key)) is not { } bundle)
                    return Given(type, key, null, clock, Async);
                var asset = await progress.Follow(bundle.GetAsync(key, type));
                if (!Disposed)
                    return Given(type, key, asset, clock, Async);
                // Its bundle has been closed, too.
                AssetLogger.Trace("资源加载成功，然而ABM已经销毁, 故销毁资源 [{0}] ", key);
                return null;
            }
            finally
            {
                // In a finally, so that a load that fails or throws doesn't leave its key listed
                // as on its way.
                loading.Remove(key);
            }
        });

    /// <summary>Loads an asset of any type, templates too.</summary>
    private EngineObject? LoadAssetInner(Type type, string pathKey)
    {
        // The clock is read only for the trace line, so without tracing a default one will do.
        var clock = AssetLogger.IsTraceEnabled ? new LoadClock() : default;
        // If TryFactory says true, its result is final even when null: the bundle isn't tried, and
        // Given reports the failure.
        return Given(type, pathKey, TryFactory(type, pathKey, out var made) ? made : BundleFor(pathKey)?.Get(pathKey, type), clock);
    }

    private Bundle? BundleFor(string key) =>
        NotRawRES(key) ? LoadABCachedByPath(key) : File.Exists(RESAssetKeyToRealPath(key)) ? PlainFiles() : null;

    private string? PlainFile(string key)
    {
        CheckDisposed();
        // Index is read only for what its getter does, before the path is worked out.
        _ = Index;
        var file = RESAssetKeyToRealPath(key);
        if (File.Exists(file))
            return file;
        AssetLogger.WarnOnce("找不到资源 [{0}] 对应的文件 [{1}]", key, file);
        return null;
    }

    /// <summary>The program may bring assets from elsewhere, or make them of plain files in its own way.</summary>
    private bool TryFactory(Type type, string key, out EngineObject? made)
    {
        made = null;
        _ = Index;
        // Read after Index, as in CanHoldSets; keep that order.
        if (catalog?.Contains(key) == true)
        {
            made = TarvelCtrl.LoadAssets(type, key);
            return true;
        }
        // False sends the caller on to the usual way: for a key that isn't raw, a type without a
        // factory, or a missing file. The path is worked out only when the first two don't apply.
        if (NotRawRES(key) || !ModFacade4App.TryGetAssetFactory(type, out var factory) || RESAssetKeyToRealPath(key) is var file && !File.Exists(file))
            return false;
        try
        {
            made = factory(key, file);
        }
        catch (Exception e)
        {
            // made stays null and the method still returns true, so a factory that threw isn't
            // followed by a second attempt in the usual way.
            AssetLogger.Error(e, "从[{0}]加载 [{1}] 为 [{2}] 时出现异常", file, key, type);
        }
        return true;
    }

    private bool LoadPrefabCachedShared(string path, out SceneObject? go)
    {
        CheckDisposed();
        go = null;
        // Reported as settled with no template, so that callers don't go on to load it.
        if (!NotRawRES(path))
        {
            AssetLogger.ErrorOnce("Prefab不可以从纯文件加载 [{0}]", path);
            return true;
        }
        if (AssetLogger.IsTraceEnabled)
            AssetLogger.Trace("LoadPrefabCached( [{0}] )", path);
        if (!Templates.TryGetValue(path, out go))
            return false;
        // Must come before the log line, which reads CachedCountDict[path] and would throw if the
        // key had no count yet.
        CountCached(path);
        if (AssetLogger.IsTraceEnabled)
            AssetLogger.Trace("Prefab [{0}] Cached #{1}", path, CachedCountDict[path]);
        return true;
    }

    /// <summary>Writes down what somebody got.</summary>
    /// <param name="way">How it was loaded, for the log.</param>
    private EngineObject? Given(Type type, string key, object? found, LoadClock clock, string way = "")
    {
        var asset = (EngineObject?)found;
        var isKnown = false;
        if (asset is null)
        {
            if (IsRawRES(key))
                ExplainRaw(type, RESAssetKeyToRealPath(key));
            Report("资源加载失败 [{0}] [{1}]", key, type.Name);
        }
        else if (NotRawRES(key))
            isKnown = TryCacheValidAsset(key, asset);
        else
            isKnown = RememberCreated(key, asset);
        // With the internal cache on, the first load of a bundled asset is logged as "Loaded. #1
        // C0", and a second one that yields the same object as "Cached. #1 C1". The form without
        // frames leaves the last argument unused.
        if (asset is not null && AssetLogger.IsTraceEnabled)
            AssetLogger.Trace(
                way == Async ? "[{0}] - [{1}] {2}{3}. #{4} C{5} [{6} {7}帧]" : "[{0}] - [{1}] {2}{3}. #{4} C{5} {6}",
                type.Name, key, type == typeof(SceneObject) ? "P" : "", isKnown ? "Cached" : NotRawRES(key) ? way + "Loaded" : "Created",
                CreatedLoadedCountDict.GetValueOrDefault(key), CachedCountDict.GetValueOrDefault(key), clock.Cost, clock.Frames);
        return asset;
    }

    /// <summary>Says why a plain file is no such asset. Whoever makes them in another way has said it already.</summary>
    private static void ExplainRaw(Type type, string file)
    {
        // The first match wins: a missing file is named as such whatever the type, so the messages
        // about the type appear only for a file that exists.
        if (!File.Exists(file))
            AssetLogger.ErrorOnce("资源文件不存在：[{0}]", file);
        else if (ModFacade4App.TryGetAssetFactory(type, out _))
            return;
        else if (type == typeof(Texture) || type == typeof(Sprite))
            AssetLogger.ErrorOnce("资源文件转换为Texture2D失败: [{0}]", file);
        else if (type == typeof(AudioClip))
            AssetLogger.ErrorOnce("资源文件转换为AudioClip失败: [{0}]", file);
        else
            AssetLogger.ErrorOnce("裸资源文件不可以读取为 [{0}]", type.FullName);
    }

    // Everything of a kind that lies in one bundle.

    public EngineObject[]? LoadAllAsset(Type type, string path)
    {
        if (!CanHoldAssets(type, path))
            return null;
        var clock = new LoadClock();
        // Null means that no bundle could be had, an empty array that it holds nothing of the
        // type. Keys that yield nothing are dropped, so three keys may give two assets.
        return Given(type, path, "", clock, LoadABCachedByPath(path) is { } bundle
            ? [.. bundle.KeysOf(type).Select(key => bundle.Get(key, type)).OfType<EngineObject>()]
            : null);
    }

    /// <summary>
    /// As an async method it hands on even the refusal of templates through the task, not at the
    /// call.
    /// </summary>
    public async Task<EngineObject[]?> LoadAllAssetAsync(Type type, string path, float weight)
    {
        if (!CanHoldAssets(type, path))
            return null;
        var clock = new LoadClock();
        return Given(type, path, Async, clock, await Load(path, bundle => SmartAssetLoaderAsync.Instance.LoadAllAssetAsync(bundle, type, weight)));
    }

    public Sprite[]? LoadAssetSubAstSprite(string path, string name) => CanHoldSprites(path, name)
        ? Given(path, name, "", LoadABCachedByPath(path) is { } bundle
            ? [.. SmartAssetLoaderAsync.SpritesNamed(bundle, name).Select(bundle.Get<Sprite>).OfType<Sprite>()]
            : null)
        : null;

    public async Task<Sprite[]?> LoadAssetSubAstSpriteAsync(string path, string name, float weight) => CanHoldSprites(path, name)
        ? Given(path, name, Async, await Load(path, bundle => SmartAssetLoaderAsync.Instance.LoadAssetSubAstSpriteAsync(bundle, name, weight)))
        : null;

    /// <summary>The bundle that holds a key stays open until it is done.</summary>
    private async Task<T[]?> Load<T>(string path, Func<Bundle, Task<T[]>> load)
    {
        loading.Add(path);
        try
        {
            // The await inside the try matters: returning the bare task would take the key off the
            // list while the load still runs.
            return await LoadABCachedByPathAsync(path) is { } bundle ? await load(bundle) : null;
        }
        finally
        {
            loading.Remove(path);
        }
    }

    private bool CanHoldAssets(Type type, string path)
    {
        RefuseTemplates(type, "LoadAllAsset");
        if (!CanHoldSets(path, "LoadAllAsset目前不支持纯文件加载 [{0}]", "LoadAllAsset目前不支持Addressable [{0}]"))
            return false;
        AssetLogger.Trace("LoadAllAsset( [{0}] , [{1}] )", type.Name, path);
        return true;
    }

    private bool CanHoldSprites(string path, string name)
    {
        if (!CanHoldSets(path, "LoadAssetSubAstSprite目前不支持纯文件加载 [{0}]", "LoadAssetSubAstSprite 目前不支持Addressable [{0}]"))
            return false;
        AssetLogger.Trace("LoadAssetSubAstSprite( [{0}] [{1}])", path, name);
        return true;
    }

    private bool CanHoldSets(string path, string whenRaw, string whenInCatalog)
    {
        CheckDisposed();
        _ = Index;
        // A catalog rules out sets for any key, not just for those it contains. The refusal is
        // logged and the callers then return null, whereas a disposed manager throws.
        var refusal = IsRawRES(path) ? whenRaw : catalog is not null ? whenInCatalog : null;
        if (refusal is not null)
            AssetLogger.ErrorOnce(refusal, path);
        return refusal is null;
    }

    /// <param name="way">How it was loaded, for the log.</param>
    private EngineObject[]? Given(Type type, string path, string way, LoadClock clock, EngineObject[]? found)
    {
        // Closed during the wait: the result is dropped without a record or a report.
        if (Disposed)
            return null;
        if (found is { Length: > 0 })
        {
            // Each element is recorded under a key of its own: the first of path "Assets/ui" as
            // Sprite, named "ok", under "MUL Assets/ui[Sprite]:0000:ok".
            OnArrayLoaded(found, path, type);
            if (AssetLogger.IsTraceEnabled)
                AssetLogger.Trace("[{0}]-[{1}] {3}Loaded. {2}个 [{4} {5}帧]", type.Name, path, found.Length, way, clock.Cost, clock.Frames);
        }
        else
        {
            // Doubled braces survive as placeholders for the logger. With way "Async" and an empty
            // array the text becomes "LoadAllAssetAsync( [{1}], [{0}] ) Zero.", which puts the
            // type before the path. Only null counts as an error.
            Report($"LoadAllAsset{way}( [{{1}}], [{{0}}] ) {(found is null ? "failed" : "Zero")}.", path, type.Name, isError: found is null);
        }
        return found;
    }

    /// <summary>
    /// Keeps the rules of the overload above: null once disposed, an empty array reported but still
    /// returned, and null reported as an error.
    /// </summary>
    private Sprite[]? Given(string path, string name, string way, Sprite[]? found)
    {
        if (Disposed)
            return null;
        if (found is { Length: > 0 })
        {
            OnSubAstLoaded(found, path, name);
            AssetLogger.Trace("Sprite [{0}]-[{1}] {3}Loaded {2}个.", path, name, found.Length, way);
        }
        else
        {
            Report($"LoadAssetSubAstSprite{way}( [{{0}}], [{{1}}]) {(found is null ? "failed" : "Zero")}.", path, name, isError: found is null);
        }
        return found;
    }
}
