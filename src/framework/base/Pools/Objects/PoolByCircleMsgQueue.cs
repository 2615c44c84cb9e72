namespace MLib;

/// <summary>Idle objects in a ring: one thread takes them, and any thread gives them back.</summary>
/// <param name="size">One more than it can hold.</param>
/// <param name="singleThreaded">Only the thread that takes them gives them back.</param>
public class PoolByCircleMsgQueue<T>(int size, bool singleThreaded = false) where T : class, ICanBePooled, new()
{
    public readonly CircularMsgQueue<T> Queue = new(size, singleThreaded, "Pool");

    /// <summary>Objects made because none was idle.</summary>
    public long Allocated { get; private set; }

    public string Status => Queue.Status;

    public T Alloc()
    {
        if (Queue.DequeueFromOneThread(out var found))
            return found;
        Allocated++;
        return New<T>.Make();
    }

    /// <summary>False when the pool is full and drops the object.</summary>
    public bool Return(T t)
    {
        t.ResetBeforeReturnToPool();
        return Queue.SingleThreaded ? Queue.EnqueueFromDequeueThread(t) : Queue.Enqueue(t);
    }
}
