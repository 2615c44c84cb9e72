/*
 * Logs the state of the cloud log and, if asked, the running threads, then ends the game. In the
 * editor the tool's own exit service takes over; elsewhere the log files may be closed before the
 * engine is told to quit.
 */
namespace KXFrameWork.Common;

public static partial class KXUtilsEx
{
    /// <summary>Ends the program after this frame.</summary>
    /// <param name="instantShutDownXmlLog">Closes the log files now; what is logged later goes to the console.</param>
    public static void ExitApp(bool instantShutDownXmlLog = false)
    {
        if (AliLogHelper.AliCloudLogTargetEverRunned)
            KXUtils.Log("阿里云日志启动过 Write[{0}]", AliLogHelper.PostCount);
        else
            KXUtils.Log("阿里云日志没有启动过。");
        if (KXUtilsExConfig.LogThreadCountWhenAppExit)
            KXUtils.Log("退出前 {0}", RunningThreads());
        if (KXEngineEnv.IsEditor)
        {
            // Returns before the logs are closed, so instantShutDownXmlLog has no effect in the
            // editor.
            Solo<IExitAppInEditor>.One?.Exit();
            return;
        }
        if (instantShutDownXmlLog && Solo<IXmlLogConfigFileHelper>.One is { } logs)
        {
            // Set before the shutdown, so lines logged while the files close already take the
            // fallback.
            KXLogManagerALogImplConfig.UseFailBackLogManager = true;
            logs.ForceShutDown();
            Mini.Info($"★★★★★日志已关闭 {RunningThreads()}");
        }
        World.Current.App.Quit();
    }

    private static string RunningThreads() =>
        $"日志线程[{AsyncTargetWrapperConfig.TimerCount}/{AsyncTargetWrapperConfig.TimerRunningCount}] 运行中{KXThreadCounter.DumpRunningThread("[", ", ", "[]")}";
}
