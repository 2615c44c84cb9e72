using NLog.Common;
using NLog.Targets;
using NLog.Targets.Wrappers;

namespace KXFrameWork.Common;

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
