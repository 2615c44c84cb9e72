/*
 * Adapts a NamedLog to the AbstractKXLogger interface. It keeps no switches of its own: each level
 * is read from the log and set on it, and lines go there with their arguments unformatted.
 */
namespace KXFrameWork.Common;

/// <summary>Passes lines to a logger of the package. Two for one name share that logger, with what is switched off.</summary>
internal sealed class KXLogger : AbstractKXLogger
{
    private readonly NamedLog log;

    public KXLogger(NamedLog log)
    {
        this.log = log;
        // Gives the base class the levels of the shared log to start with.
        Levels = log.Levels;
    }

    public override object Final => log;
    public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) => log.SetAPIFailBack(level, name, level1);

    /// <summary>
    /// Setting goes through Switch on the shared log, so a level turned off here is off for each
    /// logger around the same one. The other five levels work alike.
    /// </summary>
    public override bool IsTraceEnabled { get => log.Levels.Has(KXLogLevel.Trace); set => log.Switch(KXLogLevel.Trace, value); }
    public override bool IsDebugEnabled { get => log.Levels.Has(KXLogLevel.Debug); set => log.Switch(KXLogLevel.Debug, value); }
    public override bool IsInfoEnabled { get => log.Levels.Has(KXLogLevel.Info); set => log.Switch(KXLogLevel.Info, value); }
    public override bool IsWarnEnabled { get => log.Levels.Has(KXLogLevel.Warn); set => log.Switch(KXLogLevel.Warn, value); }
    public override bool IsErrorEnabled { get => log.Levels.Has(KXLogLevel.Error); set => log.Switch(KXLogLevel.Error, value); }
    public override bool IsFatalEnabled { get => log.Levels.Has(KXLogLevel.Fatal); set => log.Switch(KXLogLevel.Fatal, value); }

    protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) => log.Write(level, e, message, args);
}
