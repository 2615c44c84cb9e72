/*
 * Runs a blocking collection on request, logs its effect and returns the managed bytes still in
 * use afterwards.
 */
namespace KXFrameWork.Common;

/// <summary>Collects whenever it is asked, for programs without a policy.</summary>
public sealed class MemoryGCDefaultImpl : SingletonI<MemoryGCDefaultImpl, IMemoryGC>, IMemoryGC
{
    public long ClearMemGCOnly(string reason)
    {
        var (start, before) = (SharedG.TS, GC.GetTotalMemory(false));
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var after = GC.GetTotalMemory(false);
        // Negative when allocations in the meantime outweigh what was collected: 10 MB before and
        // 12 MB after give -2 MB.
        var freed = before - after;
        DefaultLogger.Mem.Info("{0} 同步释放了 {5:N0}/{1:0.0}M ({2:0.0} - {3:0.0}) 用了[{4:0.000}秒] ",
            reason, AbstractMemUtils.MB(freed), AbstractMemUtils.MB(before), AbstractMemUtils.MB(after), SharedG.SinceS(start), freed);
        return after;
    }
}
