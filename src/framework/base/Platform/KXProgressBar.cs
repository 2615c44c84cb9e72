namespace KXFrameWork.Common;

/// <summary>Shows how far long work of a tool is, where there is something to show it with.</summary>
public static class KXProgressBar
{
    private static IKXProgressBar? chosen;

    private static IKXProgressBar Bar => chosen ?? The<IKXProgressBar>.May ?? DummyProgressBar.Instance;

    /// <param name="pb">Null for none.</param>
    public static void Set(IKXProgressBar? pb) => chosen = pb ?? DummyProgressBar.Instance;

    public static void Display(string info) => Bar.DisplayProgressBar(info);
    public static void Display(string title, string info, float progress) => Bar.DisplayProgressBar(title, info, progress);
    public static void SafeShow100Progress(string title) => Display(title, "全部完成", 1);
    public static void Clear() => Bar.ClearProgressBar();
}

/// <summary>Clears the progress bar at the end of a block, when people have had time to see it.</summary>
public sealed class ProgressBarAutoHide(int waitMS) : IDisposable
{
    public int WaitMS { get; } = waitMS;

    public static ProgressBarAutoHide Get(int ms) => new(ms);

    public void Dispose()
    {
        Thread.Sleep(WaitMS);
        KXProgressBar.Clear();
    }
}

/// <summary>Stands in where there is no progress bar.</summary>
public sealed class DummyProgressBar : SingletonI<DummyProgressBar, IKXProgressBar>, IKXProgressBar
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("DummyProgressBar");

    public void DisplayProgressBar(string info) => Tell();
    public void DisplayProgressBar(string title, string info, float progress) => Tell();
    public void ClearProgressBar() => Tell();

    private static void Tell() => logger.DebugOnce("没有真正的全局进度条");
}
