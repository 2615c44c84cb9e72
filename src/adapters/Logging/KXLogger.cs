namespace KXFrameWork.Common;

/// <summary>Passes lines to a logger of the package. Two for one name share that logger, with what is switched off.</summary>
internal sealed class KXLogger(NamedLog log) : IKXLogger, IHasLogLevels
{
    public LogLevels Levels => log.Levels;
    public object Final => log;
    public void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) => log.SetAPIFailBack(level, name, level1);

    public bool IsTraceEnabled { get => Levels.Has(KXLogLevel.Trace); set => log.Switch(KXLogLevel.Trace, value); }
    public bool IsDebugEnabled { get => Levels.Has(KXLogLevel.Debug); set => log.Switch(KXLogLevel.Debug, value); }
    public bool IsInfoEnabled { get => Levels.Has(KXLogLevel.Info); set => log.Switch(KXLogLevel.Info, value); }
    public bool IsWarnEnabled { get => Levels.Has(KXLogLevel.Warn); set => log.Switch(KXLogLevel.Warn, value); }
    public bool IsErrorEnabled { get => Levels.Has(KXLogLevel.Error); set => log.Switch(KXLogLevel.Error, value); }
    public bool IsFatalEnabled { get => Levels.Has(KXLogLevel.Fatal); set => log.Switch(KXLogLevel.Fatal, value); }

    public void Debug(string message) => Write(KXLogLevel.Debug, null, message, []);
    public void Info(string message) => Write(KXLogLevel.Info, null, message, []);
    public void Warn(string message) => Write(KXLogLevel.Warn, null, message, []);
    public void Error(string message) => Write(KXLogLevel.Error, null, message, []);

    public void Trace(string message, params object?[] args) => Write(KXLogLevel.Trace, null, message, args);
    public void Debug(string message, params object?[] args) => Write(KXLogLevel.Debug, null, message, args);
    public void Info(string message, params object?[] args) => Write(KXLogLevel.Info, null, message, args);
    public void Warn(string message, params object?[] args) => Write(KXLogLevel.Warn, null, message, args);
    public void Error(string message, params object?[] args) => Write(KXLogLevel.Error, null, message, args);
    public void Fatal(string message, params object?[] args) => Write(KXLogLevel.Fatal, null, message, args);
    public void Warn(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Warn, e, message, args);
    public void Error(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Error, e, message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Fatal, e, message, args);

    private void Write(KXLogLevel level, Exception? e, string message, object?[] args) => log.Write(level, e, message, args);
}
