using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>
/// A ring of fixed size that one thread takes from. It never blocks, grows or drops: what doesn't fit is refused. One
/// slot always stays free.
/// </summary>
/// <param name="singleThreaded">Only the thread that takes adds, with <see cref="EnqueueFromDequeueThread"/>.</param>
public sealed class CircularMsgQueue<T>(int maxCount, bool singleThreaded, string name)
    : ISwitchQueue<T>, IKXSimpleQueue<T>, ICanBeDirty, IDisposable
{
    private struct Slot
    {
        public T? Item;
        public bool Published;
    }

    private readonly Slot[] slots = new Slot[maxCount];
    private readonly InterlockedFlag closed = new();

    // Both only grow: a producer that was held up for a whole turn of the ring can't mistake an old place for the new one.
    private long written;
    private long read;

    private int maxSeen;
    private long collisions;
    private long refusedFull;
    private long refusedClosed;

    public string Name => name;
    public bool SingleThreaded => singleThreaded;

    /// <summary>The only thread that may take; unless set, the first that does.</summary>
    public int? DequeueThreadId { get; set; }

    /// <summary>While set, nothing is taken.</summary>
    public bool SuspendDequeue { get; set; }

    public int Count
    {
        get
        {
            var taken = Volatile.Read(ref read);
            return (int)(Volatile.Read(ref written) - taken);
        }
    }

    public bool Dirty => Count > 0;
    public bool Closed => closed.Value;

    /// <summary>What came while the queue was open, refused or not.</summary>
    public long TotalInCount => Volatile.Read(ref written) + Volatile.Read(ref refusedFull);

    public long TotalOutCount => Volatile.Read(ref read);
    public long RejectedCount => Volatile.Read(ref refusedFull) + Volatile.Read(ref refusedClosed);

    /// <summary>How often a producer lost its place to another one and tried again.</summary>
    public long SqueezeCount => Volatile.Read(ref collisions);

    /// <summary>How often there was nothing to take.</summary>
    public long MissedCount { get; private set; }

    /// <summary>The most that were waiting at once, as far as producers saw.</summary>
    public int MaxCount => maxSeen;

    public string Status =>
        "当前{0}, 进入{1}, 没取到{2}, ".f(Count, TotalInCount, MissedCount) +
        "总出{0}, 最大{1}, Squeeze:{2}, Rejected:{3}".f(TotalOutCount, MaxCount, SqueezeCount, RejectedCount);

    /// <summary>From any thread.</summary>
    public bool Enqueue(T t)
    {
        Mini.ThrowIfTrue(SingleThreaded, "MW程序编写错误：当前CircularMsgQueue不是多线程模式");
        while (CanWrite(out var place))
        {
            if (Interlocked.CompareExchange(ref written, place + 1, place) == place)
            {
                Publish(place, t);
                return true;
            }
            Interlocked.Increment(ref collisions);
        }
        return false;
    }

    public bool EnqueueFromDequeueThread(T t)
    {
        Mini.ThrowIfFalse(SingleThreaded, "MW程序编写错误：当前CircularMsgQueue不是单线程模式");
        if (!Closed && DequeueThreadId is { } owner && owner != Environment.CurrentManagedThreadId)
            throw new Exception("EnqueueFromDequeueThread 没有从指定的线程去执行");
        if (!CanWrite(out var place))
            return false;
        written = place + 1;
        Publish(place, t);
        return true;
    }

    public bool DequeueFromOneThread([MaybeNullWhen(false)] out T t)
    {
        CheckDequeueThread();
        if (SuspendDequeue || !HasNext)
        {
            MissedCount++;
            t = default;
            return false;
        }
        ref var slot = ref slots[read % maxCount];
        t = slot.Item!;
        slot = default;
        Volatile.Write(ref read, read + 1);
        return true;
    }

    /// <summary>Refuses from now on what others add.</summary>
    public void Close() => closed.TrySetFlag();

    bool ISwitchQueue<T>.Enqueue(T obj, bool forceAsync) => Enqueue(obj);
    T? ISwitchQueue<T>.Dequeue() => DequeueFromOneThread(out var t) ? t : default;
    bool ISwitchQueue<T>.Empty() => !HasNext;
    void ISwitchQueue<T>.Switch() { }

    /// <summary>Does nothing: what is here can still be taken, and more may come until <see cref="Close"/>.</summary>
    public void Dispose() { }

    /// <summary>A producer may have taken its place and not filled it yet; later ones wait for it.</summary>
    private bool HasNext => Volatile.Read(ref slots[read % maxCount].Published);

    private bool CanWrite(out long place)
    {
        place = Volatile.Read(ref written);
        if (Closed)
        {
            Interlocked.Increment(ref refusedClosed);
            return false;
        }
        if (place - Volatile.Read(ref read) < maxCount - 1)
            return true;
        Interlocked.Increment(ref refusedFull);
        return false;
    }

    private void Publish(long place, T t)
    {
        ref var slot = ref slots[place % maxCount];
        slot.Item = t;
        Volatile.Write(ref slot.Published, true);
        var count = (int)(place + 1 - Volatile.Read(ref read));
        if (count > maxSeen)
            maxSeen = count;
    }

    private void CheckDequeueThread()
    {
        var current = Environment.CurrentManagedThreadId;
        if (DequeueThreadId is { } owner)
        {
            if (owner != current)
                throw new Exception($"DequeueFromOneThread没有从指定的线程去执行 [{name}]");
            return;
        }
        DefaultLogger.One.WarnIf("CircularMsgQueue[{0}]没有设置DequeueThreadId，自动设置为当前.", name);
        DequeueThreadId = current;
    }
}

/// <summary>Any thread adds, one thread takes.</summary>
public interface IKXSimpleQueue<T>
{
    /// <summary>False when the queue refused the item.</summary>
    bool Enqueue(T item);

    bool DequeueFromOneThread([MaybeNullWhen(false)] out T t);
}

/// <summary>The platform's concurrent queue as an <see cref="IKXSimpleQueue{T}"/>; it never refuses.</summary>
public sealed class KXConcurrentQueue<T> : ConcurrentQueue<T>, IKXSimpleQueue<T>
{
    public new bool Enqueue(T item)
    {
        base.Enqueue(item);
        return true;
    }

    public bool DequeueFromOneThread([MaybeNullWhen(false)] out T item) => TryDequeue(out item);
}

public interface ICanBeDirty
{
    /// <summary>Something waits to be dealt with.</summary>
    bool Dirty { get; }
}
