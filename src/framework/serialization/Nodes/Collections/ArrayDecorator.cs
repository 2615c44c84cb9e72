/*
 * Reads a repeated field through an ItemBuffer, since the number of items is known only once
 * ReadItems ends. Read then joins old and new items in a new array, while a full collection keeps
 * its array, which Fill overwrites from index 0.
 */
namespace KXProtoBuf;

/// <summary>What is read is put behind the items that the array has, in a new one.</summary>
public sealed class ArrayDecorator<T>(CollectionLayout layout, IProtoSerializer tail) : CollectionDecorator<T>(layout, tail) where T : notnull
{
    public override Type ExpectedType => typeof(T[]);
    public override bool ReturnsValue => true;

    public override object? Read(object? value, ProtoReader reader)
    {
        if (Layout.IsFull)
            return Fill(GetFull<T[]>(value, reader), reader);
        var items = new ItemBuffer<T>(reader);
        ReadItems(ref items, reader);
        var before = (T[]?)value ?? [];
        var length = before.Length + items.Count;
        var array = reader.RunStatus.IncludeArrayCreate ? (T[])ActivatorG.Create(reader.RunStatus, typeof(T), length) : new T[length];
        before.CopyTo(array, 0);
        // Must precede Dispose, which may return the buffer's rented array to the pool. With 3 old
        // items and 2 read, these land at 3 and 4.
        items.Items.CopyTo(array.AsSpan(before.Length));
        items.Dispose();
        return array;
    }

    private T[] Fill(T[] array, ProtoReader reader)
    {
        var isDirect = MWPBConfig.EnableCollectionBoost && MWPBConfig.DirectlyFillFullCollection;
        // Either way, too many items throw: directly in the buffer's Grow, otherwise in CopyTo.
        // With fewer, the remaining slots keep their values.
        var items = isDirect ? new(reader, array) : new ItemBuffer<T>(reader);
        ReadItems(ref items, reader);
        if (!isDirect)
            items.Items.CopyTo(array);
        reader.RunStatus.KXFullCollectionSize += items.Count;
        items.Dispose();
        return array;
    }
}
