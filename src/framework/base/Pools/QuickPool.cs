using System.Collections.Concurrent;

namespace MLib;

/// <summary>The pool of a type for the whole process.</summary>
public static class QuickPool<T> where T : class, ICanBePooled, new()
{
    public static readonly PoolByBag<T> I;

    // Not an initialiser: those may run early, before the user of the pool has set its size.
    static QuickPool()
    {
        I = new(QuickPoolConfig<T>.MaxSize);
        QuickPoolConfig<T>.Inited = true;
    }
}

public static class QuickPoolConfig<T>
{
    /// <summary>Counts until the pool is first used.</summary>
    public static int MaxSize { get; set; } = 128;

    public static bool Inited { get; internal set; }
}

public interface ICanBePooled
{
    /// <summary>Makes it as good as new. Called whenever the object is given back, also when the pool is full.</summary>
    void ResetBeforeReturnToPool();
}

/// <summary>Gives its object to the <see cref="QuickPool{T}"/> of its type at the end of a <c>using</c> block.</summary>
public struct PooledItemHolder<T>(T value) : IDisposable where T : class, ICanBePooled, new()
{
    public T Value { get; private set; } = value;

    public void Dispose()
    {
        QuickPool<T>.I.Return(Value);
        Value = null!;
    }
}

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

/// <summary>For those who may have no pool: new objects then, and the garbage collector for the old ones.</summary>
public static class PoolByCircleMsgQueueUtils
{
    public static T SafeAlloc<T>(this PoolByCircleMsgQueue<T>? pool) where T : class, ICanBePooled, new() =>
        pool?.Alloc() ?? New<T>.Make();

    public static void SafeReturn<T>(this PoolByCircleMsgQueue<T>? pool, T t) where T : class, ICanBePooled, new() =>
        pool?.Return(t);
}

/// <summary>An array for one object, to be used again, where something takes arrays only.</summary>
public sealed class OneObjArray : ICanBePooled, IDisposable
{
    public readonly object?[] Data = new object?[1];

    public static OneObjArray Spawn(object? o)
    {
        var array = QuickPool<OneObjArray>.I.Alloc();
        array.Data[0] = o;
        return array;
    }

    public void ResetBeforeReturnToPool() => Data[0] = null;
    public void Dispose() => QuickPool<OneObjArray>.I.Return(this);

    public static implicit operator object?[](OneObjArray array) => array.Data;
    public static implicit operator Span<object?>(OneObjArray array) => array.Data;
    public static implicit operator Memory<object?>(OneObjArray array) => array.Data;
    public static implicit operator ReadOnlySpan<object?>(OneObjArray array) => array.Data;
    public static implicit operator ReadOnlyMemory<object?>(OneObjArray array) => array.Data;
}
