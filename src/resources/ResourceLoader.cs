namespace Corvane.ResourceManager;

/// <summary>Everything that the game shows, by its key.</summary>
public static partial class ResourceLoader
{
    /// <summary>Starts the loader if need be, and counts a load.</summary>
    internal static IAssetBundleManager CheckBeforeLoad() => throw new NotSupportedException();
}
