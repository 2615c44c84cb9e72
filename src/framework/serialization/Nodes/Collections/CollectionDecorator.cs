using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace KXProtoBuf;

public static class CollectionDecorator
{
    /// <param name="type">An array, or anything that has items and takes more of them.</param>
    /// <param name="tail">Reads and writes one item.</param>
    public static ProtoDecoratorBase Create(
        RuntimeTypeModel model, Type type, Type itemType, IProtoSerializer tail, CollectionLayout layout) =>
        type.IsArray
            ? Node.Create(typeof(ArrayDecorator<>), [itemType], layout, tail)
            : Node.Create(typeof(ListDecorator<>), [itemType], model, type, layout, tail);
}

/// <summary>A field with several values, packed or not.</summary>
public abstract class CollectionDecorator<T> : ProtoDecoratorBase, ICollectionNode where T : notnull
{
    private readonly TypedNode<T> item;
    private readonly bool isPackable;

    private protected CollectionDecorator(CollectionLayout layout, IProtoSerializer tail) : base(tail)
    {
        isPackable = ProtoWriter.CanBePacked(layout.ItemWireType);
        if (layout.WritePacked && !isPackable)
            throw new InvalidOperationException("Only simple data-types can use packed encoding");
        if (isPackable)
            ArgumentOutOfRangeException.ThrowIfLessThan(layout.FieldNumber, 1);
        Layout = layout with { OverwriteList = layout.OverwriteList && !layout.IsFull };
        item = new(tail);
    }

    protected CollectionLayout Layout { get; }

    SubItemSerializer? ICollectionNode.Item => Layout is { IsFull: false, SupportNull: false } ? (Tail as ProtoDecoratorBase)?.Message : null;

    public sealed override bool RequiresOldValue => !Layout.OverwriteList;

    public sealed override void Write(object value, ProtoWriter writer)
    {
        if (Layout.WritePacked)
            WritePacked(value, writer);
        else
            WriteItems(value, writer);
    }

    /// <summary>Reads the items of the field whose header was read, and of all that follow with the same number.</summary>
    private protected void ReadItems(ref ItemBuffer<T> items, ProtoReader reader)
    {
        // An item that may be null has no place for what is in a pooled box.
        var isBoxed = !item.IsPlain && Tail.ExpectedType == typeof(T) && Tail.IsKXBoxedProducer;
        reader.ContainerKXBoxConsumerStack.Push(isBoxed);
        do
            if (isPackable && reader.WireType == WireType.String)
            {
                var token = ProtoReader.StartSubItem(reader);
                while (ProtoReader.HasSubValue(Layout.ItemWireType, reader))
                    items.Read(item, isBoxed);
                ProtoReader.EndSubItem(token, reader);
            }
            else
                items.Read(item, isBoxed);
        while (reader.TryReadFieldHeader(Layout.FieldNumber));
        reader.ContainerKXBoxConsumerStack.Pop();
    }

    /// <summary>The collection that the application has to have made.</summary>
    private protected static TCollection GetFull<TCollection>(object? value, ProtoReader reader) where TCollection : class
    {
        reader.RunStatus.KXFullCollectionCount++;
        return value as TCollection ?? throw new Exception(MWPBConfig.EnableCollectionBoost
            ? "应用编写错误，KXFullArray没有创建"
            : "上层程序编写错误：KXFullCollection没有创建");
    }

    private void WritePacked(object value, ProtoWriter writer)
    {
        ProtoWriter.WriteFieldHeader(Layout.FieldNumber, WireType.String, writer);
        var isLengthKnown = Layout.ItemWireType is WireType.Fixed32 or WireType.Fixed64 && value is ICollection<T>;
        long token = 0;
        if (isLengthKnown)
            ProtoWriter.WritePackedPrefix(((ICollection<T>)value).Count, Layout.ItemWireType, writer);
        else
            token = ProtoWriter.StartSubItem(value, writer);
        ProtoWriter.SetPackedField(Layout.FieldNumber, writer);
        WriteItems(value, writer);
        ProtoWriter.ClearPackedField(Layout.FieldNumber, writer);
        if (!isLengthKnown)
            ProtoWriter.EndSubItem(token, writer);
    }

    private void WriteItems(object value, ProtoWriter writer)
    {
        switch (value)
        {
            // An array of a derived type is one of this type, too, but no span of it.
            case T[] array when array.GetType() == typeof(T[]):
                WriteItems(array.AsSpan(), writer);
                break;
            case List<T> list:
                WriteItems(CollectionsMarshal.AsSpan(list), writer);
                break;
            default:
                foreach (var one in (IEnumerable<T>)value)
                    WriteItem(one, writer);
                break;
        }
    }

    private void WriteItems(ReadOnlySpan<T> items, ProtoWriter writer)
    {
        foreach (var one in items)
            WriteItem(one, writer);
    }

    private void WriteItem(T one, ProtoWriter writer)
    {
        if (one is null && !Layout.SupportNull)
            throw new NullReferenceException($"An item of field {Layout.FieldNumber} is null");
        item.Write(one!, writer);
    }
}

/// <summary>What is read is added to the list that is there.</summary>
public sealed class ListDecorator<T> : CollectionDecorator<T> where T : notnull
{
    private readonly Type concreteType;
    private readonly Func<int, System.Collections.IList>? boostCreator;
    private readonly MethodInfo? add;

    public ListDecorator(RuntimeTypeModel model, Type declaredType, CollectionLayout layout, IProtoSerializer tail)
        : base(layout, tail)
    {
        ExpectedType = declaredType;
        concreteType = CollectionTypes.GetConcreteType(declaredType, typeof(T));
        boostCreator = model.Booster.TryGetListCreator(concreteType);
        if (!typeof(ICollection<T>).IsAssignableFrom(concreteType))
            add = CollectionTypes.GetAddMethod(concreteType, typeof(T))
                ?? throw new InvalidOperationException($"Unable to resolve a suitable Add method for {declaredType}");
    }

    public override Type ExpectedType { get; }
    public override bool ReturnsValue => Layout.ReturnList;

    /// <returns>Null when the list that was there has got the items.</returns>
    public override object? Read(object? value, ProtoReader reader)
    {
        if (Layout.IsFull)
            value = GetFull<object>(value, reader);
        var items = new ItemBuffer<T>(reader);
        ReadItems(ref items, reader);
        if (Layout.IsFull)
            reader.RunStatus.KXFullCollectionSize += items.Count;
        var list = value
            ?? (MWPBConfig.EnableNewBoost && boostCreator is not null
                ? boostCreator(items.Count)
                : ActivatorG.Create(reader.RunStatus, concreteType));
        Add(list, items.Items);
        items.Dispose();
        return value is null ? list : null;
    }

    private void Add(object list, ReadOnlySpan<T> items)
    {
        switch (list)
        {
            case List<T> known:
                known.AddRange(items);
                break;
            case ICollection<T> collection:
                foreach (var one in items)
                    collection.Add(one);
                break;
            default:
                var addOne = add!.CreateDelegate<Action<T>>(list);
                foreach (var one in items)
                    addOne(one);
                break;
        }
    }
}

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
        items.Items.CopyTo(array.AsSpan(before.Length));
        items.Dispose();
        return array;
    }

    private T[] Fill(T[] array, ProtoReader reader)
    {
        var isDirect = MWPBConfig.EnableCollectionBoost && MWPBConfig.DirectlyFillFullCollection;
        var items = isDirect ? new(reader, array) : new ItemBuffer<T>(reader);
        ReadItems(ref items, reader);
        if (!isDirect)
            items.Items.CopyTo(array);
        reader.RunStatus.KXFullCollectionSize += items.Count;
        items.Dispose();
        return array;
    }
}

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

/// <summary>How a collection travels, and what becomes of the one that a member has.</summary>
/// <param name="ItemWireType">Of the items in a packed field; <see cref="WireType.None"/> if they can't be packed.</param>
/// <param name="SupportNull">Items may be null.</param>
/// <param name="IsFull">See <see cref="KXFullCollectionAttribute"/>.</param>
public sealed record CollectionLayout(
    int FieldNumber, WireType ItemWireType, bool WritePacked = false, bool ReturnList = true, bool OverwriteList = false,
    bool SupportNull = false, bool IsFull = false);

internal interface ICollectionNode
{
    /// <summary>What reads an item, if all items are messages and go into a new collection or behind the others.</summary>
    SubItemSerializer? Item { get; }
}
