using System.Collections.Concurrent;
using KXFrameWork.EG.Concurrency.Core;
using KXFrameWork.EG.Diagnostics.Counter;
using KXFrameWork.EG.Threading;

namespace KXFrameWork.EG.Concurrency.Fibers;

public interface IFiber : ISubscriptionRegistry, IExecutionContext, IScheduler, IDisposable
{
    void Start();
}

/// <summary>
/// Runs actions one after the other, in the order in which they came, without a thread of its own: each batch is an item of
/// the thread pool. Any thread adds. What comes before the start waits for it; after the end actions still run, but no
/// timers.
/// </summary>
public sealed class KXPoolFiber : IFiber
{
    private static readonly IKXLogger log = KXLogManager.GetLogger("PoolFiber");

    // Of all fibers.
    private static readonly Gauge flushing = new();
    private static readonly InterlockedFlag statusStarted = new();
    private static int totalEnqueued;
    private static int totalFlushed;
    private static int activeCount;
    private static int instanceCount;
    private static string? lastInfo;

    // Held here, or it would be collected.
    private static KXTimer? statusTimer;

    private enum State { Created, Running, Stopped }

    private readonly Subscriptions subscriptions = new();
    private readonly Lock sync = new();
    private readonly IThreadPool threadPool;
    private readonly IExecutor executor;
    private readonly string? context;
    private readonly Action flush;

    // New actions gather in one list while those of the other run.
    private List<IKXCallable> queue = [];
    private List<IKXCallable> toPass = [];
    private bool flushPending;
    private volatile State state;

    private int counted;

    public KXPoolFiber(IThreadPool pool, IExecutor executor, string? context)
    {
        (threadPool, this.executor, this.context) = (pool, executor, context);
        flush = Flush;
        Scheduler = new Scheduler(context, this);
        Interlocked.Increment(ref instanceCount);
    }

    public KXPoolFiber(IExecutor executor, string? context) : this(new DefaultThreadPool(), executor, context) { }

    /// <param name="context">Its name among the fibers.</param>
    public KXPoolFiber(string? context) : this(new FailSafeBatchExecutor(), context) { }

    public KXPoolFiber() : this(context: null) { }

    ~KXPoolFiber()
    {
        Interlocked.Decrement(ref instanceCount);
        CountInactive();
    }

    public Scheduler Scheduler { get; }

    public ICounter CounterItemsInQueue { get; set; } = EmptyCounter.Instance;
    public ICounter CounterItemsInExecution { get; set; } = EmptyCounter.Instance;
    public ICounter CounterEnqueue { get; set; } = EmptyCounter.Instance;
    public ICounter CounterDequeue { get; set; } = EmptyCounter.Instance;

    public static KXPoolFiber StartNew(string? context)
    {
        var fiber = new KXPoolFiber(context);
        fiber.Start();
        return fiber;
    }

    public void Start()
    {
        lock (sync)
        {
            if (state == State.Running)
                throw new ThreadStateException("Already Started");
            state = State.Running;
        }
        CountActive();
        // Wakes it up for what has been waiting.
        Enqueue(static () => { });
    }

    public void Stop()
    {
        Scheduler.Dispose();
        state = State.Stopped;
        CountInactive();
        subscriptions.Dispose();
    }

    public void Dispose() => Stop();

    public int NumSubscriptions => subscriptions.Count;
    public void RegisterSubscription(IDisposable toAdd) => subscriptions.Add(toAdd);
    public bool DeregisterSubscription(IDisposable toRemove) => subscriptions.Remove(toRemove);

    /// <inheritdoc/>
    public IDisposable Schedule(Action action, long firstInMs) => Scheduler.Schedule(action, firstInMs);

    /// <inheritdoc/>
    public IDisposable ScheduleOnInterval(Action action, long firstInMs, long regularInMs) =>
        Scheduler.ScheduleOnInterval(action, firstInMs, regularInMs);

    public bool Enqueue(Action action) => Enqueue(KXCallable.Create(action));
    public bool Enqueue(object? state, Action<object?> action) => Enqueue(KXCallable.Create(state, action));
    public bool Enqueue<T>(T state, Action<T> action) => Enqueue(KXCallable.Create(state, action));

    public bool Enqueue<T1, T2>(T1 state1, T2 state2, Action<T1, T2> action) =>
        Enqueue(KXCallable.Create(state1, state2, action));

    public bool Enqueue<T1, T2, T3>(T1 state1, T2 state2, T3 state3, Action<T1, T2, T3> action) =>
        Enqueue(KXCallable.Create(state1, state2, state3, action));

    public bool Enqueue<T1, T2, T3, T4>(T1 state1, T2 state2, T3 state3, T4 state4, Action<T1, T2, T3, T4> action) =>
        Enqueue(KXCallable.Create(state1, state2, state3, state4, action));

    /// <returns>Whether this woke it up; otherwise it is busy, or not started.</returns>
    public bool Enqueue(IKXCallable aap)
    {
        bool wakes;
        lock (sync)
        {
            queue.Add(aap);
            wakes = state != State.Created && !flushPending;
            if (wakes)
                QueueFlush();
        }
        Interlocked.Increment(ref totalEnqueued);
        CounterEnqueue.Increment();
        CounterItemsInQueue.Increment();
        return wakes;
    }

    private void QueueFlush()
    {
        threadPool.Queue(context, flush);
        flushPending = true;
    }

    private void Flush()
    {
        Interlocked.Increment(ref totalFlushed);
        if (!TryTakeBatch(out var count))
            return;
        flushing.Up();
        CounterItemsInQueue.IncrementBy(-count);
        CounterItemsInExecution.IncrementBy(count);
        try
        {
            executor.Execute(toPass);
        }
        finally
        {
            CounterDequeue.IncrementBy(count);
            CounterItemsInExecution.IncrementBy(-count);
            flushing.Down();
            lock (sync)
            {
                flushPending = false;
                if (queue.Count > 0)
                    QueueFlush();
            }
        }
    }

    private bool TryTakeBatch(out int count)
    {
        lock (sync)
        {
            count = queue.Count;
            if (count == 0)
            {
                flushPending = false;
                return false;
            }
            (queue, toPass) = (toPass, queue);
            queue.Clear();
            return true;
        }
    }

    // Of all fibers, since the last reset:

    public static int TotalEnqueued => Volatile.Read(ref totalEnqueued);
    public static int TotalFlushed => Volatile.Read(ref totalFlushed);
    public static int MaxConcurrentFlushing => flushing.Peak;

    // Now:

    public static int CurrentFlushing => flushing.Now;

    /// <summary>Started and not stopped.</summary>
    public static int ActiveCount => Volatile.Read(ref activeCount);

    /// <summary>Not yet collected.</summary>
    public static int InstanceCount => Volatile.Read(ref instanceCount);

    /// <summary>The active fibers by name. A name stays when its count is back at 0.</summary>
    public static ConcurrentDictionary<string, int> InstanceDict { get; } = new();

    public static void ResetCounters()
    {
        flushing.ResetPeak();
        Volatile.Write(ref totalEnqueued, 0);
        Volatile.Write(ref totalFlushed, 0);
        DefaultThreadPool.ResetCounters();
        ExecutorCounters.Reset();
        TimerAction.ResetCounters();
    }

    private void CountActive()
    {
        if (Interlocked.Exchange(ref counted, 1) == 1)
            return;
        Interlocked.Increment(ref activeCount);
        if (context is not null)
            InstanceDict.AddOrUpdate(context, 1, static (_, count) => count + 1);
        if (PoolFiberConfig.EnableStatusLogger && statusStarted.TrySetFlag())
        {
            var period = PoolFiberConfig.StatusLoggerInterval * 1000L;
            statusTimer = new KXTimer("PF日志", static _ => LogStatus(), null, period, period);
        }
    }

    private void CountInactive()
    {
        if (Interlocked.Exchange(ref counted, 0) == 0)
            return;
        Interlocked.Decrement(ref activeCount);
        if (context is not null)
            InstanceDict.AddOrUpdate(context, 0, static (_, count) => count - 1);
    }

    private static void LogStatus()
    {
        var info =
            $"活动{CurrentFlushing}/峰{MaxConcurrentFlushing}. 实例{ActiveCount}个, Flushed[{TotalFlushed:n0}], " +
            $"Enqueued[{TotalEnqueued:n0}]. QueuedInPool[{DefaultThreadPool.TotalQueued:n0}]. " +
            $"Executor[{ExecutorCounters.Pending}>{ExecutorCounters.Running}>{ExecutorCounters.Executed:n0}]. " +
            $"Timer[{TimerAction.TimerCount}/{TimerAction.TimerCreated:n0}] ";
        if (info != lastInfo)
            log.Debug(info);
        lastInfo = info;
        if (PoolFiberConfig.EnableInstanceDict)
            log.Debug(string.Concat(InstanceDict.Select(one => $"{one.Value} {one.Key}\r\n")));
        ResetCounters();
    }
}

public static class PoolFiberConfig
{
    private const int MinInterval = 10;
    private static int statusLoggerInterval = MinInterval;

    /// <summary>Whether the log tells what fibers do. To be set before the first one starts.</summary>
    public static bool EnableStatusLogger { get; set; }

    /// <summary>Whether the log names them, too.</summary>
    public static bool EnableInstanceDict { get; set; } = true;

    /// <summary>In seconds. Shorter ones than the first are ignored.</summary>
    public static int StatusLoggerInterval
    {
        get => statusLoggerInterval;
        set => statusLoggerInterval = value > MinInterval ? value : statusLoggerInterval;
    }
}

/// <summary>The counts of <see cref="KXPoolFiber"/> as an object, for what shows objects.</summary>
public sealed class PoolFiberInfoHolder
{
    public static readonly PoolFiberInfoHolder Instance = new();

    private PoolFiberInfoHolder() { }

    public int ActiveCount => KXPoolFiber.ActiveCount;
    public int InstanceCount => KXPoolFiber.InstanceCount;
    public int CurrentFlushing => KXPoolFiber.CurrentFlushing;
    public int TotalFlushed => KXPoolFiber.TotalFlushed;
    public int TotalEnqueued => KXPoolFiber.TotalEnqueued;
    public int MaxConcurrentFlushing => KXPoolFiber.MaxConcurrentFlushing;
    public int TotalQueuedInPool => DefaultThreadPool.TotalQueued;
}
