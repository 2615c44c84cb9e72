namespace KXFrameWork.Common;

/// <summary>A logger that handles its lines in one place.</summary>
public abstract class AbstractKXLogger : IKXLogger
{
    /// <summary>When it is known which lines get somewhere, the others end here: most Debug and Trace lines do.</summary>
    public LogLevels? Levels { get; protected set; }

    public abstract object? Final { get; }
    public abstract void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1);
    public abstract bool IsEnabled(KXLogLevel level);
    public abstract void Enable(KXLogLevel level, bool on);

    public bool IsTraceEnabled { get => IsEnabled(KXLogLevel.Trace); set => Enable(KXLogLevel.Trace, value); }
    public bool IsDebugEnabled { get => IsEnabled(KXLogLevel.Debug); set => Enable(KXLogLevel.Debug, value); }
    public bool IsInfoEnabled { get => IsEnabled(KXLogLevel.Info); set => Enable(KXLogLevel.Info, value); }
    public bool IsWarnEnabled { get => IsEnabled(KXLogLevel.Warn); set => Enable(KXLogLevel.Warn, value); }
    public bool IsErrorEnabled { get => IsEnabled(KXLogLevel.Error); set => Enable(KXLogLevel.Error, value); }
    public bool IsFatalEnabled { get => IsEnabled(KXLogLevel.Fatal); set => Enable(KXLogLevel.Fatal, value); }

    public void Debug(string message)
    {
        if (!Drops(KXLogLevel.Debug))
            Write(KXLogLevel.Debug, null, message, Mini.EmptyObjs);
    }

    public void Debug(string message, params ReadOnlySpan<object?> args)
    {
        if (!Drops(KXLogLevel.Debug))
            Write(KXLogLevel.Debug, null, message, args.ToArray());
    }

    public void Trace(string message, params ReadOnlySpan<object?> args)
    {
        if (!Drops(KXLogLevel.Trace))
            Write(KXLogLevel.Trace, null, message, args.ToArray());
    }

    public void Info(string message) => Write(KXLogLevel.Info, null, message, Mini.EmptyObjs);
    public void Warn(string message) => Write(KXLogLevel.Warn, null, message, Mini.EmptyObjs);
    public void Error(string message) => Write(KXLogLevel.Error, null, message, Mini.EmptyObjs);

    public void Trace(string message, params object?[] args) => Write(KXLogLevel.Trace, null, message, args);
    public void Debug(string message, params object?[] args) => Write(KXLogLevel.Debug, null, message, args);
    public void Info(string message, params object?[] args) => Write(KXLogLevel.Info, null, message, args);
    public void Warn(string message, params object?[] args) => Write(KXLogLevel.Warn, null, message, args);
    public void Error(string message, params object?[] args) => Write(KXLogLevel.Error, null, message, args);
    public void Fatal(string message, params object?[] args) => Write(KXLogLevel.Fatal, null, message, args);
    public void Warn(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Warn, e, message, args);
    public void Error(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Error, e, message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Fatal, e, message, args);

    protected abstract void Write(KXLogLevel level, Exception? e, string message, object?[] args);

    protected bool Drops(KXLogLevel level) => Levels is { } known && !known.Has(level);
}
