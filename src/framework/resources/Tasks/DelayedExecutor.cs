using System.Diagnostics;

namespace Corvane.ResourceManager;

/// <summary>Does something once nobody has touched it for a while, for the main thread.</summary>
public sealed class DelayedExecutor(TimeSpan delayTS, Action action)
{
    private readonly Stopwatch quiet = new();
    private bool isWaiting;

    public void Touch()
    {
        quiet.Restart();
        if (isWaiting)
            return;
        isWaiting = true;
        FT.R(Wait, "未捕获异常");
    }

    private async Task Wait()
    {
        await Frame.Until(() => quiet.Elapsed > delayTS);
        isWaiting = false;
        action();
    }
}
