using NLog;
using NLog.Targets;

namespace KXFrameWork.Common;

/// <summary>Writes to the console that the framework's own lines go to, with its colours and marks.</summary>
[Target("EngineConsole")]
public class ConsoleTarget : TargetWithLayout
{
    /// <summary>This thread hands a line from the console to the log, or from the log to the console. It needn't come back.</summary>
    [field: ThreadStatic]
    public static bool IsHandingOver { get; set; }

    protected override void Write(LogEventInfo logEvent)
    {
        if (IsHandingOver)
            return;
        var (console, line) = (MLibMin.MLibBasicSupport, RenderLogEvent(Layout, logEvent));
        IsHandingOver = true;
        if (logEvent.Level >= LogLevel.Error)
            console.Error(line, Mini.EmptyObjs);
        else if (logEvent.Level == LogLevel.Warn)
            console.Warn(line, Mini.EmptyObjs);
        else
            console.Info(line, Mini.EmptyObjs);
        IsHandingOver = false;
    }
}

/// <summary>The name that console programs know it by.</summary>
[Target("ColoredConsole")]
internal sealed class ColoredConsoleTarget : ConsoleTarget;
