namespace MLib;

/// <summary>Ways to write a line: as a success, at one of two levels, in passing.</summary>
public static partial class KXLoggerHelper
{
    /// <inheritdoc cref="KXLogManager.NoTouch"/>
    public static IKXLogger NoTouch(this IKXLogger logger) => KXLogManager.NoTouch(logger);

    /// <summary>An Info line that consoles show as a success, by the mark in front of it.</summary>
    public static void Success(this IKXLogger logger, string format, params object?[] args) => logger.Info("₪" + format, args);

    public static void SuccessOrInfo(this IKXLogger logger, bool success, string format, params object?[] args)
    {
        if (success)
            logger.Success(format, args);
        else
            logger.Info(format, args);
    }

    /// <summary>A success line while <see cref="Mini.KXLowGreen"/> shows the framework's notices.</summary>
    public static void SuccessIf(this IKXLogger logger, string format, params object?[] args) =>
        logger.SuccessOrInfo(Mini.KXLowGreen, format, args);

    /// <summary>A warning, or else an Info line for those who see Debug lines.</summary>
    public static void WarnOrInfo(this IKXLogger logger, bool warn, string format, params object?[] args)
    {
        if (warn)
            logger.Warn(format, args);
        else if (logger.IsDebugEnabled)
            logger.Info(format, args);
    }

    /// <summary>A warning while <see cref="Mini.KXLowGreen"/> shows the framework's notices.</summary>
    public static void WarnIf(this IKXLogger logger, string format, params object?[] args) =>
        logger.WarnOrInfo(Mini.KXLowGreen, format, args);

    public static void InfoOrDebug(this IKXLogger logger, bool info, string format, params object?[] args)
    {
        if (info)
            logger.Info(format, args);
        else
            logger.Debug(format, args);
    }

    public static void WarnOrError(this IKXLogger logger, bool warn, string format, params object?[] args) =>
        logger.WarnOrError(warn, null, format, args);

    public static void WarnOrError(this IKXLogger logger, bool warn, Exception? ex, string format, params object?[] args)
    {
        if (warn)
            logger.Warn(ex, format, args);
        else
            logger.Error(ex, format, args);
    }

    // These write a value and hand it back, inside an expression. Without a logger it is the default one.

    public static T InfoToLogger<T>(this T value, IKXLogger? logger = null, string format = "{0}")
    {
        (logger ?? DefaultLogger.One).Info(format, value);
        return value;
    }

    public static T DebugToLogger<T>(this T value, IKXLogger? logger = null, string format = "{0}")
    {
        (logger ?? DefaultLogger.One).Debug(format, value);
        return value;
    }

    public static void TraceToLogger(this string msg, IKXLogger? logger = null) => (logger ?? DefaultLogger.One).Trace(msg);
}
