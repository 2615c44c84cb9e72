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
    public object CreateInstance(ProtoReader reader) => ((IProtoTypeSerializer)Tail).CreateInstance(reader);

    internal void WriteHeader(ProtoWriter writer) => ProtoWriter.WriteFieldHeader(fieldNumber, wireType, writer);

    internal void CheckHeader(ProtoReader reader)
    {
        Debug.Assert(reader.FieldNumber == fieldNumber);
        if (strict)
            reader.Assert(wireType);
        else if (wireType == WireType.SignedVariant)
            reader.Hint(wireType);
    }
}

/// <summary>Doesn't write the value that a member has anyway.</summary>
public sealed class DefaultValueDecorator : ProtoDecoratorBase, IProtoSerializer
{
    public DefaultValueDecorator(object? defaultValue, IProtoSerializer tail) : base(tail)
    {
        ArgumentNullException.ThrowIfNull(defaultValue);
        if (defaultValue.GetType() != tail.ExpectedType)
            throw new ArgumentException("Default value is of incorrect type", nameof(defaultValue));
        DefaultValue = defaultValue;
    }

    internal object DefaultValue { get; }

    internal override IValueNode? Value => (Tail as ProtoDecoratorBase)?.Value;

    public override Type ExpectedType => Tail.ExpectedType;
    public override bool RequiresOldValue => Tail.RequiresOldValue;
    public override bool ReturnsValue => Tail.ReturnsValue;

    public override void Write(object value, ProtoWriter writer)
    {
        if (!DefaultValue.Equals(value))
            Tail.Write(value, writer);
    }

    public override object? Read(object? value, ProtoReader reader) => Tail.Read(value, reader);

    public bool IsKXBoxedProducer => Tail.IsKXBoxedProducer;

    public void CopyListAndDispose(IList dst, ref KXPooledList src) => Tail.CopyListAndDispose(dst, ref src);

    public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) =>
        Tail.CopyArrayAndDispose(dst, offset, ref src);

    public void FillArray(Array array, int index, ProtoReader reader, object? oldValue) =>
        Tail.FillArray(array, index, reader, oldValue);

    public void AppendList(IList list, ProtoReader reader, object? oldValue) => Tail.AppendList(list, reader, oldValue);
}

/// <summary>Lets items be null: each is a message with one field, or none.</summary>
public sealed class NullDecorator : ProtoDecoratorBase
{
    private const int Tag = 1;

    /// <param name="tail">Reads and writes field 1.</param>
    public NullDecorator(IProtoSerializer tail) : base(tail)
    {
        if (!tail.ReturnsValue)
            throw new NotSupportedException("NullDecorator only supports implementations that return values");
        var type = tail.ExpectedType;
        ExpectedType = type.IsValueType && Nullable.GetUnderlyingType(type) is null ? typeof(Nullable<>).MakeGenericType(type) : type;
    }

    public override Type ExpectedType { get; }
    public override bool RequiresOldValue => true;
    public override bool ReturnsValue => true;

    public override void Write(object? value, ProtoWriter writer)
    {
        var token = ProtoWriter.StartSubItem(value, writer);
        if (value is not null)
            Tail.Write(value, writer);
        ProtoWriter.EndSubItem(token, writer);
    }

    public override object? Read(object? value, ProtoReader reader)
    {
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            if (field == Tag)
                value = Tail.Read(Tail.RequiresOldValue ? value : null, reader);
            else
                reader.SkipField();
        ProtoReader.EndSubItem(token, reader);
        return value;
    }
}

/// <summary>A member that a second one switches on and off: it is written while that one says so, and reading sets it.</summary>
/// <param name="tail">Gets the object that has both.</param>
public sealed class MemberSpecifiedDecorator(
    Func<object, bool>? getSpecified, Action<object, bool>? setSpecified, IProtoSerializer tail) : ProtoDecoratorBase(tail)
{
    public override Type ExpectedType => Tail.ExpectedType;
    public override bool RequiresOldValue => Tail.RequiresOldValue;
    public override bool ReturnsValue => Tail.ReturnsValue;

    public override void Write(object value, ProtoWriter writer)
    {
        if (getSpecified is null || getSpecified(value))
            Tail.Write(value, writer);
    }

    public override object? Read(object? value, ProtoReader reader)
    {
        var result = Tail.Read(value, reader);
        setSpecified?.Invoke(value!, true);
        return result;
    }
}

/// <summary>An address travels as the text that it was made from.</summary>
public sealed class UriDecorator(IProtoSerializer tail) : ProtoDecoratorBase(tail)
{
    public override Type ExpectedType => typeof(Uri);
    public override bool RequiresOldValue => false;
    public override bool ReturnsValue => true;

    public override void Write(object value, ProtoWriter writer) => Tail.Write(((Uri)value).OriginalString, writer);

    public override object? Read(object? value, ProtoReader reader) =>
        Tail.Read(null, reader) is string { Length: > 0 } text ? new Uri(text, UriKind.RelativeOrAbsolute) : null;
}
