/*
 * Serves old code that asks for assets by bundle name and file name. Bundles that were opened are
 * kept by name, and built-in templates and sprites have caches of their own. The synchronous
 * loaders open the bundle if need be and then search it through Find and KeyOf.
 * LoadGameObjectFromABAsync takes the same steps with awaits, and each request waits for the one
 * before it through the task in last.
 */
namespace Corvane.ResourceManager.ToBeRemoved;

/// <inheritdoc cref="IGameObjectAsyncLoader"/>
public sealed class SmartABLoader : SingletonMB<SmartABLoader, IGameObjectAsyncLoader>, IGameObjectAsyncLoader
{
    /// <summary>
    /// Keyed by the name as the caller wrote it. A value may be null after a failed opening, or a
    /// bundle that was closed elsewhere, so IsOpen is checked before one is used again.
    /// </summary>
    private readonly Dictionary<string, Bundle?> bundles = new(StringComparer.Ordinal);
    private readonly Dictionary<string, SceneObject?> builtInTemplates = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Sprite?> builtInSprites = new(StringComparer.Ordinal);

    /// <summary>One at a time, in the order in which they were asked for.</summary>
    private Task last = Task.CompletedTask;

    /// <summary>
    /// Bundles are not touched; they stay open and known until one of the unload methods is called.
    /// </summary>
    public void RemoveAllCachedResources()
    {
        builtInTemplates.Clear();
        builtInSprites.Clear();
    }

    public SceneObject? PreloadGameObjFromResource(string path) => Known(builtInTemplates, path, World.Assets.BuiltIn.Get<SceneObject>);
    public Sprite? PreloadSpriteFromResource(string path) => Known(builtInSprites, path, World.Assets.BuiltIn.Get<Sprite>);

    /// <summary>
    /// A null or closed entry is opened again and overwritten, so a failed opening is retried at
    /// the next call.
    /// </summary>
    public Bundle? PreloadGameAssetBundle(string abName) =>
        bundles.TryGetValue(abName, out var known) && known is { IsOpen: true } ? known : bundles[abName] = ResourceLoader.OpenFile(abName);

    public async Task<Bundle?> AsyncPreloadGameAssetBundle(string abName)
    {
        if (bundles.TryGetValue(abName, out var known) && known is { IsOpen: true })
            return known;
        // Only the path uses the lower-case name. The entry keeps the given one, so "Hero" and
        // "hero" are two entries.
        var path = HotPatch.GetABFilePath(abName.ToLowerInvariant());
        KXUtils.Log("Async Loading [{0}] from [{1}]", abName, path);
        var bundle = bundles[abName] = await World.Assets.OpenBundleAsync(path);
        if (bundle is not null)
            KXUtils.Log("Load the AB {0} successed.", path);
        return bundle;
    }

    public void UnloadAssetBundle(string abName, bool unloadAllLoadedObjects)
    {
        // The entry goes together with the bundle, so the next load opens it afresh. An unknown
        // name does nothing.
        if (bundles.Remove(abName, out var bundle))
            bundle?.Unload(unloadAllLoadedObjects);
    }

    public void UnloadAllAssetBundles(bool unloadAllLoadedObjects)
    {
        // The names are copied first because UnloadAssetBundle removes entries from the dictionary
        // that is being walked.
        foreach (var name in bundles.Keys.ToList())
            UnloadAssetBundle(name, unloadAllLoadedObjects);
    }

    public SceneObject? LoadGameObjectFromAB(string abName, string objName) => Find<SceneObject>(PreloadGameAssetBundle(abName), objName);
    public Asset? LoadMaterialFromAB(string abName, string matName) => Find<Asset>(PreloadGameAssetBundle(abName), matName);
    public Sprite? LoadSpriteFromAB(string abName, string sptName) => Find<Sprite>(PreloadGameAssetBundle(abName), sptName);
    public AudioClip? LoadAudioClipFromAB(string abName, string audioName) => Find<AudioClip>(PreloadGameAssetBundle(abName), audioName);

    public void LoadGameObjectFromABAsync(string abName, string objName, object? checkObj, Action<SceneObject?, object?> callback)
    {
        // The new task takes the place of the one it waits for. With requests A and B, B starts to
        // load only when A's callback has returned or A has failed.
        last = LoadAfter(last);
        // The next request ignores how this one ended, so a failure, also one in the callback, has
        // to be logged here.
        last.CatchAndLog("未捕获异常", null);

        async Task LoadAfter(Task before)
        {
            // Whoever was first may have failed.
            await before.ContinueWith(static _ => { }, TaskScheduler.Default);
            var bundle = await AsyncPreloadGameAssetBundle(abName);
            // The template is null in three cases: the bundle didn't open, no key fits the name,
            // or the asset is no SceneObject. The callback still runs then, but not if loading
            // throws.
            var template = bundle is null || KeyOf(bundle, typeof(SceneObject), objName) is not { } key ? null
                : await bundle.GetAsync(key, typeof(SceneObject)) as SceneObject;
            if (template is null)
                KXUtils.LogWarning("GameObject {0} Loaded Failed.", objName);
            else
                KXUtils.Log("GameObject {0} Loaded.", objName);
            callback(template, checkObj);
        }
    }

    /// <summary>
    /// A null result is kept too: a path that wasn't found isn't looked up again until
    /// RemoveAllCachedResources has run.
    /// </summary>
    private static T? Known<T>(Dictionary<string, T?> known, string path, Func<string, T?> load) where T : class =>
        known.TryGetValue(path, out var found) ? found : known[path] = load(path);

    /// <summary>
    /// For the name "hero", KeyOf accepts the keys "hero", "units/hero.x" and "units/hero";
    /// "hero.x" fits the second as well. If several fit, the first in the order of KeysOf wins, so
    /// equal file names in different folders can't be told apart without the full key.
    /// </summary>
    private static T? Find<T>(Bundle? bundle, string name) where T : class => bundle is not null && KeyOf(bundle, typeof(T), name) is { } key ? bundle.Get<T>(key) : null;

    /// <summary>Old code knows assets by the names of their files.</summary>
    private static string? KeyOf(Bundle bundle, Type type, string name) =>
        bundle.KeysOf(type).FirstOrDefault(key => key == name || Path.GetFileNameWithoutExtension(key) == name || Path.GetFileName(key) == name);
}

/// <summary>Assets by the names of their bundles, for old code.</summary>
public interface IGameObjectAsyncLoader
{
    void RemoveAllCachedResources();

    /// <summary>From what is built in.</summary>
    SceneObject? PreloadGameObjFromResource(string path);
    Sprite? PreloadSpriteFromResource(string path);

    void UnloadAllAssetBundles(bool unloadAllLoadedObjects);
    void UnloadAssetBundle(string abName, bool unloadAllLoadedObjects);
    /// <summary>
    /// In this and the next three methods, null stands both for a bundle that didn't open and for a
    /// name that isn't in it.
    /// </summary>
    SceneObject? LoadGameObjectFromAB(string abName, string objName);
    Asset? LoadMaterialFromAB(string abName, string matName);
    Sprite? LoadSpriteFromAB(string abName, string sptName);
    AudioClip? LoadAudioClipFromAB(string abName, string audioName);

    /// <param name="checkObj">Goes to the callback.</param>
    /// <param name="callback">Gets null when there is no such template.</param>
    void LoadGameObjectFromABAsync(string abName, string objName, object? checkObj, Action<SceneObject?, object?> callback);
}
