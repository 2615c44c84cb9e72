namespace KXFrameWork.Common;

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
