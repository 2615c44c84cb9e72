namespace KXFrameWork.EG.Concurrency.Core;

public sealed class DefaultTimerFactory : ITimerFactory
{
    public IDisposable Create(string? context, Action action, long firstIntervalInMs, long intervalInMs) =>
        new KXTimer("PF_" + context, _ => action(), null, firstIntervalInMs, intervalInMs);
}

/// <summary>Runs actions later. Disposing what these return cancels them.</summary>
public interface IScheduler
{
    IDisposable Schedule(Action action, long firstInMs);

    /// <summary>Runs that are late are made up for.</summary>
    IDisposable ScheduleOnInterval(Action action, long firstInMs, long regularInMs);
}

/// <summary>What a timer needs of its scheduler.</summary>
public interface ISchedulerRegistry
{
    void Enqueue(Action action);
    void Remove(IDisposable timer);
}

/// <summary>Knows the time for schedulers, see <see cref="TimeActionConfig"/>.</summary>
public interface ITimerFactory
{
    /// <param name="intervalInMs">-1 for an action that runs once.</param>
    IDisposable Create(string? context, Action action, long firstIntervalInMs, long intervalInMs);
}

/// <summary>An action that is due and can still be called off.</summary>
public sealed class PendingAction(Action action) : IDisposable
{
    private volatile bool cancelled;

    public void Execute()
    {
        if (!cancelled)
            action();
    }

    public void Dispose() => cancelled = true;
}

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

public static class TimeActionConfig
{
    public static readonly ITimerFactory Default = new DefaultTimerFactory();

    /// <summary>Takes the place of the platform's timers.</summary>
    public static ITimerFactory? TimerFactoryUserDefined { get; set; }

    public static ITimerFactory TimerFactory => TimerFactoryUserDefined ?? Default;
}

/// <summary>An action that a timer hands to its fiber, once or again and again. Disposing it cancels it.</summary>
public sealed class TimerAction(
    string? context, ISchedulerRegistry registry, Action action, long firstIntervalInMs, long intervalInMs) : IDisposable
{
    private static int timerCreated;
    private static int timerCount;

    private volatile Action? action = action;
    private volatile bool over;
    private IDisposable? timer;

    /// <summary>Since the last reset.</summary>
    public static int TimerCreated => Volatile.Read(ref timerCreated);

    /// <summary>How many timers may still fire.</summary>
    public static int TimerCount => Volatile.Read(ref timerCount);

    public void Schedule()
    {
        Interlocked.Increment(ref timerCreated);
        Interlocked.Increment(ref timerCount);
        Interlocked.Exchange(ref timer, TimeActionConfig.TimerFactory.Create(
            context, ExecuteOnTimerThread, firstIntervalInMs, intervalInMs));
        // It may have fired or been cancelled while there was nothing to dispose.
        if (over)
            DisposeTimer();
    }

    public void Dispose()
    {
        action = null;
        End();
    }

    internal static void ResetCounters() => Volatile.Write(ref timerCreated, 0);

    private void ExecuteOnTimerThread()
    {
        if (intervalInMs == Timeout.Infinite || action is null)
            End();
        if (action is not null)
            registry.Enqueue(ExecuteOnFiberThread);
    }

    private void ExecuteOnFiberThread() => action?.Invoke();

    private void End()
    {
        over = true;
        registry.Remove(this);
        DisposeTimer();
    }

    private void DisposeTimer()
    {
        if (Interlocked.Exchange(ref timer, null) is not { } armed)
            return;
        Interlocked.Decrement(ref timerCount);
        armed.Dispose();
    }
}

/// <summary>The counts of <see cref="TimerAction"/> as an object, for what shows objects.</summary>
public sealed class TimerActionInfoHolder
{
    public static readonly TimerActionInfoHolder Instance = new();

    private TimerActionInfoHolder() { }

    public int Count => TimerAction.TimerCount;
    public int Created => TimerAction.TimerCreated;
}
