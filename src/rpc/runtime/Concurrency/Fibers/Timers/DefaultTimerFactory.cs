/*
 * Creates KXTimer objects whose callback drops the timer state and runs the given action.
 */
namespace KXFrameWork.EG.Concurrency.Core;

public sealed class DefaultTimerFactory : ITimerFactory
{
    public IDisposable Create(string? context, Action action, long firstIntervalInMs, long intervalInMs) =>
        new KXTimer("PF_" + context, _ => action(), null, firstIntervalInMs, intervalInMs);
}
