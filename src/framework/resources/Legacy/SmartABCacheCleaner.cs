namespace Corvane.ResourceManager.Inner;

/// <summary>Closes all bundles that are opened until it is disposed of.</summary>
public sealed class SmartABCacheCleaner : IDisposable
{
    private readonly Assets assets = World.Current.Assets;
    private readonly HashSet<Bundle> before;
    private readonly bool unloadAllAssets;

    private SmartABCacheCleaner(bool unloadAllAssets) => (this.unloadAllAssets, before) = (unloadAllAssets, [.. assets.Open]);

    public static SmartABCacheCleaner NewInstance => new(unloadAllAssets: true);

    /// <summary>Who has an asset keeps it.</summary>
    public static SmartABCacheCleaner NewInstanceOnlyAB => new(unloadAllAssets: false);

    /// <summary>Closes all bundles that have a name.</summary>
    public static void UnloadNamed(bool unloadAllAssets)
    {
        foreach (var bundle in World.Current.Assets.Open.Where(static bundle => bundle.Name.Visible()).ToList())
            bundle.Unload(unloadAllAssets);
    }

    public List<Bundle> Added() => [.. assets.Open.Where(bundle => !before.Contains(bundle))];

    public void Dispose()
    {
        foreach (var bundle in Added())
            bundle.Unload(unloadAllAssets);
    }
}
