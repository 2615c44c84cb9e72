namespace KXFrameWork.Common;

/// <summary>Tells how much memory the work in a <c>using</c> block added.</summary>
public sealed class MemoryUsageTracer : IDisposable
{
    private readonly string memo;
    private readonly int collections;
    private readonly long start;

    private MemoryUsageTracer(string memo, int clearLoop)
    {
        (this.memo, collections) = (memo, Math.Clamp(clearLoop, -1, 3));
        start = Measure("之前");
    }

    /// <param name="memo">Names it in the log.</param>
    /// <param name="clearLoop">Collections before each measurement, up to 3.</param>
    public static IDisposable Get(string memo, int clearLoop) => new MemoryUsageTracer(memo, clearLoop);

    public void Dispose()
    {
        var added = Measure("之后") - start;
        DefaultLogger.Mem.Info("[{0}]共增加内存[{1:N0}/{2}]₪", memo, added, added.ToMBKBB());
    }

    private long Measure(string when)
    {
        var used = GC.GetTotalMemory(false);
        for (var i = 0; i < collections; i++)
            used = The<IMemoryGC>.One.ClearMemGCOnly(memo + when);
        return used;
    }
}
