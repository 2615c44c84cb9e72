/*
 * Tracks a live count, its peak, a running total and a largest size in plain fields, which
 * subclasses can update differently.
 */
namespace MLib;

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
        // After five Inc and two Dec, touched and maxCount are 5 and count is 3; all become 3.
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
