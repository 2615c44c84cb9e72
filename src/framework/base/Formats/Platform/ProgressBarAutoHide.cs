namespace KXFrameWork.Common;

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
