/*
 * Forwards each read to the static counters of the fibers and of the default thread pool and
 * stores nothing itself, so two values read one after the other may belong to different moments.
 */
using KXFrameWork.EG.Concurrency.Core;

namespace KXFrameWork.EG.Concurrency.Fibers;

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
