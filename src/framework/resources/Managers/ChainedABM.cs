/*
 * Joins several managers under one name and asks them in the order given. Route sends a key to the
 * first manager that contains it, while the three async loads go through ChainedLoadAsync, which
 * goes on to the next manager when one returns null.
 */
namespace Corvane.ResourceManager.Impl;

/// <summary>Several managers, of which the first that holds a key answers.</summary>
public sealed class ChainedABM(string name, params IEnumerable<IAssetBundleManager> managers) : ABMRouter(name), IAssetLoaderInner
{
    private readonly IAssetBundleManager[] managers = [.. managers];

    public override IEnumerable<IAssetBundleManager> Children => managers;
    /// <summary>
    /// One disposed manager makes the whole chain count as disposed.
    /// </summary>
    public override bool Disposed => base.Disposed || Array.Exists(managers, static one => one.Disposed);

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
    /// Stops at the first manager that reports a removal.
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
    /// One load is awaited before the next begins. An empty array counts as found, and an exception
    /// ends the search.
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
