namespace KXFrameWork.Common;

/// <summary>Stands in where there is no progress bar.</summary>
public sealed class DummyProgressBar : SingletonI<DummyProgressBar, IKXProgressBar>, IKXProgressBar
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("DummyProgressBar");

    public void DisplayProgressBar(string info) => Tell();
    public void DisplayProgressBar(string title, string info, float progress) => Tell();
    public void ClearProgressBar() => Tell();

    private static void Tell() => logger.DebugOnce("没有真正的全局进度条");
}
