namespace KXFrameWork.Common;

/// <summary>Drives small jobs from one thread. Others may register and post.</summary>
public interface ITickedTaskScheduler : IDisposable
{
    string Name { get; }

    /// <returns>False when there are too many.</returns>
    bool Register(ITickedTask processor);

    /// <summary>Runs something once, between two rounds.</summary>
    /// <returns>False when too much is waiting.</returns>
    bool Post(object? state, Action<object?> action);

    /// <summary>The number of the thread that ticks.</summary>
    int ThreadId { get; }

    void TryTrigger(long ticksNow);

    /// <summary>Ends when the scheduler has filled in the report.</summary>
    Task FillSum(TickedTaskSchedulerStatus status);
}
