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
    Task<EngineObject?> LoadAssetAsync(Type type, string assetPath, int weight);
    T? LoadAsset<T>(string assetPath) where T : class => LoadAsset(typeof(T), assetPath) as T;
    async Task<T?> LoadAssetAsync<T>(string assetPath, int weight) where T : class => await LoadAssetAsync(typeof(T), assetPath, weight) as T;

    /// <summary>Everything of a type in the bundle that holds the key. Null when there is no such bundle.</summary>
    EngineObject[]? LoadAllAsset(Type type, string path);
    Task<EngineObject[]?> LoadAllAssetAsync(Type type, string path, int weight);

    /// <summary>The sprites cut from the picture of that name, in the bundle that holds the key.</summary>
    Sprite[]? LoadAssetSubAstSprite(string path, string name);
    Task<Sprite[]?> LoadAssetSubAstSpriteAsync(string path, string name, int weight);

    /// <param name="touchAO">Gets the load itself, for instance to show how far it is.</param>
    Task LoadSceneAsync(string scenePath, bool add, int weight, Action<Loading<Scene>>? touchAO = null);

    /// <summary>An object that only serves to be copied.</summary>
    SceneObject? LoadPrefabCached(string path);
    Task<SceneObject?> LoadPrefabCachedAsync(string pathKey, int weight);
    bool TryGetPrefabFromCache(string path, out SceneObject? go);

    /// <summary>The next load makes it anew. True when exactly this template was there.</summary>
    bool TryRemovePrefabFromCache(string? path, SceneObject? go);

    IEnumerable<string> GetAllAssets(Func<string, bool> condition);

    /// <summary>Adds every key that begins with the folder, in ordinal order.</summary>
    void GetAllAssets(string folder, List<string> found);

    IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefLoadedAssetsDicts { get; }
    IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefCreatedAssetsDicts { get; }
    IReadOnlyList<WeakRefAssetDict<SceneObject>> WeakRefPrefabDicts { get; }

    /// <summary>Opens the bundle that holds the key, and those it needs.</summary>
    (string Key, Bundle? Bundle) WarmupAB(string pathKey);
    Task<(string Key, Bundle? Bundle)> WarmupABAsync(string pathKey);
}
