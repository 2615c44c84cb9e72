namespace MLib;

/// <summary>Counts live objects of a kind, and how large they get.</summary>
public interface IKXCounter
{
    int MaxSize { get; }
    int MaxCount { get; }

    /// <summary>How many came alive since the last reset.</summary>
    int Touched { get; }

    int Count { get; }

    void Inc();
    void Dec();

    /// <summary>Starts the statistics anew from what is alive now.</summary>
    void ResetMaxAndTouched();

    void Reset();
    void NewSize(int size);
}

/// <summary>For one thread, or for numbers that needn't be exact.</summary>
public class DefaultKXCounter : IKXCounter
{
    protected int count, maxCount, maxSize, touched;

    public int MaxSize => maxSize;
    public int MaxCount => maxCount;
    public int Touched => touched;
    public int Count => count;

    public virtual void Inc()
    {
        touched++;
        if (++count > maxCount)
            maxCount = count;
    }

    public virtual void Dec() => count--;

    public virtual void ResetMaxAndTouched()
    {
        maxSize = 0;
        touched = maxCount = count;
    }

    /// <summary>The largest size stays.</summary>
    public void Reset() => touched = count = maxCount = 0;

    public void NewSize(int size)
    {
        if (size > maxSize)
            maxSize = size;
    }
}

/// <summary>Counts exactly from any thread; sizes and <see cref="DefaultKXCounter.Reset"/> stay plain.</summary>
public sealed class ThreadSafeKXCounter : DefaultKXCounter
{
    public override void Inc()
    {
        Interlocked.Increment(ref touched);
        Mini.InterlockedMax(ref maxCount, Interlocked.Increment(ref count));
    }

    public override void Dec() => Interlocked.Decrement(ref count);

    /// <summary>The largest size stays, unlike that of the plain counter.</summary>
    public override void ResetMaxAndTouched()
    {
        Interlocked.Exchange(ref maxCount, count);
        Interlocked.Exchange(ref touched, count);
    }
}

/// <summary>What an object pool did.</summary>
public struct KXPoolStatus
{
    public int Spawned;
    public int Returned;

    /// <summary>Made because the pool had none, or in advance.</summary>
    public int Newed;

    /// <summary>Given back and dropped, because the pool was full or closed.</summary>
    public int Trashed;

    public readonly string Info => $"建{Newed} 用{Spawned} 还{Returned} 丢{Trashed}";
    public readonly string InfoEx => !Complete ? $"✗[{Info}]" : Spawned < 1 ? "○" : $"✓[{Info}]";

    /// <summary>Everything that was handed out has come back.</summary>
    public readonly bool Complete => Spawned - Returned == Trashed;

    /// <summary>Adds the other's numbers; several threads may do so at once.</summary>
    public void Combine(KXPoolStatus s2)
    {
        Interlocked.Add(ref Spawned, s2.Spawned);
        Interlocked.Add(ref Returned, s2.Returned);
        Interlocked.Add(ref Newed, s2.Newed);
        Interlocked.Add(ref Trashed, s2.Trashed);
    }

    public void Reset() => this = default;
}
