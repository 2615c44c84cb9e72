namespace Corvane.ResourceManager.Impl;

/// <summary>Has the engine find assets where the managers have them.</summary>
internal sealed class ManagedAssets(IAssetBundleManager manager) : IAssetSource
{
    public IEnumerable<string> Keys => manager.GetAllAssets(static _ => true);
    public string? Resolve(string key) => manager.Resolve(key);
    public Bundle? Open(string key) => manager.BundleOf(key);
}
