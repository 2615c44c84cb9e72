namespace KXFrameWork.Net;

/// <summary>Counts items and their bytes, from any thread.</summary>
public sealed class DataSizeCounter
{
    private int count;
    private int size;

    public int Count => Volatile.Read(ref count);
    public int Size => Volatile.Read(ref size);

    /// <summary>Adds an item.</summary>
    public int LastSize
    {
        set
        {
            Interlocked.Add(ref size, value);
            Interlocked.Increment(ref count);
        }
    }
}
