using System.Collections.Concurrent;
using KXFrameWork.EG.Concurrency.Core;

namespace KXFrameWork.EG.Concurrency.Fibers;

public sealed partial class KXPoolFiber
{
    private static readonly IKXLogger log = KXLogManager.GetLogger("PoolFiber");
    private static readonly Gauge flushing = new();
    private static readonly InterlockedFlag statusStarted = new();
    private static int totalEnqueued;
    private static int totalFlushed;
    private static int activeCount;
    private static int instanceCount;
    private static string? lastInfo;

    // Held here, or it would be collected.
    private static KXTimer? statusTimer;

    private int counted;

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
