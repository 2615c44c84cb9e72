using System.Diagnostics;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Tells how much room the game takes, where that is quickly known.</summary>
[KXInitOnBoot(1054), KXExcludeFromScan]
public static class DiskUsageShow
{
    public static bool Enable_Do() => PlatformAware.IsRunningInWinPlayer;

    public static void Do()
    {
        Tell(static () => KXEngineIceTools.GetPersistentDiskSizeInfo);
        Tell(static () => Solo<IWinShell>.One?.GetDiskFolderSize(KXAppEngine.DataPath.ParentFolder(), "游戏安装目录") ?? "NA");
    }

    private static void Tell(Func<string> measure)
    {
        var start = Stopwatch.GetTimestamp();
        var text = measure();
        DefaultLogger.Booter.Warn("{0} 耗时{1}", text, Stopwatch.GetElapsedTime(start));
    }
}
