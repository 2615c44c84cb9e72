namespace MLib;

public static partial class KXLoggerHelper
{
    /// <summary>What can be written by interval.</summary>
    public enum LogLevel
    {
        Warn,
        Error,
        Fatal,
    }

    private const int ShortestInterval = 5;

    private static readonly TextMemory<bool> warnings = new();
    private static readonly TextMemory<bool> errors = new();
    private static readonly TextMemory<bool> debugLines = new();
    private static readonly TextMemory<LastLogInfo>[] repeated = [new(), new(), new()];

    /// <summary>Once for each flag, which belongs to the caller; tells whether it was now.</summary>
    public static bool WarnOnce(this IKXLogger logger, ref bool tag, string format, params object?[] args)
    {
        if (tag)
            return false;
        logger.Warn(format, args);
        return tag = true;
    }

    // Once for each text, whichever logger writes it; they tell whether it was now.

    public static bool WarnOnce(this IKXLogger logger, string? format, params object?[] args) =>
        Once(warnings, logger.Warn, format, args);

    public static bool ErrorOnce(this IKXLogger logger, string? format, params object?[] args) =>
        Once(errors, logger.Error, format, args);

    /// <summary>True as well while the logger has no Debug lines.</summary>
    public static bool DebugOnce(this IKXLogger logger, string? format, params object?[] args) =>
        !logger.IsDebugEnabled || Once(debugLines, logger.Debug, format, args);

    // A repeated text is written at most once in so many seconds, with how often it has come by then.

    public static void WarnByInterval(this IKXLogger logger, int minIntervalSeconds, string? format, params object?[] args) =>
        ByInterval(logger, LogLevel.Warn, minIntervalSeconds, format, args);

    public static void ErrorByInterval(this IKXLogger logger, int minIntervalSeconds, string? format, params object?[] args) =>
        ByInterval(logger, LogLevel.Error, minIntervalSeconds, format, args);

    public static void FatalByInterval(this IKXLogger logger, int minIntervalSeconds, string? format, params object?[] args) =>
        ByInterval(logger, LogLevel.Fatal, minIntervalSeconds, format, args);

    private static bool Once(TextMemory<bool> known, Action<string> write, string? format, object?[] args)
    {
        if (format is null)
            return true;
        var text = LogText.Format(format, args);
        var first = known.Update(text, static (ref bool seen) => !seen && (seen = true));
        if (first)
            write(text);
        return first;
    }

    private static void ByInterval(IKXLogger logger, LogLevel level, int minIntervalSeconds, string? format, object?[] args)
    {
        if (format is null)
            return;
        var text = LogText.Format(format, args);
        var interval = Math.Max(ShortestInterval, minIntervalSeconds);
        var count = repeated[(int)level].Update(text, (ref LastLogInfo last) => last.Next(SharedG.IClockSeconds, interval));
        if (count == 0)
            return;
        const string line = "{0}..ම..共{1}次ඉ";
        switch (level)
        {
            case LogLevel.Warn: logger.Warn(line, text, count); break;
            case LogLevel.Error: logger.Error(line, text, count); break;
            case LogLevel.Fatal: logger.Fatal(line, text, count); break;
        }
    }

    internal struct LastLogInfo
    {
        private int count;
        private int writtenAt;

        /// <summary>How often the text has come if it is due, otherwise 0.</summary>
        public int Next(int now, int interval)
        {
            if (count++ > 0 && now - writtenAt < interval)
                return 0;
            writtenAt = now;
            return count;
        }
    }
}
