namespace Corvane.ResourceManager;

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
