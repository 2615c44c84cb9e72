using NLog;
using NLog.Common;
using NLog.Targets;

namespace KXFrameWork.Common;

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
