/*
 * Joins a field number and a wire type to the node for the value. Writing puts the header first
 * and then calls Tail; each way of reading calls CheckHeader after the header was read and before
 * Tail takes the value. Boxes, callbacks and the creation of objects are passed on to Tail.
 */
using System.Collections;
using System.Diagnostics;

namespace KXProtoBuf;

/// <summary>Puts a field's header before its value.</summary>
/// <param name="strict">Whether a value that is laid out in another way is an error.</param>
public sealed class TagDecorator(int fieldNumber, WireType wireType, bool strict, IProtoSerializer tail)
    : ProtoDecoratorBase(tail), IProtoTypeSerializer, IHasSimpleInfo
{
    public override Type ExpectedType => Tail.ExpectedType;
    public override bool RequiresOldValue => Tail.RequiresOldValue;
    public override bool ReturnsValue => Tail.ReturnsValue;
    public string SimpleInfo => $"TagDecorator#{fieldNumber}";

    /// <summary>The header of a value tells all about it.</summary>
    internal bool IsUsual => !strict && wireType != WireType.SignedVariant;

    internal override IValueNode? Value => IsUsual ? Tail as IValueNode : null;
    /// <summary>
    /// Repeats the condition of IsUsual because an initializer can't use instance members; the two
    /// must stay alike. Null makes callers go through Read, where the header is checked.
    /// </summary>
    internal override SubItemSerializer? Message { get; } = !strict && wireType != WireType.SignedVariant ? tail as SubItemSerializer : null;

    public override void Write(object value, ProtoWriter writer)
    {
        WriteHeader(writer);
        Tail.Write(value, writer);
    }

    public override object? Read(object? value, ProtoReader reader)
    {
        CheckHeader(reader);
        return Tail.Read(value, reader);
    }

    public bool IsKXBoxedProducer => Tail.IsKXBoxedProducer;

    public void CopyListAndDispose(IList dst, ref KXPooledList src) => Tail.CopyListAndDispose(dst, ref src);

    public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) =>
        Tail.CopyArrayAndDispose(dst, offset, ref src);

    public void FillArray(Array array, int index, ProtoReader reader, object? oldValue)
    {
        CheckHeader(reader);
        Tail.FillArray(array, index, reader, oldValue);
    }

    public void AppendList(IList list, ProtoReader reader, object? oldValue)
    {
        CheckHeader(reader);
        Tail.AppendList(list, reader, oldValue);
    }

    public bool HasCallbacks(CallbackType callbackType) =>
        MWPBConfig.EnableCallbacks && Tail is IProtoTypeSerializer type && type.HasCallbacks(callbackType);

    public void Callback(object value, CallbackType callbackType, SerializationContext context)
    {
        if (MWPBConfig.EnableCallbacks && Tail is IProtoTypeSerializer type)
            type.Callback(value, callbackType, context);
    }

    public bool CanCreateInstance() => Tail is IProtoTypeSerializer type && type.CanCreateInstance();
    /// <summary>
    /// Ask CanCreateInstance first: for a Tail that isn't an IProtoTypeSerializer the cast throws.
    /// </summary>
    public object CreateInstance(ProtoReader reader) => ((IProtoTypeSerializer)Tail).CreateInstance(reader);

    internal void WriteHeader(ProtoWriter writer) => ProtoWriter.WriteFieldHeader(fieldNumber, wireType, writer);

    /// <summary>
    /// A signed variant has the same wire type in the bytes as a plain one, so the reader must be
    /// told before it takes the value: the byte 1 means -1 when signed, but 1 when plain. Other
    /// tags that aren't strict leave the reader to go by the header.
    /// </summary>
    internal void CheckHeader(ProtoReader reader)
    {
        Debug.Assert(reader.FieldNumber == fieldNumber);
        if (strict)
            reader.Assert(wireType);
        else if (wireType == WireType.SignedVariant)
            reader.Hint(wireType);
    }
}
