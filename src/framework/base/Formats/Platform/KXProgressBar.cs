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
