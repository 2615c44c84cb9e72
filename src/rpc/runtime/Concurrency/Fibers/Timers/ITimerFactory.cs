namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>Knows the time for schedulers, see <see cref="TimeActionConfig"/>.</summary>
public interface ITimerFactory
{
    /// <param name="intervalInMs">-1 for an action that runs once.</param>
    IDisposable Create(string? context, Action action, long firstIntervalInMs, long intervalInMs);
}
