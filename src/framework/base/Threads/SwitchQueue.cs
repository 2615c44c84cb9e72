namespace MLib;

/// <summary>
/// Hands work from any number of threads to one consumer:
/// <code>
/// await queue.EnqueueEvent!.WaitAsync();
/// queue.Switch();
/// while (!queue.Empty())
///     Do(queue.Dequeue());
/// </code>
/// The order of one producer's items is kept as long as the consumer empties a batch before it switches again.
/// </summary>
public sealed class SwitchQueue<T> : ISwitchQueue<T>, IDisposable
{
    private const int DefaultCapacity = 16;

    /// <summary>Wakes a consumer that awaits. It isn't signaled by <see cref="Dispose"/>.</summary>
    public readonly AsyncAutoResetEvent? EnqueueEvent;

    /// <summary>Wakes a consumer that blocks its thread. There is at most one of the two events.</summary>
    public readonly AutoResetEvent? EnqueueEventOld;

    private readonly Lock gate = new();
    private Queue<T> consumeQueue;
    private Queue<T> produceQueue;
    private volatile bool disposed;

    // Since the beginning. Producers write the first within the lock, the consumer alone writes the second.
    private long added, taken;

    public SwitchQueue() : this(DefaultCapacity) { }

    public SwitchQueue(int capcity) : this(capcity, useEvent: true, forceUseOldEvent: false) { }

    public SwitchQueue(int capcity, bool useEvent, bool forceUseOldEvent)
    {
        consumeQueue = new(capcity);
        produceQueue = new(capcity);
        if (useEvent && forceUseOldEvent)
            EnqueueEventOld = new(false);
        else if (useEvent)
            EnqueueEvent = new(false);
    }

    public int Count
    {
        get
        {
            // In this order, or there could be less than none.
            var gone = Volatile.Read(ref taken);
            return (int)(Volatile.Read(ref added) - gone);
        }
    }

    public bool Closed => disposed;

    public bool Enqueue(T obj, bool forceAsync)
    {
        lock (gate)
        {
            if (disposed)
                return false;
            produceQueue.Enqueue(obj);
            Volatile.Write(ref added, added + 1);
        }
        Signal(forceAsync);
        return true;
    }

    /// <summary>Adds all, one after the other, and signals once. A closed queue takes none and returns false.</summary>
    public bool EnqueueList(List<T> objs, bool forceAsync)
    {
        lock (gate)
        {
            if (disposed)
                return false;
            foreach (var one in objs)
                produceQueue.Enqueue(one);
            Volatile.Write(ref added, added + objs.Count);
        }
        Signal(forceAsync);
        return true;
    }

    public void Switch()
    {
        lock (gate)
            (consumeQueue, produceQueue) = (produceQueue, consumeQueue);
    }

    public bool Empty() => consumeQueue.Count == 0;

    public T Dequeue()
    {
        var one = consumeQueue.Dequeue();
        Volatile.Write(ref taken, taken + 1);
        return one;
    }

    public void Dispose()
    {
        lock (gate)
        {
            EnqueueEventOld?.Dispose();
            disposed = true;
        }
    }

    // Outside the lock, so that the consumer doesn't wake up to wait for it.
    private void Signal(bool forceAsync)
    {
        EnqueueEvent?.Set(forceAsync);
        try
        {
            EnqueueEventOld?.Set();
        }
        catch (ObjectDisposedException)
        {
            // Closed since the item went in.
        }
    }
}

/// <summary>Any thread adds; one consumer takes what has come so far with <see cref="Switch"/> and reads it without locks.</summary>
public interface ISwitchQueue<T>
{
    /// <summary>What was added and not yet taken.</summary>
    int Count { get; }

    /// <summary>False when the queue refused the item.</summary>
    /// <param name="forceAsync">The consumer goes on in a thread of its own, never inside this call.</param>
    bool Enqueue(T obj, bool forceAsync);

    T? Dequeue();

    /// <summary>Nothing is left of what the consumer took.</summary>
    bool Empty();

    void Switch();

    /// <summary>Adding has ended; what is there can still be taken.</summary>
    bool Closed { get; }
}
