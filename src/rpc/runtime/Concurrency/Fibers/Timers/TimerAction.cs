namespace KXFrameWork.EG.Concurrency.Core;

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
