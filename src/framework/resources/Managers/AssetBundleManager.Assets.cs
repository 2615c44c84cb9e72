namespace Corvane.ResourceManager.Impl;

// Single assets and templates, at once or beside the frames.
public partial class AssetBundleManager
{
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
        return TryFactory(type, assetPath, out var made) ? Task.FromResult(made) : LoadAsync(type, assetPath, weight);
    }

    public SceneObject? LoadPrefabCached(string path)
    {
        if (LoadPrefabCachedShared(path, out var go))
            return go;
        go = (SceneObject?)LoadAssetInner(typeof(SceneObject), path);
        TryCachePrefab(path, go);
        return go;
    }

    public Task<SceneObject?> LoadPrefabCachedAsync(string pathKey, float weight)
    {
        return LoadPrefabCachedShared(pathKey, out var known) ? Task.FromResult(known) : Load();

        async Task<SceneObject?> Load()
        {
            var go = (SceneObject?)(TryFactory(typeof(SceneObject), pathKey, out var made) ? made : await LoadAsync(typeof(SceneObject), pathKey, weight));
            TryCachePrefab(pathKey, go);
            return go;
        }
    }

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

    public string? LoadText(string assetKey) => IsRawRES(assetKey)
        ? PlainFile(assetKey) is { } file ? File.ReadAllText(file) : null
        : ((TextAsset?)LoadAsset(typeof(TextAsset), assetKey))?.Text;

    public byte[]? LoadBytes(string assetKey) => IsRawRES(assetKey)
        ? PlainFile(assetKey) is { } file ? File.ReadAllBytes(file) : null
        : ((TextAsset?)LoadAsset(typeof(TextAsset), assetKey))?.Bytes;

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
            loading.Add(key);
            var clock = new LoadClock();
            try
            {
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
                loading.Remove(key);
            }
        });

    /// <summary>Loads an asset of any type, templates too.</summary>
    private EngineObject? LoadAssetInner(Type type, string pathKey)
    {
        var clock = AssetLogger.IsTraceEnabled ? new LoadClock() : default;
        return Given(type, pathKey, TryFactory(type, pathKey, out var made) ? made : BundleFor(pathKey)?.Get(pathKey, type), clock);
    }

    private Bundle? BundleFor(string key) =>
        NotRawRES(key) ? LoadABCachedByPath(key) : File.Exists(RESAssetKeyToRealPath(key)) ? PlainFiles() : null;

    private string? PlainFile(string key)
    {
        CheckDisposed();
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
        if (catalog?.Contains(key) == true)
        {
            made = TarvelCtrl.LoadAssets(type, key);
            return true;
        }
        if (NotRawRES(key) || !ModFacade4App.TryGetAssetFactory(type, out var factory) || RESAssetKeyToRealPath(key) is var file && !File.Exists(file))
            return false;
        try
        {
            made = factory(key, file);
        }
        catch (Exception e)
        {
            AssetLogger.Error(e, "从[{0}]加载 [{1}] 为 [{2}] 时出现异常", file, key, type);
        }
        return true;
    }

    private bool LoadPrefabCachedShared(string path, out SceneObject? go)
    {
        CheckDisposed();
        go = null;
        if (!NotRawRES(path))
        {
            AssetLogger.ErrorOnce("Prefab不可以从纯文件加载 [{0}]", path);
            return true;
        }
        if (AssetLogger.IsTraceEnabled)
            AssetLogger.Trace("LoadPrefabCached( [{0}] )", path);
        if (!Templates.TryGetValue(path, out go))
            return false;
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
}
