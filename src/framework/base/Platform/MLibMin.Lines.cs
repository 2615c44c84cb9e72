namespace MLib;

public static partial class MLibMin
{
    /// <summary>Debug lines without a logger are written, too.</summary>
    public static bool DebugOut { get; set; }

    /// <summary>Trace lines without a logger are written, too.</summary>
    public static bool TraceOut { get; set; }

    // Texts are written as they stand, braces included.

    public static void Info(string msg) => MLibBasicSupport.Info(msg);
    public static void Warn(string msg) => MLibBasicSupport.Warn(msg);
    public static void Error(string msg) => MLibBasicSupport.Error(msg);

    public static void SafeInfo(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Info(msg);
        else
            Info(msg);
    }

    public static void SafeWarn(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Warn(msg);
        else
            Warn(msg);
    }

    /// <param name="ex">Stays out of the line.</param>
    public static void SafeError(this IKXLogger? logger, Exception? ex, string msg)
    {
        if (logger is not null)
            logger.Error(msg);
        else
            Error(msg);
    }

    public static void SafeDebug(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Debug(msg);
        else if (DebugOut)
            Info(msg);
    }

    public static void SafeTrace(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Trace(msg);
        else if (TraceOut)
            Info(msg);
    }

    /// <summary>Null while there are no loggers.</summary>
    public static IKXLogger? TryGetLogger(string name) => KXLoggerHolder.I?.Get(name);
}
