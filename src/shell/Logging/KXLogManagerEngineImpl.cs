namespace KXFrameWork.Common;

/// <summary>Every logger writes to the engine's console, for programs without a logging stack.</summary>
public sealed class KXLogManagerEngineImpl : KXLogManager
{
    private static readonly KXLogger _Logger = new();

    private KXLogManagerEngineImpl() { }

    public static KXLogManagerEngineImpl Instance { get; } = new();

    // Trace and Debug lines are written while these are on; the others always are, and only tell callers whether to bother.

    public static bool TraceEnabled { get; set; }
    public static bool DebugEnabled { get; set; }
    public static bool InfoEnabled { get; set; }
    public static bool WarnEnabled { get; set; }
    public static bool ErrorEnabled { get; set; }
    public static bool FatalEnabled { get; set; }

    protected override IKXLogger GetLoggerInner(string name) => _Logger;

    private sealed class KXLogger : AbstractKXLogger
    {
        public override object Final => this;
        public override bool IsTraceEnabled { get => TraceEnabled && Passes(LineKind.Info); set => TraceEnabled = value; }
        public override bool IsDebugEnabled { get => DebugEnabled && Passes(LineKind.Info); set => DebugEnabled = value; }
        public override bool IsInfoEnabled { get => InfoEnabled && Passes(LineKind.Info); set => InfoEnabled = value; }
        public override bool IsWarnEnabled { get => WarnEnabled && Passes(LineKind.Warning); set => WarnEnabled = value; }
        public override bool IsErrorEnabled { get => ErrorEnabled && Passes(LineKind.Error); set => ErrorEnabled = value; }
        public override bool IsFatalEnabled { get => FatalEnabled && EngineConsole.Enabled; set => FatalEnabled = value; }

        public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }

        protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args)
        {
            if ((level == KXLogLevel.Trace && !TraceEnabled) || (level == KXLogLevel.Debug && !DebugEnabled))
                return;
            if (e is not null)
                EngineConsole.Exception(e);
            EngineConsole.Write(level switch
            {
                KXLogLevel.Warn => LineKind.Warning,
                KXLogLevel.Error or KXLogLevel.Fatal => LineKind.Error,
                _ => LineKind.Info,
            }, LogText.Format(message, args));
        }

        private static bool Passes(LineKind kind) => EngineConsole.Enabled && kind <= EngineConsole.Filter;
    }
}
