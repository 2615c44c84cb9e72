namespace KXFrameWork.EG.Concurrency.Core;

public static class ExecutorConfig
{
    /// <summary>Whether executors count in <see cref="ExecutorCounters"/>.</summary>
    public static bool EnableCounter { get; set; } = true;
}
