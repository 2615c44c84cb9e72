namespace KXFrameWork.Common;

/// <summary>
/// Writes to the console, for when there is no logging stack. The flags only answer callers who save themselves the
/// trouble of a costly message; what is passed is written.
/// </summary>
public sealed class FailBackLogger : KXSingleton<FailBackLogger>, IKXLogger
{
    public object Final => this;
    public void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }

    public bool IsTraceEnabled { get; set; } = KXRuntimeOptions.Has("Log_FailBackLoggerTrace", false);
    public bool IsDebugEnabled { get; set; } = KXRuntimeOptions.Has("Log_FailBackLoggerDebug", false);
    /// <summary>
    /// From here on the options are negated: when Has returns true for the "No" name, the flag
    /// starts as false. Trace and Debug above start as true only when Has returns true.
    /// </summary>
    public bool IsInfoEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerInfoNo", false);
    public bool IsWarnEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerWarnNo", false);
    public bool IsErrorEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerErrorNo", false);
    public bool IsFatalEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerFatalNo", false);

    /// <summary>
    /// Drops the line even when IsTraceEnabled is true.
    /// </summary>
    public void Trace(string message, params object?[] args) { }
    public void Debug(string message) => Mini.Info(IsDebugEnabled, message);
    public void Debug(string message, params object?[] args) => Mini.Info(IsDebugEnabled, message, args);
    public void Info(string message) => Mini.Info(message);
    public void Info(string message, params object?[] args) => Mini.Info(message, args);
    public void Warn(string message) => Mini.Warn(message);
    public void Warn(string message, params object?[] args) => Mini.Warn(message, args);
    public void Warn(Exception? e, string message, params object?[] args) => Mini.Warn(e, message, args);
    public void Error(string message) => Mini.Error(message);
    public void Error(string message, params object?[] args) => Mini.Error(message, args);
    public void Error(Exception? e, string message, params object?[] args) => Mini.Error(e, message, args);
    /// <summary>
    /// Fatal has no call of its own in Mini and goes out as an error.
    /// </summary>
    public void Fatal(string message, params object?[] args) => Mini.Error(message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Mini.Error(e, message, args);
}
