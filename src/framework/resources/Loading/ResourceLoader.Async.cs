/*
 * Loads assets, folders, sprites, prefabs and scenes as tasks, mostly by handing the request to
 * what CheckBeforeLoad returns, or to Manager for scenes and bundles. The generic forms call the
 * ones that take a Type and convert the result, and the callback forms pass the task to OnEnd.
 * Folder loads are built here: the keys are listed, each goes through SafeLoadAssetAsync, and what
 * came back is gathered. Methods that aren't async themselves throw their refusals straight at the
 * caller; the async ones put them in the task.
 */
using MLib.Files;

namespace Corvane.ResourceManager;

// Beside the frames, from the main thread. A weight is the load's share of the progress that players see: 1 for an asset,
// 100 for a scene. Where a callback takes the result, a failure is only logged.
public static partial class ResourceLoader
{
    /// <summary>
    /// An asset of another type gives null, just as a missing one does, because of the "as"
    /// conversion.
    /// </summary>
    public static async Task<T?> LoadAssetAsync<T>(string path, float weight = 1) where T : class => await LoadAssetAsync(typeof(T), path, weight) as T;

    public static Task<EngineObject?> LoadAssetAsync(Type type, string path, float weight = 1)
    {
        // Runs before there is a task, so a refused type throws at the call, even for callers that
        // never await.
        RefuseTemplates(type, "LoadAsset");
        return CheckBeforeLoad().LoadAssetAsync(type, path, weight);
    }

    /// <summary>
    /// A refusal by RefuseTemplates or CheckBeforeLoad still reaches the caller as an exception;
    /// only the task's own failure goes to LogUncatched.
    /// </summary>
    public static void LoadAssetAsync<T>(string path, Action<T?>? callback, float weight = 1) where T : class =>
        LoadAssetAsync(typeof(T), path, weight).OnEnd(asset => callback?.Invoke(asset as T), LogUncatched);

    public static void LoadAssetAsync(Type type, string path, Action<EngineObject?>? callback, float weight = 1) =>
        LoadAssetAsync(type, path, weight).OnEnd(callback, LogUncatched);

    /// <summary>A failure is logged and gives null.</summary>
    public static async Task<EngineObject?> SafeLoadAssetAsync(Type type, string path, float weight = 1)
    {
        try
        {
            // The await must stay inside the try: returning the bare task would let a later
            // failure pass the catch. Refusals thrown by the call itself are caught here too.
            return await LoadAssetAsync(type, path, weight);
        }
        catch (Exception e)
        {
            LogUncatched(e);
            return null;
        }
    }

    /// <inheritdoc cref="SafeLoadAssetAsync"/>
    public static async Task<T?> SafeLoadAssetAsync<T>(string path, float weight = 1) where T : class => await SafeLoadAssetAsync(typeof(T), path, weight) as T;

    /// <summary>
    /// Cast throws on an element that isn't a T, where the single load would give null.
    /// </summary>
    public static async Task<T[]> LoadAllAssetsInABAsync<T>(string path, float weight = 1) where T : class =>
        [.. (await LoadAllAssetsInABAsync(typeof(T), path, weight)).Cast<T>()];

    public static Task<EngineObject[]> LoadAllAssetsInABAsync(Type type, string path, float weight = 1)
    {
        RefuseTemplates(type, "LoadAllAsset");
        // OrEmpty turns a null result into an empty array, so callers and callbacks needn't test
        // for null.
        return OrEmpty(CheckBeforeLoad().LoadAllAssetAsync(type, SmartGetPath(path), weight));
    }

    public static void LoadAllAssetsInABAsync<T>(string path, Action<T[]>? callback, float weight = 1) where T : class =>
        LoadAllAssetsInABAsync<T>(path, weight).OnEnd(callback, LogUncatched);

    public static void LoadAllAssetsInABAsync(Type type, string path, Action<EngineObject[]>? callback, float weight = 1) =>
        LoadAllAssetsInABAsync(type, path, weight).OnEnd(callback, LogUncatched);

    /// <summary>All of them at once; those that fail are left out.</summary>
    public static async Task<T[]> LoadAllAssetExAsync<T>(string assetFolder, bool topOnly, params string[] ext) where T : class =>
        [.. (await LoadAllAssetExAsync(typeof(T), assetFolder, topOnly, ext)).Cast<T>()];

    public static async Task<EngineObject[]> LoadAllAssetExAsync(Type type, string assetFolder, bool topOnly, params string[] ext)
    {
        RefuseTemplates(type, "LoadAllAssetEx");
        // Called only for its checks. Without it a failed check would be swallowed for each key by
        // SafeLoadAssetAsync, and an empty folder would not be checked here.
        CheckBeforeLoad();
        var clock = new LoadClock();
        // WhenAll runs through the keys and starts every load before the first wait. Results keep
        // the order of the keys, and each load has weight 1, so 30 files weigh 30.
        var found = await Task.WhenAll(GetAllAssetsInFolder(assetFolder, topOnly, ext).Select(key => SafeLoadAssetAsync(type, key)));
        // Drops the nulls of failed or missing assets: 5 keys with 2 nulls give 3 items, so
        // positions no longer match the keys.
        EngineObject[] loaded = [.. found.OfType<EngineObject>()];
        TraceFolder("[{0}] [{1} {2}] AsyncAllLoaded {3}个 [{4} {5}帧]", string.Join(",", ext), assetFolder, topOnly, loaded.Length, clock);
        return loaded;
    }

    public static void LoadAllAssetExAsync<T>(string assetFolder, bool topOnly, Action<T[]>? callback, params string[] ext) where T : class =>
        LoadAllAssetExAsync<T>(assetFolder, topOnly, ext).OnEnd(callback, LogUncatched);

    public static void LoadAllAssetExAsync(Type type, string assetFolder, bool topOnly, Action<EngineObject[]>? callback, params string[] ext) =>
        LoadAllAssetExAsync(type, assetFolder, topOnly, ext).OnEnd(callback, LogUncatched);

    /// <summary>
    /// ExtensionsOf throws at the call for a type it has no extensions for, before any task exists.
    /// </summary>
    public static Task<T[]> LoadAllAssetEasyAsync<T>(string dir, bool topOnly) where T : class =>
        LoadAllAssetExAsync<T>(dir, topOnly, ExtensionsOf(typeof(T)));

    public static void LoadAllAssetEasyAsync<T>(string dir, bool topOnly, Action<T[]>? callback) where T : class =>
        LoadAllAssetEasyAsync<T>(dir, topOnly).OnEnd(callback, LogUncatched);

    public static Task<Sprite[]> LoadAssetSubAstSpriteAsync(string path, string name, float weight = 1) =>
        OrEmpty(CheckBeforeLoad().LoadAssetSubAstSpriteAsync(SmartGetPath(path), name, weight));

    /// <summary>
    /// Weighs 10 here, against the default of 1 in the form that returns a task.
    /// </summary>
    public static void LoadAssetSubAstSpriteAsync(string path, string name, Action<Sprite[]>? callback) =>
        LoadAssetSubAstSpriteAsync(path, name, 10).OnEnd(callback, LogUncatched);

    public static Task<SceneObject?> LoadPrefabCachedAsync(string assetPath, float weight = 1) => CheckBeforeLoad().LoadPrefabCachedAsync(assetPath, weight);

    public static void LoadPrefabCachedAsync(string assetPath, Action<SceneObject?>? onLoaded, float weight = 1) =>
        LoadPrefabCachedAsync(assetPath, weight).OnEnd(onLoaded, LogUncatched);

    /// <param name="state">Goes to the callback, which then needs to remember nothing.</param>
    public static void LoadPrefabCachedAsyncQuick(string assetPath, object? state, Action<SceneObject?, object?> onLoaded, float weight = 1) =>
        LoadPrefabCachedAsync(assetPath, weight).OnEnd(template => onLoaded(template, state), LogUncatched);

    /// <param name="path">The scene's key; its extension may be missing.</param>
    /// <param name="add">It joins the open scenes instead of taking their place.</param>
    /// <param name="touchAO">Gets the load itself.</param>
    public static Task LoadSceneAsync(string path, bool add = false, float weight = 100, Action<Loading<Scene>>? touchAO = null) =>
        Manager.LoadSceneAsync(path.AddExtIfNotHas(Scene.Extension), add, weight, touchAO);

    /// <summary>Opens the bundle that holds a key, with those it needs.</summary>
    public static (string Key, Bundle? Bundle) WarmupAB(string pathKey) => Manager.WarmupAB(pathKey);
    public static Task<(string Key, Bundle? Bundle)> WarmupABAsync(string pathKey) => Manager.WarmupABAsync(pathKey);

    /// <summary>Starts it if need be.</summary>
    public static void WarmUp(string reason)
    {
        AutoStartIf();
        // Read after AutoStartIf, so a start made there is already over; a RunCount of 1 is logged
        // as #0.
        logger.Info("ResourceLoader#{0} 完成预热 [{1}].", ResourceLoaderStatus.RunCount - 1, reason);
    }

    public static void WarmupSync() => Running.WarmupSync();

    /// <summary>
    /// Replaces only a null result; a failed load still fails the returned task.
    /// </summary>
    private static async Task<T[]> OrEmpty<T>(Task<T[]?> loading) => await loading ?? [];
}
