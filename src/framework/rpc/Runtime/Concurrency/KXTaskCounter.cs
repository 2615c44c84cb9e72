/*
 * Follows work items through their life: KXTaskManager calls Queued when it hands one over,
 * Started when a thread takes it, Paused and Resumed around foreign tasks, and Ended when its task
 * is over. Each step moves one count between the gauges, while alive spans the whole way. The
 * gauges change one by one without a lock, so a reader may briefly see sums that don't match.
 */
namespace KXFrameWork.Common;

/// <summary>
/// What the work items of <see cref="KXTaskManager"/> do, beside <see cref="KXThreadCounter"/>, which counts the pool's.
/// Peaks, sums and maxima are those since the last reset; times are in ticks.
/// </summary>
public static class KXTaskCounter
{
    private static readonly Gauge executing = new();
    private static readonly Gauge booting = new();
    private static readonly Gauge pausing = new();
    private static readonly Gauge alive = new();
    private static int slowlyBooted;
    private static int executed;
    /// <summary>
    /// Needs a long: at ten million ticks a second, an int would overflow after about 214 seconds
    /// of summed delay.
    /// </summary>
    private static long bootSumTicks;
    private static long bootCostTicksMax;

    public static int WorkItemExecuting => executing.Now;

    /// <summary>Handed over and not yet started.</summary>
    public static int WorkItemBooting => booting.Now;

    /// <summary>Waiting for a task that is not theirs.</summary>
    public static int WorkItemPausing => pausing.Now;

    public static int WorkItemAlive => alive.Now;

    /// <summary>
    /// Not the sum of the other peaks: five items that all wait and then all run give 5 booting, 5
    /// executing and still 5 alive.
    /// </summary>
    public static int MaxWorkItemAlive => alive.Peak;
    public static int MaxWorkItemBooting => booting.Peak;
    public static int MaxWorkItemExecuting => executing.Peak;
    public static int MaxWorkItemPausing => pausing.Peak;

    public static int WorkItemSlowlyBooted => Volatile.Read(ref slowlyBooted);
    public static int WorkItemExecuted => Volatile.Read(ref executed);
    public static long WorkItemBootSumTicks => Volatile.Read(ref bootSumTicks);
    public static long WorkItemBootCostTicksMax => Volatile.Read(ref bootCostTicksMax);

    public static string WorkItemInfoSimple =>
        $"{WorkItemExecuting,2}运|{WorkItemBooting,2}启|{WorkItemPausing,2}眠|" +
        $"{KXThreadCounter.WorkingThreadMay,2}系|{KXThreadCounter.IOThreadMay}底";

    public static KXThreadCounter.WorkItemStatusType CurrentWorkItemStatus => new(
        true, WorkItemBooting, WorkItemExecuting, WorkItemPausing,
        KXThreadCounter.WorkingThreadMay, KXThreadCounter.IOThreadMay, WorkItemAlive);

    public static string GetWorkItemInfoAndReset()
    {
        var maxDelayMS = WorkItemBootCostTicksMax.InterToMSI();
        // The cast comes before the division to keep the fraction: 25,000,000 ticks give 2.5
        // seconds.
        var sumSeconds = (double)WorkItemBootSumTicks / TimeSpan.TicksPerSecond;
        var info =
            $"任务[{WorkItemInfoSimple} " +
            $"峰({MaxWorkItemAlive,2}活|{MaxWorkItemExecuting,2}运|{MaxWorkItemBooting,2}启|{MaxWorkItemPausing,3}眠) " +
            $"延({KXThreadCounter.GetPoolShortDesc(maxDelayMS)}{maxDelayMS,3}毫最|{WorkItemSlowlyBooted,3}次|{sumSeconds:n3}秒总) " +
            $"{WorkItemExecuted,6}次总]";
        // Only after the text is built, which reads the values that this clears.
        ResetWorkItemCounters();
        return info;
    }

    public static void ResetWorkItemCounters()
    {
        Volatile.Write(ref executed, 0);
        Volatile.Write(ref slowlyBooted, 0);
        Volatile.Write(ref bootSumTicks, 0);
        Volatile.Write(ref bootCostTicksMax, 0);
        // Only the peaks, since items under way still have their Down to come.
        foreach (var gauge in (ReadOnlySpan<Gauge>)[alive, booting, executing, pausing])
            gauge.ResetPeak();
    }

    internal static void Queued()
    {
        alive.Up();
        booting.Up();
    }

    /// <param name="delay">How long it waited for a thread.</param>
    internal static void Started(long delay)
    {
        booting.Down();
        executing.Up();
        Interlocked.Add(ref bootSumTicks, delay);
        Mini.InterlockedMax(ref bootCostTicksMax, delay);
        // A delay of exactly the threshold doesn't count as slow.
        if (delay > KXThreadCounter.ScheduleDelayThrTicks)
            Interlocked.Increment(ref slowlyBooted);
    }

    internal static void Paused()
    {
        executing.Down();
        pausing.Up();
    }

    /// <summary>
    /// Runs however the awaited task ended, also by failure or cancellation.
    /// </summary>
    internal static void Resumed()
    {
        pausing.Down();
        executing.Up();
    }

    /// <summary>
    /// Comes once per item, also when its function threw before it returned a task, so executed
    /// includes failures.
    /// </summary>
    internal static void Ended()
    {
        executing.Down();
        alive.Down();
        Interlocked.Increment(ref executed);
    }
}
