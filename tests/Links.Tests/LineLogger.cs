/*
 * Turns log calls into calls of one delegate: Write fills the arguments into the message and
 * passes on the text alone, so level and exception don't reach the receiver.
 */
using KXFrameWork.Interface.IOC;

namespace KXFrameWork.Net.Tests;

/// <summary>Hands on each line, whatever its level.</summary>
internal sealed class LineLogger(Action<string> write) : AbstractKXLogger
{
    public override object? Final => null;
    public override bool IsEnabled(KXLogLevel level) => true;
    public override void Enable(KXLogLevel level, bool on) { }

    public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }
    protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) => write(message.f(args));
}
