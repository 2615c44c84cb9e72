namespace Corvane.ResourceManager;

/// <summary>Restarts the loader, for instance when other mods are chosen.</summary>
public static partial class ResourceLoaderCtrl
{
    /// <inheritdoc cref="ResourceLoader.Reset"/>
    public static void SafeRestartResourceLoader(
        string reason, bool keepABM, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null)
    {
        if (ResourceLoaderStatus.RunCount == 0)
            ResourceLoader.WarmUp(reason);
        else
            ResourceLoader.Reset(reason, keepABM, OnAssetsChanged);
    }

    /// <summary>Everything that is loaded is gone, also what is on the screen.</summary>
    public static void FullyRestartResourceLoader_DevOnly(string reason)
    {
        restartLogger.Warn("►►► 开始完整复位ResourceLoader, 原因 [{0}]", reason);
        SafeRestartResourceLoader(reason, keepABM: false);
        restartLogger.Warn("◄◄◄ 结束完整复位ResourceLoader, 原因 [{0}]", reason);
    }

    /// <inheritdoc cref="FullyRestartResourceLoader_DevOnly"/>
    public static void FullyShutDown_DevOnly(string reason)
    {
        if (ResourceLoaderStatus.Started)
            ResourceLoader.ShutDown(reason, keepABM: false);
    }
}
