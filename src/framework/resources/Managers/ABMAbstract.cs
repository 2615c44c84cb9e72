using System.Collections;
using System.Runtime.InteropServices;

namespace Corvane.ResourceManager.Impl;

/// <summary>
/// What a manager remembers of all that it gave out, without keeping it: for those who want to know what uses the memory.
/// Whether assets are loaded anew is up to the engine, which has each of them once.
/// </summary>
public abstract class ABMAbstract
{
    internal const string DisposedText = "MW编程错误，ABManagerWithMods已经被销毁";
    internal static readonly IKXLogger BundleLogger = KXLogManager.GetLogger("Bundle");
    internal static readonly IKXLogger AssetLogger = KXLogManager.GetLogger("Asset");

    private readonly Dictionary<string, int> cached = new(StringComparer.Ordinal), loaded = new(StringComparer.Ordinal);

    /// <summary>Keeps templates alive, for developers who look for one that is lost.</summary>
    private readonly Dictionary<string, SceneObject> keptTemplates = new(StringComparer.Ordinal);

    public bool Disposed { get; private protected set; }
    public IReadOnlyDictionary<string, int> CachedCountDict => cached;
    public IReadOnlyDictionary<string, int> CreatedLoadedCountDict => loaded;
    public IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefLoadedAssetsDicts => [LoadedAssets];
    public IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefCreatedAssetsDicts => [CreatedAssets];
    public IReadOnlyList<WeakRefAssetDict<SceneObject>> WeakRefPrefabDicts => [Templates];

    /// <summary>From bundles.</summary>
    protected WeakRefAssetDict<EngineObject> LoadedAssets { get; } = [];

    /// <summary>From plain files.</summary>
    protected WeakRefAssetDict<EngineObject> CreatedAssets { get; } = [];

    /// <summary>A key without a template has none.</summary>
    protected WeakRefAssetDict<SceneObject> Templates { get; } = [];

    /// <summary>Null for what is no key of an asset.</summary>
    public bool? IsAlive(string pathKey) =>
        pathKey.StartsWithG("Assets/") ? LoadedAssets.Contains(pathKey) || CreatedAssets.Contains(pathKey) : null;

    public virtual bool NeedWarmup() => false;
    public virtual IEnumerator? Warmup() => null;
    public virtual void WarmupSync() { }

    public bool TryRemovePrefabFromCache(string? path, SceneObject? go)
    {
        CheckDisposed();
        var known = path is not null && Templates.TryGetValue(path, out var held) && ReferenceEquals(held, go) ? path
            : Templates.FirstOrDefault(entry => ReferenceEquals(entry.Value, go)).Key;
        foreach (var key in new[] { known, path })
        {
            if (key is null)
                continue;
            Templates.Remove(key);
            keptTemplates.Remove(key);
        }
        if (known is not null)
            AssetLogger.Trace("P[{0}]移除成功 {1}", go?.Name ?? "NIL", path);
        return known is not null;
    }

    protected void CheckDisposed() => Mini.ThrowIfTrue(Disposed, DisposedText);

    /// <summary>An asset of a bundle was given out.</summary>
    /// <returns>Whether that is known to have happened before.</returns>
    protected bool TryCacheValidAsset(string assetPath, EngineObject? ret) =>
        ResourceLoaderConfig.EnableInternalCache && ret is not null && !Disposed && Remember(LoadedAssets, assetPath, ret);

    /// <summary>A plain file was given out as an asset.</summary>
    /// <inheritdoc cref="TryCacheValidAsset"/>
    protected bool RememberCreated(string assetPath, EngineObject made) => Remember(CreatedAssets, assetPath, made);

    protected void TryCachePrefab(string path, SceneObject? go)
    {
        if (Disposed)
            return;
        Templates[path] = go;
        if (go is not null && ResourceLoaderConfig.EnablePrefabCacheDevOnly)
            keptTemplates[path] = go;
    }

    protected void CountCached(string key) => CollectionsMarshal.GetValueRefOrAddDefault(cached, key, out _)++;

    protected void OnArrayLoaded(EngineObject[] ret, string assetPath, Type type)
    {
        if (!ResourceLoaderConfig.EnableInternalCache)
            return;
        for (var i = 0; i < ret.Length; i++)
            LoadedAssets[$"MUL {assetPath}[{type.Name}]:{i:D4}:{ret[i].Name}"] = ret[i];
        CountLoaded($"MUL {assetPath}:[{type.Name}]");
    }

    protected void OnSubAstLoaded(Sprite[] ret, string path, string name)
    {
        if (!ResourceLoaderConfig.EnableInternalCache)
            return;
        for (var i = 0; i < ret.Length; i++)
            LoadedAssets[$"SUB {path}{name}#{i:D4}:{ret[i].Name}"] = ret[i];
        CountLoaded($"SUB {path}:{name}");
    }

    /// <returns>The keys of the templates that were forgotten.</returns>
    protected List<string> ForgetTemplates(IReadOnlySet<string> except)
    {
        var gone = Templates.Keys.Where(key => !except.Contains(key)).ToList();
        foreach (var key in gone)
        {
            Templates.Remove(key);
            keptTemplates.Remove(key);
        }
        return gone;
    }

    private bool Remember(WeakRefAssetDict<EngineObject> among, string key, EngineObject asset)
    {
        // The same file may be had as a texture and as a sprite.
        if (ReferenceEquals(among[key], asset))
        {
            CountCached(key);
            return true;
        }
        among[key] = asset;
        CountLoaded(key);
        return false;
    }

    private void CountLoaded(string key) => CollectionsMarshal.GetValueRefOrAddDefault(loaded, key, out _)++;
}

/// <summary>A bundle that a manager has opened, or tried to.</summary>
/// <param name="ab">Null when it can't be opened; it isn't tried again.</param>
public sealed class ABHot(Bundle? ab)
{
    public Bundle? AB { get; } = ab;

    /// <summary>How often somebody wanted it by its name.</summary>
    public int RefCount { get; internal set; } = 1;
}
