namespace KXFrameWork.Common;

/// <summary>A named logger that nobody can send elsewhere.</summary>
public sealed class LazyLogger(string name) : IKXLogger
{
    public IKXLogger Value { get; } = KXLogManager.GetLogger(name);

    public object? Final => Value.Final;
    public void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }

    public bool IsTraceEnabled { get => Value.IsTraceEnabled; set => Value.IsTraceEnabled = value; }
    public bool IsDebugEnabled { get => Value.IsDebugEnabled; set => Value.IsDebugEnabled = value; }
    public bool IsInfoEnabled { get => Value.IsInfoEnabled; set => Value.IsInfoEnabled = value; }
    public bool IsWarnEnabled { get => Value.IsWarnEnabled; set => Value.IsWarnEnabled = value; }
    public bool IsErrorEnabled { get => Value.IsErrorEnabled; set => Value.IsErrorEnabled = value; }
    public bool IsFatalEnabled { get => Value.IsFatalEnabled; set => Value.IsFatalEnabled = value; }

    public void Debug(string message) => Value.Debug(message);
    public void Info(string message) => Value.Info(message);
    public void Error(string message) => Value.Error(message);
    public void Warn(string message) => Value.Warn(message);

    public void Trace(string message, params object?[] args) => Value.Trace(message, args);
    public void Debug(string message, params object?[] args) => Value.Debug(message, args);
    public void Info(string message, params object?[] args) => Value.Info(message, args);
    public void Warn(string message, params object?[] args) => Value.Warn(message, args);
    public void Warn(Exception? e, string message, params object?[] args) => Value.Warn(e, message, args);
    public void Error(Exception? e, string message, params object?[] args) => Value.Error(e, message, args);
    public void Error(string message, params object?[] args) => Value.Error(message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Value.Fatal(e, message, args);
    public void Fatal(string message, params object?[] args) => Value.Fatal(message, args);
}
