using KXFrameWork.Interface.IOC;

namespace KXFrameWork.Net.Tests;

/// <summary>Hands on each line, whatever its level.</summary>
internal sealed class LineLogger(Action<string> write) : AbstractKXLogger
{
    public override object? Final => null;
    public override bool IsTraceEnabled { get; set; } = true;
    public override bool IsDebugEnabled { get; set; } = true;
    public override bool IsInfoEnabled { get; set; } = true;
    public override bool IsWarnEnabled { get; set; } = true;
    public override bool IsErrorEnabled { get; set; } = true;
    public override bool IsFatalEnabled { get; set; } = true;

    public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }
    protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) => write(message.f(args));
}
