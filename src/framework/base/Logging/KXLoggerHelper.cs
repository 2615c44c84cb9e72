using System.Runtime.InteropServices;

namespace MLib;

/// <summary>Ways to write a line: as a success, at one of two levels, in passing.</summary>
public static class KXLoggerHelper
{
    private const int ShortestInterval = 5;

    private static readonly TextMemory<bool> warnings = new();
    private static readonly TextMemory<bool> errors = new();
    private static readonly TextMemory<bool> debugLines = new();
    private static readonly TextMemory<LastLogInfo>[] repeated = [new(), new(), new()];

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

    /// <summary>What can be written by interval.</summary>
    public enum LogLevel
    {
        Warn,
        Error,
        Fatal,
    }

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

/// <summary>Writes a text and hands it back, inside an expression.</summary>
public static class StrLogExts
{
    public static string InfoToConsole(this string info)
    {
        Mini.Info(info);
        return info;
    }

    public static string WarnToConsole(this string info)
    {
        Mini.Warn(info);
        return info;
    }

    public static string ErrorToConsole(this string info)
    {
        Mini.Error(info);
        return info;
    }

    public static string SuccessToConsole(this string info)
    {
        Mini.Success(info);
        return info;
    }

    public static string InfoBy(this string str, IKXLogger logger, params object?[] args)
    {
        logger.Info(str, args);
        return str;
    }
}

public static class KXLoggerHolder
{
    /// <summary>The process's log manager, null until one is made.</summary>
    public static IKXLoggerManager? I { get; set; }
}

/// <summary>
/// Remembers something about each text that came by. Texts with ids and times in them never end, so it forgets
/// everything when there are too many.
/// </summary>
internal sealed class TextMemory<T> where T : struct
{
    private const int Most = 1 << 13;

    public delegate TResult Change<TResult>(ref T known);

    private readonly Dictionary<string, T> texts = new(StringComparer.Ordinal);

    /// <param name="change">Gets the default value for a new text. Runs under the lock.</param>
    public TResult Update<TResult>(string text, Change<TResult> change)
    {
        lock (texts)
        {
            if (texts.Count >= Most && !texts.ContainsKey(text))
                texts.Clear();
            return change(ref CollectionsMarshal.GetValueRefOrAddDefault(texts, text, out _));
        }
    }
}
