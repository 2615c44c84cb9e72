namespace KXFrameWork.Common;

public static class XmlLogCoreConfig
{
    /// <summary>Targets with the same layout share the text of a line.</summary>
    public static bool EnableLayoutRenderCache { get; set; } = KXRuntimeOptions.Has("Log_EnableLayoutRenderCache", false);
}

public static class XmlLogCoreContext
{
    /// <summary>Fails until the logging stack has been bound.</summary>
    public static IXmlLogCoreContext TheOne => The<IXmlLogCoreContext>.One;
}

/// <summary>What the logging stack has written so far.</summary>
public static class XmlLogCoreStatus
{
    private static int maxLogLen;
    private static int renderCount;

    /// <summary>The longest line, in characters.</summary>
    public static int MaxLogLen => Volatile.Read(ref maxLogLen);

    /// <summary>How many lines; one that goes to two targets is two, if they don't share its text.</summary>
    public static int RenderCount => Volatile.Read(ref renderCount);

    public static void Count(int length)
    {
        Interlocked.Increment(ref renderCount);
        Mini.InterlockedMax(ref maxLogLen, length);
    }
}

/// <summary>What the running program tells the logging stack.</summary>
public static class KXLogManagerALogImplConfig
{
    /// <summary>Loggers first used from now on write to the console: the stack is about to be shut down.</summary>
    public static bool UseFailBackLogManager { get; set; }

    /// <summary>The last frame of the main thread, for lines of other threads; null before the first.</summary>
    public static int? FrameCountFailBack { get; set; }
}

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
