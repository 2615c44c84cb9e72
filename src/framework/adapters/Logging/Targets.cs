using NLog;
using NLog.Common;
using NLog.Targets;
using NLog.Targets.Wrappers;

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

/// <summary>Sends lines to the cloud log service, in the background.</summary>
[Target("AliCloud")]
public sealed class ALiCloudLogTargetV1 : TargetWithLayout
{
    private readonly ALiCloudLogTargetV1Raw inner = new();

    /// <inheritdoc cref="ALiCloudLogTargetV1Raw.LogStoreUD"/>
    public string? LogStoreUD
    {
        get => inner.LogStoreUD;
        set => inner.LogStoreUD = value;
    }

    protected override void InitializeTarget()
    {
        base.InitializeTarget();
        inner.InitializeTarget(Name ?? "");
    }

    protected override void Write(LogEventInfo logEvent) => inner.Write([Line(logEvent)]);

    protected override void Write(IList<AsyncLogEventInfo> logEvents)
    {
        inner.Write(logEvents.Select(one => Line(one.LogEvent)));
        foreach (var one in logEvents)
            one.Continuation(null);
    }

    protected override void FlushAsync(AsyncContinuation asyncContinuation) =>
        inner.Settle().ContinueWith(_ => asyncContinuation(null), TaskScheduler.Default);

    /// <summary>The last lines tell why a program ended.</summary>
    protected override void CloseTarget()
    {
        inner.Settle().Wait();
        base.CloseTarget();
    }

    private CloudLogLine Line(LogEventInfo one) =>
        new(one.TimeStamp, one.LoggerName ?? "", one.Level.Name, RenderLogEvent(Layout, one));
}

/// <summary>Hands lines to a thread that writes them to the target within, which is a <see cref="BackgroundRunTarget"/>.</summary>
[Target(TypeName, IsWrapper = true)]
internal sealed class BackgroundTarget : AsyncTargetWrapper
{
    public const string TypeName = "Background";

    /// <summary>By default the package throws lines away that come faster than they can be written.</summary>
    public BackgroundTarget() => OverflowAction = AsyncTargetWrapperOverflowAction.Grow;

    protected override void InitializeTarget()
    {
        base.InitializeTarget();
        AsyncTargetWrapperConfig.CountTimer(1);
    }

    protected override void CloseTarget()
    {
        base.CloseTarget();
        AsyncTargetWrapperConfig.CountTimer(-1);
    }
}

/// <summary>Sees what a background thread writes at a time.</summary>
[Target(TypeName, IsWrapper = true)]
internal sealed class BackgroundRunTarget : WrapperTargetBase
{
    public const string TypeName = "BackgroundRun";

    protected override void Write(AsyncLogEventInfo logEvent) => Write([logEvent]);

    protected override void Write(IList<AsyncLogEventInfo> logEvents)
    {
        AsyncTargetWrapperConfig.CountRunning(1);
        try
        {
            Mini.Info(AsyncTargetWrapperConfig.InternalLogUsingMini, "后台写日志[{0}] {1}条", Name, logEvents.Count);
            WrappedTarget!.WriteAsyncLogEvents(logEvents);
        }
        finally
        {
            AsyncTargetWrapperConfig.CountRunning(-1);
        }
    }
}
