namespace KXFrameWork.Net;

/// <summary>Keeps the first records of a link's life, and no more than it has room for. One thread writes.</summary>
public sealed class RecordLog<T>(int capacity) where T : struct, ILinkRecord<T>
{
    public T[] Slots { get; } = capacity > 0 ? new T[capacity] : [];
    public int Count { get; private set; }
    public int MemSize => Slots.Length * T.DumpSize;
    public ReadOnlySpan<T> Records => Slots.AsSpan(0, Count);

    /// <returns>False when it is full.</returns>
    public bool Add(in T record)
    {
        if (Count == Slots.Length)
            return false;
        Slots[Count++] = record;
        return true;
    }
}
