using System.Collections;

namespace Corvane.ResourceManager;

/// <summary>Bundles of one source, or several managers that answer as one.</summary>
public interface IAssetBundleManager : IAssetLoaderInner, IAssetManagerNeedWarmup
{
    /// <summary>For log lines.</summary>
    string ABMName { get; }

    /// <summary>Null when there is none below it.</summary>
    IEnumerable<IAssetBundleManager>? Children { get; }

    /// <summary>Whether the manager's index hasn't been read yet.</summary>
    bool IsCold();
    void LoadIndex();
    bool ContainsPathKey(string pathKey);

    /// <summary>The key of the asset that is given out for this one; null when it is switched off. Any thread may ask.</summary>
    string? Resolve(string pathKey);

    /// <summary>The bundle that holds exactly this key, opened with those it needs. Any thread may ask.</summary>
    Bundle? BundleOf(string pathKey);

    /// <summary>Where the file of a bundle is. It can't be changed once the index is read.</summary>
    Func<string, string> GetABFilePathDelegate { get; set; }

    /// <summary>Forgets the templates, and closes the bundles that these keys don't need.</summary>
    void UnloadAllExcept(string[] paths);
    void DumpAllLoadedABs();
    void Dispose(string reason);
    bool Disposed { get; }
}

/// <summary>
/// Gives assets by their keys, "Assets/…" with the file's extension. What is missing is null, never an exception. A weight
/// is a load's share of the progress that players see.
/// </summary>
public interface IAssetLoaderInner
{
    string? LoadText(string assetKey);
    byte[]? LoadBytes(string assetKey);

    /// <summary>The caller disposes of it.</summary>
    Stream? OpenStream(string assetKey);

    /// <summary>Anything but templates.</summary>
    EngineObject? LoadAsset(Type type, string assetPath);
    Task<EngineObject?> LoadAssetAsync(Type type, string assetPath, float weight);
    T? LoadAsset<T>(string assetPath) where T : class => LoadAsset(typeof(T), assetPath) as T;
    async Task<T?> LoadAssetAsync<T>(string assetPath, float weight) where T : class => await LoadAssetAsync(typeof(T), assetPath, weight) as T;

    /// <summary>Everything of a type in the bundle that holds the key, which may be a folder's. Null when there is no such bundle.</summary>
    EngineObject[]? LoadAllAsset(Type type, string path);
    Task<EngineObject[]?> LoadAllAssetAsync(Type type, string path, float weight);
    T[]? LoadAllAsset<T>(string path) where T : class => LoadAllAsset(typeof(T), path)?.Cast<T>().ToArray();
    async Task<T[]?> LoadAllAssetAsync<T>(string path, float weight) where T : class =>
        (await LoadAllAssetAsync(typeof(T), path, weight))?.Cast<T>().ToArray();

    /// <summary>The sprites cut from the picture of that name, in the bundle that holds the key.</summary>
    Sprite[]? LoadAssetSubAstSprite(string path, string name);
    Task<Sprite[]?> LoadAssetSubAstSpriteAsync(string path, string name, float weight);

    /// <param name="touchAO">Gets the load itself, for instance to show how far it is.</param>
    Task LoadSceneAsync(string scenePath, bool add, float weight, Action<Loading<Scene>>? touchAO = null);

    /// <summary>An object that only serves to be copied.</summary>
    SceneObject? LoadPrefabCached(string path);
    Task<SceneObject?> LoadPrefabCachedAsync(string pathKey, float weight);
    bool TryGetPrefabFromCache(string path, out SceneObject? go);

    /// <summary>The manager forgets it. True when exactly this template was known.</summary>
    bool TryRemovePrefabFromCache(string? path, SceneObject? go);

    IEnumerable<string> GetAllAssets(Func<string, bool> condition);

    /// <summary>Adds every key that begins so, each once.</summary>
    void GetAllAssets(string folder, List<string> found);

    IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefLoadedAssetsDicts { get; }
    IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefCreatedAssetsDicts { get; }
    IReadOnlyList<WeakRefAssetDict<SceneObject>> WeakRefPrefabDicts { get; }

    /// <summary>Opens the bundle that holds the key, and those it needs.</summary>
    (string Key, Bundle? Bundle) WarmupAB(string pathKey);
    Task<(string Key, Bundle? Bundle)> WarmupABAsync(string pathKey);
}

public interface IAssetManagerNeedWarmup
{
    bool NeedWarmup();

    /// <summary>The warm-up in small steps; null when there is nothing to do.</summary>
    IEnumerator? Warmup();
    void WarmupSync();
}

public interface IAssetManagerHasUsageInfo
{
    /// <summary>How often a cache had the answer.</summary>
    IReadOnlyDictionary<string, int> CachedCountDict { get; }

    /// <summary>How often an asset was loaded or made.</summary>
    IReadOnlyDictionary<string, int> CreatedLoadedCountDict { get; }

    /// <summary>Null when nothing is known of the key.</summary>
    bool? IsAlive(string pathKey);
}

public interface IAssetManagerHasRootFolder
{
    string RootFolder { get; }
}
