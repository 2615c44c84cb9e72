using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>Items that were read, until it is known how many there are. Many of them wait in a rented array.</summary>
internal struct ItemBuffer<T> where T : notnull
{
    private const int Few = 8;

    private readonly ProtoReader reader;
    private InlineArray8<T> few;
    private T[]? many;
    private bool isRented;
    private readonly bool isFixed;

    public ItemBuffer(ProtoReader reader) => this.reader = reader;

    /// <param name="target">Gets the items; there can't be more.</param>
    public ItemBuffer(ProtoReader reader, T[] target)
    {
        this.reader = reader;
        many = target;
        isFixed = true;
    }

    public int Count { get; private set; }

    [UnscopedRef]
    public Span<T> Items => (many is null ? few : many.AsSpan())[..Count];

    /// <summary>Reads the next item, without a box if the node can do that.</summary>
    /// <param name="isBoxed">The node reads it into a pooled box, and from there into an array.</param>
    public void Read(in TypedNode<T> node, bool isBoxed)
    {
        if (many is null ? isBoxed || Count == Few : Count == many.Length)
            Grow();
        if (isBoxed)
            node.Tail.FillArray(many!, Count, reader, null);
        else if (many is null)
            few[Count] = node.Read(default, reader)!;
        else
            many[Count] = node.Read(default, reader)!;
        Count++;
    }

    public void Dispose()
    {
        if (!isRented)
            return;
        reader.PooledListCounter.NewSize(Count);
        reader.PooledListCounter.Dec();
        Return(many!);
    }

    private void Grow()
    {
        if (isFixed)
            throw new IndexOutOfRangeException($"More than {Count} items for a full collection");
        var wasRented = isRented;
        isRented = MWPBConfig.EnableCollectionBoost;
        var larger = isRented ? ArrayPool<T>.Shared.Rent((Count + Few) * 2) : new T[(Count + Few) * 2];
        Items.CopyTo(larger);
        if (wasRented)
            Return(many!);
        else if (isRented)
            reader.PooledListCounter.Inc();
        else
            reader.RunStatus.BasicListCounter.Inc();
        many = larger;
    }

    private readonly void Return(T[] array)
    {
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            array.AsSpan(0, Count).Clear();
        ArrayPool<T>.Shared.Return(array);
    }
}
