namespace KXFrameWork.Demo;

/// <summary>What it costs to cut a text 100,000 times: without allocations, and as everybody does it.</summary>
public static class CharSpanTestRuntime
{
    private const int Times = 100_000;

    private static int testCharSpanSeq, testNoCharSpanSeq;

    /// <returns>Bytes allocated.</returns>
    public static long TestCharSpan() => Measure("字符串拆分优化后 #" + testCharSpanSeq++, static () =>
    {
        RecordSplits.OnStack();
        RecordSplits.InPlace();
        RecordSplits.Pooled();
    });

    /// <inheritdoc cref="TestCharSpan"/>
    public static long TestNoCharSpan() => Measure("字符串拆分优化前 #" + testNoCharSpanSeq++, RecordSplits.Standard);

    private static long Measure(string memo, Action split)
    {
        // Pools and the compiler take theirs before.
        split();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Times; i++)
            split();
        var added = GC.GetAllocatedBytesForCurrentThread() - before;
        DefaultLogger.Mem.Success("[{0}]共增加内存[{1:N0}/{2}]", memo, added, added.ToMBKBB());
        return added;
    }
}
