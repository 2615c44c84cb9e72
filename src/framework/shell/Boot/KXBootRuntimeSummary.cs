using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Ends the boot of the framework: tells what memory and time there is, and everybody who waits for it.</summary>
[KXInitOnBoot(4096), KXExcludeFromScan]
public static class KXBootRuntimeSummary
{
    public static void DisplayStatus() => OnPlayInvoker.DoIfPlayAndRegister(Do);

    private static void Do()
    {
        DefaultLogger.Booter.Info("TargetMaxFrameDuration[{0:0.000}毫]", KXUtilsEx.TargetMaxFrameDuration);
        The<IAfterBooted>.May?.OnBooted();
        KXBootRuntimeSummaryBooted.Raise();
        DefaultLogger.Mem.Info("初始内存使用 托管堆:{0:0.0}M GFX:{1:0.0}M SYS[{2}]",
            AbstractMemUtils.MB(MemLogBooter.BasicManagedMem), AbstractMemUtils.MB(MemLogBooter.BasicGFXMem), MemLogBooter.BasicMemUsageString);
        KXMemFreeUtils.ClearMemGCOnly("底层初始化完成");
        ApplicationEventHub.InvokeWhenPlayModeBooted();
    }
}

public static class KXBootRuntimeSummaryBooted
{
    /// <summary>The framework is up.</summary>
    public static event Action? OnBooted;

    internal static void Raise() => OnBooted?.Invoke();
}

/// <summary>Writes what a developer needs to read the rest of the log: versions, device, folders, options.</summary>
[KXInitOnBoot(4086), KXExcludeFromScan]
public static class KXBooterSummaryShared
{
    private static readonly IKXLogger logger = DefaultLogger.Booter;

    public static void LogBasicInfo() => OnPlayInvoker.DoIfPlayAndRegister(Do);

    private static void Do()
    {
        Tell("₪当前版本[{0}] {1} {2}", AppPubSNHolder.Value, KXCommon.FullVersion, KXEngineEnv.CurrentBuildSysInfo);
        var device = PlatformAware.DeviceId;
        if ((AliLogHelper.DeviceIdUsing ?? device) == device)
            Tell("₪LogDeviceID[ {0} ]", device);
        else
            logger.Warn("DeviceId[ {0} ] LogDeviceID[ {1} ]", device, AliLogHelper.DeviceIdUsing);
        Tell(XmlLogHelper.Status);
        if (!KXEngineEnv.IsEditor)
            TellFolders();
        if (KXRuntimeOptions.Folder.ExistsAsFolder() && logger.IsTraceEnabled)
            logger.Trace("开发选项: {0}", string.Join(",",
                KXRuntimeOptions.Folder.GetTopFiles().Select(file => file.Name).Where(name => !name.StartsWith('-'))));
        if (PlatformAware.IsRunningInWinPlayer)
            WriteShortcut();
    }

    private static void TellFolders()
    {
        Tell("当前路径 [{0}]", Environment.CurrentDirectory);
        Tell("[{0}] ProjectRoot", KXAppEngine.ProjectRoot);
        Tell("[{0}] TempFolder", KXAppEngine.TempFolder);
        Tell("[{0}] PersistentDataPath", KXAppEngine.PersistentDataPath);
        Tell("[{0}] StreamingAssetsPath", KXAppEngine.StreamingAssetsPath);
        Tell("[{0}] DataPath", KXAppEngine.DataPath);
        Tell("[{0}] ManualHotPath", KXEngineEnv.ManualHotPatchFolder);
        KXLogManager.GetLogger("SysInfo").Info(KXCommon.GetDeviceInfo());
    }

    private static void Tell(string format, params object?[] args)
    {
        if (KXBooterSharedConfig.WarnBooter)
            logger.Warn(format, args);
        else
            logger.Info(format, args);
    }

    /// <summary>A script that opens the player's folder without showing a console.</summary>
    private static void WriteShortcut()
    {
        KXAppEngine.InTemp("gotosave.bat").WriteAllText($"CHCP 65001\r\nstart \"\" \"{KXAppEngine.PersistentDataPath}\"");
        KXAppEngine.ProjectRoot.Sub("gotosave.vbs").WriteAllText(
            "Set shell = CreateObject(\"WScript.Shell\")\r\nshell.Run \"\"\"_KXTemp\\gotosave.bat\"\"\", 0\r\nSet shell = Nothing\r\n");
    }
}
