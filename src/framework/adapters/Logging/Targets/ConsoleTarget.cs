using NLog;
using NLog.Targets;

namespace KXFrameWork.Common;

/// <summary>Writes to the console that the framework's own lines go to, with its colours and marks.</summary>
[Target("EngineConsole")]
public class ConsoleTarget : TargetWithLayout
{
    [ThreadStatic] private static bool isHandingOver;

    /// <summary>
    /// Takes a line from the log to the console, or from the console to the log. There it would be handed back: so a thread that is at it
    /// already leaves out the next one.
    /// </summary>
    public static void HandOver(Action write)
    {
        if (isHandingOver)
            return;
        isHandingOver = true;
        try
        {
            write();
        }
        finally
        {
            isHandingOver = false;
        }
    }

    protected override void Write(LogEventInfo logEvent) => HandOver(() =>
    {
        var (console, line) = (MLibMin.MLibBasicSupport, RenderLogEvent(Layout, logEvent));
        if (logEvent.Level >= LogLevel.Error)
            console.Error(line, Mini.EmptyObjs);
        else if (logEvent.Level == LogLevel.Warn)
            console.Warn(line, Mini.EmptyObjs);
        else
            console.Info(line, Mini.EmptyObjs);
    });
}

/// <summary>The name that console programs know it by.</summary>
[Target("ColoredConsole")]
internal sealed class ColoredConsoleTarget : ConsoleTarget;
