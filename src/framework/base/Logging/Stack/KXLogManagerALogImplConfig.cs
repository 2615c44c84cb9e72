namespace KXFrameWork.Common;

/// <summary>What the running program tells the logging stack.</summary>
public static class KXLogManagerALogImplConfig
{
    /// <summary>Loggers first used from now on write to the console: the stack is about to be shut down.</summary>
    public static bool UseFailBackLogManager { get; set; }

    /// <summary>The last frame of the main thread, for lines of other threads; null before the first.</summary>
    public static int? FrameCountFailBack { get; set; }
}
