namespace Corvane.ResourceManager;

/// <summary>Restarts the loader, for instance when other mods are chosen.</summary>
public static partial class ResourceLoaderCtrl
{
    /// <param name="keepABM">What is loaded stays, unless another source has it now.</param>
    /// <param name="OnAssetsChanged">Gets the keys of loaded assets that come from somewhere else now, with their old and new source.</param>
    public static void SafeRestartResourceLoader(
        string reason, bool keepABM, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null) =>
        throw new NotSupportedException();
}
