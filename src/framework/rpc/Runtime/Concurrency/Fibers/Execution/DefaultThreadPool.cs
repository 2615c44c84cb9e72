namespace KXFrameWork.EG.Concurrency.Core;

public sealed class DefaultThreadPool : IThreadPool
{
    private static int totalQueued;

    public static int TotalQueued => Volatile.Read(ref totalQueued);

    public void Queue(Action callback) => Queue("NA", callback);

    public void Queue(string? context, Action callback)
    {
        if (DefaultTheadPoolConfig.EnableCounter)
            Interlocked.Increment(ref totalQueued);
        if (!KXThreadPool.QueueAction("PF_" + context, callback))
            throw new QueueFullException("Unable to add item to pool: " + callback.Target);
    }

    internal static void ResetCounters() => Volatile.Write(ref totalQueued, 0);
}
