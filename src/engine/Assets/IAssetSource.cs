namespace Engine;

/// <summary>
/// Knows where every asset is, whether its bundle is open or not, and which assets stand in for others. Any thread may ask.
/// </summary>
public interface IAssetSource
{
    IEnumerable<string> Keys { get; }

    /// <summary>The key of the asset that is shown for this one: the same, unless something replaces it; null when it is switched off.</summary>
    string? Resolve(string key);

    /// <summary>The open bundle that holds exactly this key; null when there is none.</summary>
    Bundle? Open(string key);
}
