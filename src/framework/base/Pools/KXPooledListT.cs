namespace MLib;

/// <summary>A <see cref="KXPooledList"/> whose items are read as T.</summary>
public struct KXPooledListT<T> : IDisposable
{
    internal KXPooledList TheList;

    public readonly int Length => TheList.Length;
    public readonly int Count => TheList.Length;

    public readonly T this[int i]
    {
        get => TheList.At<T>(i);
        set => TheList[i] = value;
    }

    public void Add(T? item) => TheList.Append(item);
    public void Enqueue(T? item) => TheList.Append(item);

    /// <summary>Takes the last item, not the first.</summary>
    public T Dequeue() => (T)TheList.Dequeue()!;

    public void RemoveAt(int index) => TheList.RemoveAt(index);

    public readonly bool Contains(T? item)
    {
        if (item is null)
            return TheList.Contains(null);
        foreach (var one in TheList.Items)
            if (one is T typed && EqualityComparer<T>.Default.Equals(typed, item))
                return true;
        return false;
    }

    public readonly List<T> ToList() => TheList.ToList<T>();
    public readonly T[] ToArray() => TheList.ToArray<T>();
    public List<T> ToListAndDispose() => TheList.ToListAndDispose<T>();
    public T[] ToArrayAndDispose() => TheList.ToArrayAndDispose<T>();

    public void Dispose() => TheList.Dispose();
    public void DisposeIf() => TheList.DisposeIf();

    /// <summary>Disposes of copies: the caller drops its own lists and never disposes of them.</summary>
    public static KXPooledListT<T> CombineAndDispose(string owner, KXPooledListT<T> l0, KXPooledListT<T> l1) =>
        KXPooledList.CombineAndDispose(owner, ref l0, ref l1);

    /// <inheritdoc cref="KXPooledList.EnumAndDispose"/>
    public readonly EnumHelper EnumAndDispose => new(TheList.EnumAndDispose);

    public readonly Enum GetEnumerator() => new(TheList.GetEnumerator());

    public readonly struct EnumHelper(KXPooledList.EnumHelper list)
    {
        public Enum GetEnumerator() => new(list.GetEnumerator());
    }

    public struct Enum(KXPooledList.Enum items)
    {
        public readonly T Current => (T)items.Current!;
        public bool MoveNext() => items.MoveNext();
    }
}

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
