/*
 * Follows work items from queueing to their end and samples how many pool threads are busy. An
 * item is expected to pass ItemQueued, ItemStarted and ItemEnded in that order: alive spans all
 * three, and booting gives way to executing at the start. ItemWaited and ItemTook keep the longest
 * wait and run, in ticks. ResetWorkItemCounters starts a new period for peaks and sums, while
 * counts by memo go through ThreadEnter and End.
 */
namespace KXFrameWork.Common;

public static partial class KXThreadCounter
{
    /// <summary>A work item that waits longer than this for a thread started slowly.</summary>
    public const int ScheduleDelayThrMS = 50;
    /// <summary>
    /// 50 ms are 500,000 ticks; ItemWaited counts a wait as slow only above that, not at it.
    /// </summary>
    public const int ScheduleDelayThrTicks = ScheduleDelayThrMS * (int)TimeSpan.TicksPerMillisecond;

    private static readonly Gauge alive = new();
    private static readonly Gauge booting = new();
    private static readonly Gauge executing = new();
    private static readonly Gauge workThreads = new();
    private static readonly Gauge ioThreads = new();
    private static int executed;
    private static int slowlyBooted;
    private static long bootCostMax;
    private static long execCostMax;
    private static string execCostMaxMemo = "";

    static KXThreadCounter()
    {
        // The maxima are read once and busy threads are later derived from them, so those counts
        // hold only while the pool's limits stay unchanged.
        ThreadPool.GetMaxThreads(out var work, out var io);
        (SysMaxWorkThreadCount, SysMaxIOThreadCount) = (work, io);
        ThreadPool.GetMinThreads(out work, out io);
        (SysMinWorkThreadCount, SysMinIOThreadCount) = (work, io);
        WorkItemCountResetTs = SharedG.TS;
    }

    public static int SysMaxWorkThreadCount { get; }
    public static int SysMaxIOThreadCount { get; }
    public static int SysMinWorkThreadCount { get; }
    public static int SysMinIOThreadCount { get; }

    /// <summary>Queued and not yet finished.</summary>
    public static int WorkItemAlive => alive.Now;

    /// <summary>Queued and not yet started.</summary>
    public static int WorkItemBooting => booting.Now;
    public static int WorkItemExecuting => executing.Now;

    /// <summary>As the pool was last asked.</summary>
    public static int IOThreadMay => ioThreads.Now;

    /// <summary>The pool threads that are busy now.</summary>
    public static int WorkingThreadMay => GetWorkingThreadCountMay();

    // Since the last reset:

    public static int MaxWorkItemAlive => alive.Peak;
    public static int MaxWorkItemBooting => booting.Peak;
    public static int MaxWorkItemExecuting => executing.Peak;
    public static int MaxWorkThreadCount => workThreads.Peak;
    public static int MaxIOThreadCount => ioThreads.Peak;
    public static int WorkItemExecuted => Volatile.Read(ref executed);
    public static int WorkItemSlowlyBooted => Volatile.Read(ref slowlyBooted);

    /// <summary>The longest wait for a thread, in ticks.</summary>
    public static long WorkItemBootCostMax => Volatile.Read(ref bootCostMax);

    /// <summary>The longest run, in ticks.</summary>
    public static long WorkItemExecCostMax => Volatile.Read(ref execCostMax);
    public static string WorkItemExecCostMaxMemo => execCostMaxMemo;
    public static long WorkItemCountResetTs { get; private set; }

    public record struct WorkItemStatusType(
        bool Valid, int WorkItemBooting, int WorkItemExecuting, int WorkItemPausing,
        int WorkThreadMay, int IOThreadMay, int WorkItemAlive);

    /// <summary>
    /// Arguments are evaluated left to right: WorkingThreadMay asks the pool and refreshes
    /// ioThreads before IOThreadMay reads it, so keep this order.
    /// </summary>
    public static WorkItemStatusType CurrentWorkItemStatus =>
        new(true, WorkItemBooting, WorkItemExecuting, 0, WorkingThreadMay, IOThreadMay, WorkItemAlive);

    /// <summary>
    /// The pool tells only what is free, so busy is maximum minus available: 100 less 93 gives 7.
    /// The I/O figure is stored on the way, for IOThreadMay.
    /// </summary>
    public static int GetWorkingThreadCountMay()
    {
        if (KXThreadCounterConfig.CounterDisabled)
            return 0;
        ThreadPool.GetAvailableThreads(out var work, out var io);
        ioThreads.Set(SysMaxIOThreadCount - io);
        return workThreads.Set(SysMaxWorkThreadCount - work);
    }

    /// <summary>Starts a new period for peaks, maxima and sums; what is under way stays counted.</summary>
    public static void ResetWorkItemCounters()
    {
        // Samples the pool first, so that its gauges are current when their peaks start over.
        GetWorkingThreadCountMay();
        foreach (var gauge in (ReadOnlySpan<Gauge>)[alive, booting, executing, workThreads, ioThreads])
            gauge.ResetPeak();
        Volatile.Write(ref executed, 0);
        Volatile.Write(ref slowlyBooted, 0);
        Volatile.Write(ref bootCostMax, 0);
        Volatile.Write(ref execCostMax, 0);
        execCostMaxMemo = "";
        WorkItemCountResetTs = SharedG.TS;
        // End adds to this set from whichever thread finishes a run, hence the lock.
        lock (threads)
            threads.Clear();
    }

    /// <inheritdoc cref="ThreadEnter"/>
    internal static bool ItemQueued(string memo)
    {
        alive.Up();
        booting.Up();
        // The memo counts as running from here, while the item still waits. The result belongs in
        // ItemEnded's named.
        return ThreadEnter(memo);
    }

    internal static void ItemStarted()
    {
        booting.Down();
        executing.Up();
        GetWorkingThreadCountMay();
    }

    /// <summary>
    /// With named true for a memo that was not counted in, MemoTable.Exit throws. The cost is in
    /// ticks: 25,000,000 become 2.5 s for End.
    /// </summary>
    internal static void ItemEnded(string memo, long cost, bool named)
    {
        executing.Down();
        alive.Down();
        Interlocked.Increment(ref executed);
        if (named)
            End(memo, (double)cost / TimeSpan.TicksPerSecond);
    }

    internal static void ItemWaited(long delay)
    {
        Mini.InterlockedMax(ref bootCostMax, delay);
        if (delay > ScheduleDelayThrTicks)
            Interlocked.Increment(ref slowlyBooted);
    }

    internal static void ItemTook(string memo, long cost)
    {
        // A result below cost means the maximum rose, so the memo is replaced; an equal cost keeps
        // the earlier memo.
        if (Mini.InterlockedMax(ref execCostMax, cost) < cost)
            execCostMaxMemo = memo;
    }
}
