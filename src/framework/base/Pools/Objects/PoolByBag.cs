using System.Collections.Concurrent;

namespace MLib;

/// <summary>For any thread. Returns at the same moment can leave it a little above its size.</summary>
public class PoolByBag<T>(int size) where T : class, ICanBePooled, new()
{
    private readonly ConcurrentQueue<T> idle = [];
    private long allocated;

    /// <summary>Objects made because none was idle.</summary>
    public long Allocated => Volatile.Read(ref allocated);

    public T Alloc()
    {
        if (idle.TryDequeue(out var found))
            return found;
        Interlocked.Increment(ref allocated);
        return New<T>.Make();
    }

    public PooledItemHolder<T> AllocEx() => new(Alloc());

    /// <summary>False when the pool is full and drops the object.</summary>
    public bool Return(T t)
    {
        t.ResetBeforeReturnToPool();
        if (idle.Count >= size)
            return false;
        idle.Enqueue(t);
        return true;
    }
}
