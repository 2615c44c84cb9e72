/*
 * Passes the calls made on a bundle manager on to child managers. A call about one key goes
 * through To, which throws if the router is disposed and then lets Route pick the child and, if
 * need be, change the key by reference; the child is called with the changed key. Where Route
 * finds nobody, the caller gets an empty answer: null, false or a finished task. Calls about no
 * single key go over Children. ChainedABM routes to the first child that contains the key, but its
 * explicit interface loads try one child after another.
 */
using System.Collections;

namespace Corvane.ResourceManager.Impl;

/// <summary>
/// A manager that has no assets itself, and only knows which other one to ask for a key, or for which other key. All it
/// needs is <see cref="Route"/>.
/// </summary>
public abstract class ABMRouter(string name) : IAssetBundleManager
{
    /// <summary>
    /// A typed null, so that Task.FromResult infers the right task for LoadAllAssetAsync.
    /// </summary>
    private static readonly EngineObject[]? none = null;

    public string ABMName { get; set; } = name;
    public abstract IEnumerable<IAssetBundleManager> Children { get; }
    public virtual bool Disposed { get; private set; }

    public virtual Func<string, string> GetABFilePathDelegate
    {
        get => throw new NotSupportedException();
        set => throw new NotSupportedException();
    }

    /// <summary>
    /// Gathered anew on each access, so the list is a snapshot, and children added later show up
    /// only when it is read again.
    /// </summary>
    public IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefLoadedAssetsDicts => [.. Children.SelectMany(static child => child.WeakRefLoadedAssetsDicts)];
    public IReadOnlyList<WeakRefAssetDict<EngineObject>> WeakRefCreatedAssetsDicts => [.. Children.SelectMany(static child => child.WeakRefCreatedAssetsDicts)];
    public IReadOnlyList<WeakRefAssetDict<SceneObject>> WeakRefPrefabDicts => [.. Children.SelectMany(static child => child.WeakRefPrefabDicts)];

    /// <summary>Who has the key, and under which name. Null when nobody may give it out.</summary>
    protected abstract IAssetBundleManager? Route(ref string key, AssetRequest request);

    /// <summary>
    /// To runs before the argument is read, so the child sees the key as Route left it: if Route
    /// turns "a" into "b", the child is asked for "b". The same holds for the calls below.
    /// </summary>
    public string? LoadText(string assetKey) => To(ref assetKey)?.LoadText(assetKey);
    public byte[]? LoadBytes(string assetKey) => To(ref assetKey)?.LoadBytes(assetKey);
    public Stream? OpenStream(string assetKey) => To(ref assetKey)?.OpenStream(assetKey);
    public EngineObject? LoadAsset(Type type, string assetPath) => To(ref assetPath)?.LoadAsset(type, assetPath);
    public SceneObject? LoadPrefabCached(string path) => To(ref path)?.LoadPrefabCached(path);

    /// <summary>
    /// Without a route the task is already finished with null, so callers can await it without a
    /// check.
    /// </summary>
    public Task<EngineObject?> LoadAssetAsync(Type type, string assetPath, float weight) =>
        To(ref assetPath)?.LoadAssetAsync(type, assetPath, weight) ?? Task.FromResult<EngineObject?>(null);

    public Task<SceneObject?> LoadPrefabCachedAsync(string pathKey, float weight) =>
        To(ref pathKey)?.LoadPrefabCachedAsync(pathKey, weight) ?? Task.FromResult<SceneObject?>(null);

    public Task LoadSceneAsync(string scenePath, bool add, float weight, Action<Loading<Scene>>? touchAO = null) =>
        To(ref scenePath)?.LoadSceneAsync(scenePath, add, weight, touchAO) ?? Task.CompletedTask;

    public bool TryGetPrefabFromCache(string path, out SceneObject? go)
    {
        // Set first, because without a route the child's call is skipped and go would be left
        // unassigned.
        go = null;
        return To(ref path)?.TryGetPrefabFromCache(path, out go) ?? false;
    }

    public virtual bool TryRemovePrefabFromCache(string? path, SceneObject? go)
    {
        CheckDisposed();
        // Without a path there is nothing to route by, so the children are asked in order until
        // one has removed the template. With a path, only the routed child is asked.
        return path is null ? Children.Any(child => child.TryRemovePrefabFromCache(null, go)) : To(ref path)?.TryRemovePrefabFromCache(path, go) ?? false;
    }

    /// <summary>
    /// LoadBundle tells Route that the whole bundle is wanted, so a router can decide otherwise
    /// than for a single asset.
    /// </summary>
    public EngineObject[]? LoadAllAsset(Type type, string path) => To(ref path, AssetRequest.LoadBundle)?.LoadAllAsset(type, path);

    public Task<EngineObject[]?> LoadAllAssetAsync(Type type, string path, float weight) =>
        To(ref path, AssetRequest.LoadBundle)?.LoadAllAssetAsync(type, path, weight) ?? Task.FromResult(none);

    public Sprite[]? LoadAssetSubAstSprite(string path, string name) =>
        To(ref path, AssetRequest.LoadBundle)?.LoadAssetSubAstSprite(path, name);

    public Task<Sprite[]?> LoadAssetSubAstSpriteAsync(string path, string name, float weight) =>
        To(ref path, AssetRequest.LoadBundle)?.LoadAssetSubAstSpriteAsync(path, name, weight) ?? Task.FromResult<Sprite[]?>(null);

    public bool ContainsPathKey(string pathKey) => To(ref pathKey, AssetRequest.Ask)?.ContainsPathKey(pathKey) ?? false;
    public virtual string? Resolve(string pathKey) => To(ref pathKey, AssetRequest.Load)?.Resolve(pathKey);
    public virtual Bundle? BundleOf(string pathKey) => To(ref pathKey, AssetRequest.Ask)?.BundleOf(pathKey);

    public (string Key, Bundle? Bundle) WarmupAB(string pathKey)
    {
        // Routing works on a copy, because the caller must get back the key it asked with. If
        // Route turns "a" into "b", the result is "a" with the bundle of "b".
        var key = pathKey;
        return (pathKey, To(ref key, AssetRequest.Ask)?.WarmupAB(key).Bundle);
    }

    public async Task<(string Key, Bundle? Bundle)> WarmupABAsync(string pathKey)
    {
        var key = pathKey;
        return (pathKey, To(ref key, AssetRequest.Ask) is { } child ? (await child.WarmupABAsync(key)).Bundle : null);
    }

    public virtual IEnumerable<string> GetAllAssets(Func<string, bool> condition)
    {
        CheckDisposed();
        // Children may hold the same key, hence Distinct. The check above runs at the call, but
        // the children are asked only when the result is enumerated.
        return Children.SelectMany(child => child.GetAllAssets(condition)).Distinct();
    }

    public virtual void GetAllAssets(string folder, List<string> found)
    {
        CheckDisposed();
        // The children append to one list in turn; the router itself drops no duplicates here,
        // unlike the overload above.
        foreach (var child in Children)
            child.GetAllAssets(folder, found);
    }

    public virtual bool IsCold() => Children.Any(static child => child.IsCold());

    public void LoadIndex()
    {
        foreach (var child in Children)
            child.LoadIndex();
    }

    public virtual void UnloadAllExcept(string[] paths)
    {
        foreach (var child in Children)
            child.UnloadAllExcept(paths);
    }

    public virtual void DumpAllLoadedABs()
    {
        foreach (var child in Children)
            child.DumpAllLoadedABs();
    }

    public bool NeedWarmup() => Children.Any(static child => child.NeedWarmup());

    public IEnumerator? Warmup()
    {
        // The list is fixed before the first child starts, because warming up is spread over many
        // steps and a child's NeedWarmup may change on the way.
        foreach (var child in Children.Where(static child => child.NeedWarmup()).ToList())
            yield return child.Warmup();
    }

    public void WarmupSync()
    {
        foreach (var child in Children.Where(static child => child.NeedWarmup()))
            child.WarmupSync();
    }

    public void Dispose(string reason)
    {
        if (Disposed)
            return;
        // Set before OnDispose, so a call that comes back to this router from a child returns at
        // once.
        Disposed = true;
        OnDispose(reason);
    }

    /// <summary>Once. Whoever shares a child with others leaves it alone.</summary>
    protected virtual void OnDispose(string reason)
    {
        foreach (var child in Children)
            child.Dispose(reason);
    }

    protected void CheckDisposed() => Mini.ThrowIfTrue(Disposed, ABMAbstract.DisposedText);

    private IAssetBundleManager? To(ref string key, AssetRequest request = AssetRequest.Load)
    {
        CheckDisposed();
        return Route(ref key, request);
    }
}

/// <summary>What somebody wants with a key.</summary>
public enum AssetRequest
{
    /// <summary>Only to know something of it.</summary>
    Ask,

    /// <summary>The asset itself.</summary>
    Load,

    /// <summary>Everything that lies in its bundle.</summary>
    LoadBundle,
}

/// <summary>Several managers, of which the first that holds a key answers.</summary>
public sealed class ChainedABM(string name, params IEnumerable<IAssetBundleManager> managers) : ABMRouter(name), IAssetLoaderInner
{
    /// <summary>
    /// Copied once, so later changes to the sequence passed in have no effect. The order is the
    /// rank: the first manager wins.
    /// </summary>
    private readonly IAssetBundleManager[] managers = [.. managers];

    public override IEnumerable<IAssetBundleManager> Children => managers;
    /// <summary>
    /// One disposed child is enough: CheckDisposed then throws for the whole chain, even if the
    /// others are still open.
    /// </summary>
    public override bool Disposed => base.Disposed || Array.Exists(managers, static one => one.Disposed);

    /// <summary>
    /// The key stays as it is and the request plays no part. If two managers hold "Assets/a.png",
    /// the earlier one answers.
    /// </summary>
    protected override IAssetBundleManager? Route(ref string key, AssetRequest request)
    {
        foreach (var one in managers)
        {
            if (one.ContainsPathKey(key))
                return one;
        }
        return null;
    }

    /// <summary>
    /// Asks the managers in order instead of routing by key, so a template that a later one gave
    /// out is found even if an earlier one has the same key. It stops at the first that removed
    /// something.
    /// </summary>
    public override bool TryRemovePrefabFromCache(string? path, SceneObject? go) => Array.Exists(managers, one => one.TryRemovePrefabFromCache(path, go));

    // Whoever waits anyway gets what another has, too, when the first has something else under that key.

    Task<T?> IAssetLoaderInner.LoadAssetAsync<T>(string assetPath, float weight) where T : class =>
        ChainedLoadAsync(one => one.LoadAssetAsync<T>(assetPath, weight));

    Task<T[]?> IAssetLoaderInner.LoadAllAssetAsync<T>(string path, float weight) where T : class =>
        ChainedLoadAsync(one => one.LoadAllAssetAsync<T>(path, weight));

    Task<SceneObject?> IAssetLoaderInner.LoadPrefabCachedAsync(string pathKey, float weight) =>
        ChainedLoadAsync(one => one.LoadPrefabCachedAsync(pathKey, weight));

    /// <summary>
    /// Strictly one after another: the next manager is asked only when the one before has finished
    /// with null. An empty array counts as found, and an exception ends the search.
    /// </summary>
    private async Task<T?> ChainedLoadAsync<T>(Func<IAssetBundleManager, Task<T?>> load) where T : class
    {
        foreach (var one in managers)
        {
            if (await load(one) is { } found)
                return found;
        }
        return null;
    }
}
