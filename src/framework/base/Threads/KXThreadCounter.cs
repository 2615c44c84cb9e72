using System.Runtime.InteropServices;

namespace KXFrameWork.Common;

/// <summary>Knows what the process does beside its main thread: threads, timers, work items and how the thread pool copes.</summary>
public static class KXThreadCounter
{
    /// <summary>A work item that waits longer than this for a thread started slowly.</summary>
    public const int ScheduleDelayThrMS = 50;
    public const int ScheduleDelayThrTicks = ScheduleDelayThrMS * (int)TimeSpan.TicksPerMillisecond;

    private static readonly MemoTable runs = new("ThreadExit");
    private static readonly MemoTable timers = new("TimerDict");
    private static readonly ActionCountCostDict costs = new();
    private static readonly HashSet<int> threads = [];
    private static int timerCount;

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

    /// <summary>Timers that are alive, waiting or not.</summary>
    public static int TimerCount => Volatile.Read(ref timerCount);

    private static int ThreadsUsed
    {
        get
        {
            lock (threads)
                return threads.Count;
        }
    }

    /// <summary>The runs by memo, one a line.</summary>
    public static string RunningThreads => DumpRunningThread("", "\r\n", "");

    /// <summary>A run begins that <see cref="ThreadExit"/> will end under the same name.</summary>
    /// <returns>It was counted, so its end has to be counted, too, whatever is switched off by then.</returns>
    public static bool ThreadEnter(string name) => runs.Enter(name);

    public static void ThreadExit(string name, double costS)
    {
        if (!KXThreadCounterConfig.LockerDisabled)
            End(name, costS);
    }

    /// <inheritdoc cref="ThreadEnter"/>
    public static bool TimerCreate(string name)
    {
        Interlocked.Increment(ref timerCount);
        return timers.Enter(name);
    }

    public static void TimerDispose(string memo) => TimerDispose(memo, named: !KXThreadCounterConfig.LockerDisabled);

    internal static void TimerDispose(string memo, bool named)
    {
        Interlocked.Decrement(ref timerCount);
        if (named)
            timers.Exit(memo);
    }

    /// <param name="pre">Stands before the list.</param>
    /// <param name="pin">Stands between two entries.</param>
    /// <param name="defaultValue">The whole text when nothing was ever counted.</param>
    public static string DumpRunningThread(string? pre, string? pin, string defaultValue) => runs.Dump(pre, pin, defaultValue);

    public static string DumpTimer(string? pre, string? pin, string defaultValue) => timers.Dump(pre, pin, defaultValue);

    /// <summary>A table of how often each memo ran, and for how long, since the last call.</summary>
    public static string GetWorkItemCostAndReset() => costs.GetInfo(reset: true, simple: true);

    internal static void End(string name, double costS)
    {
        runs.Exit(name);
        costs.AddItem(name, costS);
        lock (threads)
            threads.Add(Environment.CurrentManagedThreadId);
    }

    // From these waits on, in ms, the pool counts as lazy, slow and full.
    public static int ThreadPoolLazyThr { get; set; } = 100;
    public static int ThreadPoolSlowThr { get; set; } = 500;
    public static int ThreadPoolFullThr { get; set; } = 1000;

    /// <summary>One word for a pool that lets work wait this long.</summary>
    public static string GetPoolShortDesc(int maxDelayMS) =>
        maxDelayMS > ThreadPoolFullThr ? "满"
        : maxDelayMS > ThreadPoolSlowThr ? "慢"
        : maxDelayMS > ThreadPoolLazyThr ? "懒"
        : "快";

    /// <summary>Running and waiting work items, busy worker and I/O threads.</summary>
    public static string WorkItemInfoSimple =>
        $"{WorkItemExecuting,2}正|{WorkItemBooting,2}将|{WorkingThreadMay,2}系|{IOThreadMay}底";

    /// <summary>Sums up the period that ends here.</summary>
    /// <param name="includeExecCost">Adds the longest run.</param>
    public static string GetWorkItemInfoAndReset(bool includeExecCost)
    {
        var delayMS = (int)(WorkItemBootCostMax / TimeSpan.TicksPerMillisecond);
        var execMS = WorkItemExecCostMax / TimeSpan.TicksPerMillisecond;
        var longest = includeExecCost ? $" ({execMS,4}毫最长 {WorkItemExecCostMaxMemo}) " : "";
        var info =
            $"线程{GetPoolShortDesc(delayMS)}[{WorkItemInfoSimple} " +
            $"峰({MaxWorkItemAlive,2}忙|{MaxWorkItemExecuting,2}正|{MaxWorkItemBooting,2}将|{MaxWorkThreadCount,2}系|{MaxIOThreadCount}底) " +
            $"({delayMS,3}毫最延 {WorkItemSlowlyBooted,3}延) {WorkItemExecuted,6}次总 {ThreadsUsed,2}实例{longest}]";
        ResetWorkItemCounters();
        return info;
    }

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

    public static WorkItemStatusType CurrentWorkItemStatus =>
        new(true, WorkItemBooting, WorkItemExecuting, 0, WorkingThreadMay, IOThreadMay, WorkItemAlive);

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
        GetWorkingThreadCountMay();
        foreach (var gauge in (ReadOnlySpan<Gauge>)[alive, booting, executing, workThreads, ioThreads])
            gauge.ResetPeak();
        Volatile.Write(ref executed, 0);
        Volatile.Write(ref slowlyBooted, 0);
        Volatile.Write(ref bootCostMax, 0);
        Volatile.Write(ref execCostMax, 0);
        execCostMaxMemo = "";
        WorkItemCountResetTs = SharedG.TS;
        lock (threads)
            threads.Clear();
    }

    /// <inheritdoc cref="ThreadEnter"/>
    internal static bool ItemQueued(string memo)
    {
        alive.Up();
        booting.Up();
        return ThreadEnter(memo);
    }

    internal static void ItemStarted()
    {
        booting.Down();
        executing.Up();
        GetWorkingThreadCountMay();
    }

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
        if (Mini.InterlockedMax(ref execCostMax, cost) < cost)
            execCostMaxMemo = memo;
    }
}

/// <summary>Leaves out parts of what <see cref="KXThreadCounter"/> keeps. To be set before there is anything to count.</summary>
public static class KXThreadCounterConfig
{
    /// <summary>No counts by name.</summary>
    public static bool LockerDisabled { get; set; }

    /// <summary>No counts of work items and pool threads.</summary>
    public static bool CounterDisabled { get; set; }

    /// <summary>No times of work items.</summary>
    public static bool CostDisabled { get; set; }
}

/// <summary>Counts what is alive under each memo. A memo stays listed when its count is back at 0.</summary>
/// <param name="name">Names the table in complaints about what was never counted in.</param>
internal sealed class MemoTable(string name)
{
    private readonly Dictionary<string, int> counts = [];

    /// <returns>False when there are no counts by name now.</returns>
    public bool Enter(string memo)
    {
        if (KXThreadCounterConfig.LockerDisabled)
            return false;
        lock (counts)
            CollectionsMarshal.GetValueRefOrAddDefault(counts, memo, out _)++;
        return true;
    }

    public void Exit(string memo)
    {
        lock (counts)
        {
            Mini.ThrowIfFalse(counts.TryGetValue(memo, out var count), "MW编程错误，{0}中找不到[{1}]", name, memo);
            Mini.ThrowIfFalse(count > 0, "MW编程错误，{0}[{1}]<0", name, memo);
            counts[memo] = count - 1;
        }
    }

    /// <summary>The highest count first, as "[memo]:count".</summary>
    public string Dump(string? pre, string? pin, string defaultValue)
    {
        if (KXThreadCounterConfig.LockerDisabled)
            return "Disabled";
        lock (counts)
            return counts.Count == 0
                ? defaultValue
                : pre + string.Join(pin, counts.OrderByDescending(one => one.Value).Select(one => $"[{one.Key}]:{one.Value}"));
    }
}

/// <summary>A number that goes up and down, with its peak.</summary>
public sealed class Gauge
{
    private int now;
    private int peak;

    public int Now => Volatile.Read(ref now);
    public int Peak => Volatile.Read(ref peak);

    public void Up() => Mini.InterlockedMax(ref peak, Interlocked.Increment(ref now));
    public void Down() => Interlocked.Decrement(ref now);

    public int Set(int value)
    {
        Volatile.Write(ref now, value);
        Mini.InterlockedMax(ref peak, value);
        return value;
    }

    /// <summary>The next peak starts from where it stands.</summary>
    public void ResetPeak() => Volatile.Write(ref peak, Now);
}
