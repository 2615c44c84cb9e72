/// <summary>Keeps its lines, whatever their level.</summary>
internal sealed class LineLogger : AbstractKXLogger
{
    public List<string> Lines { get; } = [];

    public override object? Final => null;
    public override bool IsEnabled(KXLogLevel level) => true;
    public override void Enable(KXLogLevel level, bool on) { }

    public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }
    protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) => Lines.Add(message.f(args));
}
