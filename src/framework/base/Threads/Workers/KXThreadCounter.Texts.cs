namespace KXFrameWork.Common;

public static partial class KXThreadCounter
{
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
}
