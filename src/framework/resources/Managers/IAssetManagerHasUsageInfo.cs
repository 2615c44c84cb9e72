namespace Corvane.ResourceManager;

public interface IAssetManagerHasUsageInfo
{
    /// <summary>How often a cache had the answer.</summary>
    IReadOnlyDictionary<string, int> CachedCountDict { get; }

    /// <summary>How often an asset was loaded or made.</summary>
    IReadOnlyDictionary<string, int> CreatedLoadedCountDict { get; }

    /// <summary>Null when nothing is known of the key.</summary>
    bool? IsAlive(string pathKey);
}
