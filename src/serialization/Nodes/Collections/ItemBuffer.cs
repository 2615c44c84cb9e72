using System.Buffers;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>Items that were read, until it is known how many there are.</summary>
internal struct ItemBuffer<T> : IDisposable where T : notnull
{
    private const int FirstCap = 8;

    private readonly ProtoReader reader;
    private readonly bool isRented;
    private readonly bool isFixed;
    private T[] items;

    public ItemBuffer(ProtoReader reader)
    {
        this.reader = reader;
        isRented = MWPBConfig.EnableCollectionBoost;
        items = isRented ? ArrayPool<T>.Shared.Rent(FirstCap) : new T[FirstCap];
        if (isRented)
            reader.PooledListCounter.Inc();
        else
            reader.RunStatus.BasicListCounter.Inc();
    }

    /// <param name="target">Gets the items; there can't be more.</param>
    public ItemBuffer(ProtoReader reader, T[] target)
    {
        this.reader = reader;
        items = target;
        isFixed = true;
    }

    public int Count { get; private set; }
    public readonly Span<T> Items => items.AsSpan(0, Count);

    /// <summary>Reads the next item, without a box if the node can do that.</summary>
    public void Read(in TypedNode<T> node, bool isBoxed)
    {
        if (Count == items.Length)
            Grow();
        if (isBoxed)
            node.Tail.FillArray(items, Count, reader, null);
        else
            items[Count] = node.Read(default, reader)!;
        Count++;
    }

    public void Dispose()
    {
        if (!isRented)
            return;
        reader.PooledListCounter.NewSize(Count);
        reader.PooledListCounter.Dec();
        Return();
    }

    private void Grow()
    {
        if (isFixed)
            throw new IndexOutOfRangeException($"More than {items.Length} items for a full collection");
        var larger = isRented ? ArrayPool<T>.Shared.Rent(Count * 2) : new T[Count * 2];
        items.CopyTo(larger, 0);
        if (isRented)
            Return();
        items = larger;
    }

    private readonly void Return()
    {
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            Items.Clear();
        ArrayPool<T>.Shared.Return(items);
    }
}
