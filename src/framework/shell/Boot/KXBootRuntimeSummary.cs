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
