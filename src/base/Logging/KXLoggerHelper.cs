namespace MLib;

public static partial class KXLoggerHelper
{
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
}
