namespace KXFrameWork.EG.Concurrency.Fibers;

public static class PoolFiberConfig
{
    private const int MinInterval = 10;
    private static int statusLoggerInterval = MinInterval;

    /// <summary>Whether the log tells what fibers do. To be set before the first one starts.</summary>
    public static bool EnableStatusLogger { get; set; }

    /// <summary>Whether the log names them, too.</summary>
    public static bool EnableInstanceDict { get; set; } = true;

    /// <summary>In seconds. Shorter ones than the first are ignored.</summary>
    public static int StatusLoggerInterval
    {
        get => statusLoggerInterval;
        set => statusLoggerInterval = value > MinInterval ? value : statusLoggerInterval;
    }
}
