namespace KXFrameWork.Common;

/// <summary>The background writers of the logging stack.</summary>
public static class AsyncTargetWrapperConfig
{
    private static int timerCount;
    private static int timerRunningCount;

    /// <summary>How many there are.</summary>
    public static int TimerCount => Volatile.Read(ref timerCount);

    /// <summary>How many are writing just now.</summary>
    public static int TimerRunningCount => Volatile.Read(ref timerRunningCount);

    /// <summary>Whether asynchronous targets tell the console what they do.</summary>
    public static bool InternalLogUsingMini { get; set; }

    public static void CountTimer(int change) => Interlocked.Add(ref timerCount, change);
    public static void CountRunning(int change) => Interlocked.Add(ref timerRunningCount, change);
}
