namespace KXFrameWork.Common;

/// <summary>Knows what the process does beside its main thread: threads, timers, work items and how the thread pool copes.</summary>
public static partial class KXThreadCounter
{
    private static readonly MemoTable runs = new("ThreadExit");
    private static readonly MemoTable timers = new("TimerDict");
    private static readonly ActionCountCostDict costs = new();
    private static readonly HashSet<int> threads = [];
    private static int timerCount;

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
}
