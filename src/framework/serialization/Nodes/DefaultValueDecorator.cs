using System.Collections;

namespace KXProtoBuf;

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
