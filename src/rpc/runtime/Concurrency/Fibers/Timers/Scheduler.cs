namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>The timers of a fiber. Whatever they start runs on the fiber.</summary>
public sealed class Scheduler(string? context, IExecutionContext executionContext) : ISchedulerRegistry, IScheduler, IDisposable
{
    private readonly List<IDisposable> pending = [];
    private bool running = true;

    /// <summary>The timers that may still fire.</summary>
    public int PendingCount
    {
        get
        {
            lock (pending)
                return pending.Count;
        }
    }

    /// <summary>What is due already needs no timer.</summary>
    public IDisposable Schedule(Action action, long firstInMs)
    {
        if (firstInMs >= 1)
            return Add(action, firstInMs, Timeout.Infinite);
        var due = new PendingAction(action);
        executionContext.Enqueue(due.Execute);
        return due;
    }

    public IDisposable ScheduleOnInterval(Action action, long firstInMs, long regularInMs) =>
        Add(action, firstInMs, regularInMs);

    public void Enqueue(Action action) => executionContext.Enqueue(action);

    public void Remove(IDisposable timer) => executionContext.Enqueue(() =>
    {
        lock (pending)
            pending.Remove(timer);
    });

    /// <summary>Cancels all timers; later ones never fire.</summary>
    public void Dispose()
    {
        IDisposable[] ended;
        lock (pending)
        {
            running = false;
            ended = [.. pending];
            pending.Clear();
        }
        foreach (var timer in ended)
            timer.Dispose();
    }

    private TimerAction Add(Action action, long firstInMs, long regularInMs)
    {
        var timer = new TimerAction(context, this, action, firstInMs, regularInMs);
        // The time counts from when the fiber gets there.
        executionContext.Enqueue(() =>
        {
            lock (pending)
                if (running)
                {
                    pending.Add(timer);
                    timer.Schedule();
                }
        });
        return timer;
    }
}
