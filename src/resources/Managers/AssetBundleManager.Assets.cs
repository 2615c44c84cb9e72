/*
 * Gives out assets, templates, scenes and raw text or bytes by key. For assets and templates
 * TryFactory is asked first, and a bundle only when it declines; what a bundle yields passes
 * through Given, which records it or reports the failure. Templates, meaning SceneObject, have
 * their own methods because they are looked up in Templates before anything is loaded. Keys for
 * which NotRawRES is false stand for plain files on disk.
 */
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
        return Given(type, assetPath, TryFactory(type, assetPath, out var made) ? made : BundleFor(assetPath)?.Get(assetPath, type));
    }

    public Task<EngineObject?> LoadAssetAsync(Type type, string assetPath, float weight)
    {
        CheckDisposed();
        RefuseTemplates(type);
        return TryFactory(type, assetPath, out var made) ? Task.FromResult(made) : LoadAsync(type, assetPath, weight);
    }

    public SceneObject? LoadPrefabCached(string path)
    {
        if (IsTemplateKnown(path, out var go))
            return go;
        go = (SceneObject?)Given(typeof(SceneObject), path,
            TryFactory(typeof(SceneObject), path, out var made) ? made : BundleFor(path)?.Get(path, typeof(SceneObject)));
        TryCachePrefab(path, go);
        return go;
    }

    /// <summary>
    /// Not async itself, so a disposed manager throws at the call and not in the task.
    /// </summary>
    public Task<SceneObject?> LoadPrefabCachedAsync(string pathKey, float weight)
    {
        return IsTemplateKnown(pathKey, out var known) ? Task.FromResult(known) : Load();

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
        // Awaited first, so the scene load starts only once the warm-up of its bundle has ended.
        await WarmupABAsync(scenePath);
        await SmartAssetLoaderAsync.Instance.LoadSceneAsync(scenePath, add, weight, touchAO);
    }

    /// <summary>
    /// Plain files are read directly, without making an asset of them; a missing one gives null
    /// after a warning.
    /// </summary>
    public string? LoadText(string assetKey) => IsPlain(assetKey)
        ? PlainFile(assetKey) is { } file ? File.ReadAllText(file) : null
        : ((TextAsset?)LoadAsset(typeof(TextAsset), assetKey))?.Text;

    public byte[]? LoadBytes(string assetKey) => IsPlain(assetKey)
        ? PlainFile(assetKey) is { } file ? File.ReadAllBytes(file) : null
        : ((TextAsset?)LoadAsset(typeof(TextAsset), assetKey))?.Bytes;

    /// <summary>
    /// The caller has to dispose the stream, since a plain file stays open until then.
    /// </summary>
    public Stream? OpenStream(string assetKey) => IsPlain(assetKey)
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
            // A list can hold a key twice, for instance when it loads as two types; the finally
            // block takes out one entry, even after an exception.
            loading.Add(key);
            try
            {
                // Given is called with null so that a missing bundle is reported like any other
                // failed load.
                if ((IsPlain(key) ? BundleFor(key) : await LoadABCachedByPathAsync(key)) is not { } bundle)
                    return Given(type, key, null);
                var asset = await progress.Follow(bundle.GetAsync(key, type));
                // Its bundle has been closed meanwhile.
                return Disposed ? null : Given(type, key, asset);
            }
            finally
            {
                loading.Remove(key);
            }
        });

    private bool IsPlain(string key)
    {
        // Callers rely on this check: the readers of text, bytes and streams have none of their
        // own.
        CheckDisposed();
        return !NotRawRES(key);
    }

    /// <summary>
    /// A plain key gets the PlainFiles bundle only when its file exists; otherwise null stands for
    /// a failed load.
    /// </summary>
    private Bundle? BundleFor(string key) => NotRawRES(key) ? LoadABCachedByPath(key) : PlainFile(key) is null ? null : PlainFiles();

    private string? PlainFile(string key)
    {
        // The value is dropped, so the read matters only for what the getter does before the path
        // is worked out.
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
            // A key in the catalog is settled here, even if the result is null; no bundle is tried
            // after it.
            made = TarvelCtrl.LoadAssets(type, key);
            return true;
        }
        // PlainFile comes last because it warns about a missing file, which would be pointless for
        // a type without a factory.
        if (NotRawRES(key) || !ModFacade4App.TryGetAssetFactory(type, out var factory) || PlainFile(key) is not { } file)
            return false;
        try
        {
            made = factory(key, file);
        }
        catch (Exception e)
        {
            AssetLogger.Error(e, "从[{0}]加载 [{1}] 为 [{2}] 时出现异常", file, key, type);
        }
        // True even after an exception: made is still null, and the caller takes that as the
        // result instead of trying a bundle.
        return true;
    }

    /// <summary>
    /// True means that the search is over, not that there is a template: a plain file's key gives
    /// true with null, so callers return go without loading.
    /// </summary>
    private bool IsTemplateKnown(string path, out SceneObject? go)
    {
        CheckDisposed();
        go = null;
        if (!NotRawRES(path))
        {
            AssetLogger.ErrorOnce("Prefab不可以从纯文件加载 [{0}]", path);
            return true;
        }
        if (!Templates.TryGetValue(path, out go))
            return false;
        CountCached(path);
        return true;
    }

    /// <summary>Writes down what somebody got.</summary>
    private EngineObject? Given(Type type, string key, object? found)
    {
        var asset = (EngineObject?)found;
        if (asset is null)
            Report("资源加载失败 [{0}] [{1}]", key, type.Name);
        else if (NotRawRES(key))
            TryCacheValidAsset(key, asset);
        else
            RememberCreated(key, asset);
        if (asset is not null && AssetLogger.IsTraceEnabled)
            AssetLogger.Trace("[{0}] - [{1}] {2}", type.Name, key, NotRawRES(key) ? "Loaded" : "Created");
        return asset;
    }
}
