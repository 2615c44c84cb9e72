namespace KXFrameWork.Interface.IOC;

/// <summary>
/// A named logger, for any thread. A message with arguments is a format with "{0}"-style placeholders; without them it is
/// written as it stands. What <see cref="KXLogManager"/> hands out never throws.
/// </summary>
public interface IKXLogger
{
    /// <summary>The innermost object that writes, for those who know its type.</summary>
    object? Final { get; }

    /// <summary>Sends lines of a level to a named target as well, at that target's level.</summary>
    void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1);

    bool IsTraceEnabled { get; set; }
    bool IsDebugEnabled { get; set; }
    bool IsInfoEnabled { get; set; }
    bool IsWarnEnabled { get; set; }
    bool IsErrorEnabled { get; set; }
    bool IsFatalEnabled { get; set; }

    /// <summary>Whether lines of this level are written.</summary>
    bool IsEnabled(KXLogLevel level) => level switch
    {
        KXLogLevel.Trace => IsTraceEnabled,
        KXLogLevel.Debug => IsDebugEnabled,
        KXLogLevel.Info => IsInfoEnabled,
        KXLogLevel.Warn => IsWarnEnabled,
        KXLogLevel.Error => IsErrorEnabled,
        _ => IsFatalEnabled,
    };

    /// <inheritdoc cref="IsEnabled"/>
    void Enable(KXLogLevel level, bool on) => _ = level switch
    {
        KXLogLevel.Trace => IsTraceEnabled = on,
        KXLogLevel.Debug => IsDebugEnabled = on,
        KXLogLevel.Info => IsInfoEnabled = on,
        KXLogLevel.Warn => IsWarnEnabled = on,
        KXLogLevel.Error => IsErrorEnabled = on,
        _ => IsFatalEnabled = on,
    };

    void Debug(string message);
    void Info(string message);
    void Error(string message);
    void Warn(string message);

    void Trace(string message, params object?[] args);
    void Debug(string message, params object?[] args);
    void Info(string message, params object?[] args);
    void Warn(string message, params object?[] args);
    void Warn(Exception? e, string message, params object?[] args);
    void Error(Exception? e, string message, params object?[] args);
    void Error(string message, params object?[] args);
    void Fatal(Exception? e, string message, params object?[] args);
    void Fatal(string message, params object?[] args);

    // Calls with arguments come here, so that the many lines that nobody sees need no array for them.

    void Trace(string message, params ReadOnlySpan<object?> args) => Trace(message, args.ToArray());
    void Debug(string message, params ReadOnlySpan<object?> args) => Debug(message, args.ToArray());
}

public interface IKXLoggerManager
{
    IKXLogger Get(string name);
}

/// <summary>Where the framework's checks and tools report to.</summary>
public interface IKXUtilsLog
{
    void Log(string msg);
    void LogEx(string format, params object?[] args);
    void LogSuccess(string format, params object?[] args);
    void LogWarning(string format, params object?[] args);
    void LogError(string format, params object?[] args);

    /// <summary>Throws with the text when the condition is false.</summary>
    void Assert(bool condition, string format, params object?[] args);

    void LogException(Exception ex);
}
