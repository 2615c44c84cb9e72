using System.Runtime.InteropServices;

namespace KXProtoBuf;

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
