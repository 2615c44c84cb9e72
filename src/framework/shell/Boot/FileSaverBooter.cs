namespace KXFrameWork.Common;

/// <summary>Saves go to the player's folder, and a full disk is told on the main thread.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class FileSaverBooter
{
    public static bool Enable_Do() => The<IFileSaverArgs>.Exists && (PlatformAware.RunInMSConsole || KXEngineEnv.NeedElegantDispose);

    public static void Do()
    {
        if (The<IFileSaverArgs>.One.OnDiskFullMainThreaded is { } told)
            FileSaverConfig.OnDiskFull = message => KXFrameWork.Component.MainThreadDispatcherHolder.Post(() => told(message));
        FileSaverConfig.DefaultAppSavePath = KXAppEngine.PersistentDataPath;
    }
}
