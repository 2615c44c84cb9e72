namespace MLib;

public static class ListBySpanG
{
    public static ListBySpanG<T> Create<T>(Span<T> span) => new(span);
}

/// <summary>A list in memory of the caller's, usually of its stack frame. It doesn't grow.</summary>
public ref struct ListBySpanG<T>(Span<T> span)
{
    private readonly Span<T> span = span;

    public int Count { get; private set; }

    /// <summary>Reaches all of the memory, not only the items.</summary>
    public readonly ref T this[int index] => ref span[index];

    public void Add(T i)
    {
        span[Count] = i;
        Count++;
    }

    public void Clear() => Count = 0;

    public readonly Span<T>.Enumerator GetEnumerator() => span[..Count].GetEnumerator();
}
