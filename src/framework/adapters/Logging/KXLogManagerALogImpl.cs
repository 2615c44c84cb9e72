using NLog;
using NLog.Common;

namespace KXFrameWork.Common;

/// <summary>Loggers that write through the logging package.</summary>
public sealed class KXLogManagerALogImpl : KXLogManager
{
    public static readonly KXLogManagerALogImpl Instance = new();

    private readonly object starting = new();
    private volatile LogFactory? package;
    private bool isStarting;

    private KXLogManagerALogImpl()
    {
        InternalLogger.LogLevel = LogLevel.Warn;
        InternalLogger.InternalEventOccurred += static (_, e) => Mini.Warn(e.Exception, "{0}", e.Message);
    }

    /// <summary>Lets another thread do what takes longest when the first line is written. It writes none.</summary>
    public static void WarmUp() => Task.Run(LogPackage.WarmUp);

    protected override IKXLogger GetLoggerInner(string name)
    {
        if (KXLogManagerALogImplConfig.UseFailBackLogManager || Package() is not { } started)
            return FailBackLogger.Instance;
        return new KXLogger(started.GetLogger<NamedLog>(name));
    }

    protected override void FlushInner()
    {
        try { package?.Flush(); }
        catch (Exception e) { Mini.Error(e, "日志没有全部写完"); }
    }

    internal void Close() => package?.Shutdown();

    /// <summary>Null for lines that are written while the package starts.</summary>
    private LogFactory? Package()
    {
        if (package is { } started)
            return started;
        if (!Monitor.TryEnter(starting, patience))
            return null;
        try
        {
            if (package is not null || isStarting)
                return package;
            isStarting = true;
            try
            {
                var watch = ExeTimerS.Get();
                package = LogPackage.Start();
                Mini.Info(XmlLogConfigFileHelper.EnableInnerLog, "XL启动耗时 {0}, @{1}", watch, PlatformAware.ThreadName);
                return package;
            }
            finally
            {
                isStarting = false;
            }
        }
        finally
        {
            Monitor.Exit(starting);
        }
    }
}

/// <summary>Passes lines to a logger of the package. Two for one name share that logger, with what is switched off.</summary>
internal sealed class KXLogger : AbstractKXLogger
{
    private readonly NamedLog log;

    public KXLogger(NamedLog log)
    {
        this.log = log;
        Levels = log.Levels;
    }

    public override object Final => log;
    public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) => log.SetAPIFailBack(level, name, level1);

    public override bool IsEnabled(KXLogLevel level) => log.Levels.Has(level);
    public override void Enable(KXLogLevel level, bool on) => log.Switch(level, on);

    protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) => log.Write(level, e, message, args);
}
