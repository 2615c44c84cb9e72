using NLog;
using NLog.Targets;

namespace KXFrameWork.Common;

/// <summary>Writes to the console that the framework's own lines go to, with its colours and marks.</summary>
[Target("EngineConsole")]
internal class ConsoleTarget : TargetWithLayout
{
    protected override void Write(LogEventInfo logEvent)
    {
        var (console, line) = (MLibMin.MLibBasicSupport, RenderLogEvent(Layout, logEvent));
        if (logEvent.Level >= LogLevel.Error)
            console.Error(line, Mini.EmptyObjs);
        else if (logEvent.Level == LogLevel.Warn)
            console.Warn(line, Mini.EmptyObjs);
        else
            console.Info(line, Mini.EmptyObjs);
    }
}

/// <summary>The name that console programs know it by.</summary>
[Target("ColoredConsole")]
internal sealed class ColoredConsoleTarget : ConsoleTarget;
