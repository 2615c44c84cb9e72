/*
 * Loads everything of one type, or the sprites of one name, from the bundle of a key, at once or
 * with await. Each call first asks CanHoldAssets or CanHoldSprites, which refuse plain files and
 * managers with a catalog, then opens the bundle and passes the result to Given, which logs it and
 * hands it to OnArrayLoaded or OnSubAstLoaded. The await versions go through Load, which enters
 * the key in loading so that UnloadAllExcept spares its bundles.
 */
namespace Corvane.ResourceManager.Impl;

// Everything of a kind that lies in one bundle.
public partial class AssetBundleManager
{
    private const string Async = "Async";

    public EngineObject[]? LoadAllAsset(Type type, string path)
    {
        if (!CanHoldAssets(type, path))
            return null;
        var clock = new LoadClock();
        // Null and empty differ: null means that no bundle came, an empty array that the bundle
        // gave nothing of this type. Given reports them as failed and Zero.
        return Given(type, path, "", clock, LoadABCachedByPath(path) is { } bundle
            ? [.. bundle.KeysOf(type).Select(key => bundle.Get(key, type)).OfType<EngineObject>()]
            : null);
    }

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
        // Entered before the first await and removed in finally, so the key doesn't stay listed
        // when the load throws.
        loading.Add(path);
        try
        {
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
        // Reading Index fills catalog. Without this, a first call would see catalog as null and
        // let a key through that must be refused.
        _ = Index;
        var refusal = IsRawRES(path) ? whenRaw : catalog is not null ? whenInCatalog : null;
        if (refusal is not null)
            AssetLogger.ErrorOnce(refusal, path);
        return refusal is null;
    }

    /// <param name="way">How it was loaded, for the log.</param>
    private EngineObject[]? Given(Type type, string path, string way, LoadClock clock, EngineObject[]? found)
    {
        // The manager may have been disposed while an async load was waiting; the result is then
        // dropped without a log line.
        if (Disposed)
            return null;
        if (found is { Length: > 0 })
        {
            OnArrayLoaded(found, path, type);
            if (AssetLogger.IsTraceEnabled)
                AssetLogger.Trace("[{0}]-[{1}] {3}Loaded. {2}个 [{4} {5}帧]", type.Name, path, found.Length, way, clock.Cost, clock.Frames);
        }
        else
        {
            // The doubled braces survive interpolation as placeholders: for path a, type Sprite,
            // way Async and found null, the format is LoadAllAssetAsync( [{1}], [{0}] ) failed.
            // and the log shows [Sprite], [a].
            Report($"LoadAllAsset{way}( [{{1}}], [{{0}}] ) {(found is null ? "failed" : "Zero")}.", path, type.Name, isError: found is null);
        }
        return found;
    }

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
            // The name takes the place of the kind in Report, so each missing sprite name of a
            // bundle is reported on its own.
            Report($"LoadAssetSubAstSprite{way}( [{{0}}], [{{1}}]) {(found is null ? "failed" : "Zero")}.", path, name, isError: found is null);
        }
        return found;
    }
}
