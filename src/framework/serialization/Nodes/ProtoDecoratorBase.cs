namespace KXProtoBuf;

/// <summary>A node around another one.</summary>
public abstract class ProtoDecoratorBase(IProtoSerializer tail) : IProtoSerializer, IHasSubSerializers
{
    protected readonly IProtoSerializer Tail = tail;

    internal IProtoSerializer Next => Tail;

    /// <summary>What reads the value, if everything before it only writes.</summary>
    internal virtual IValueNode? Value => null;

    /// <inheritdoc cref="Value"/>
    internal virtual SubItemSerializer? Message => null;

    public abstract Type ExpectedType { get; }
    public abstract bool RequiresOldValue { get; }
    public abstract bool ReturnsValue { get; }

    public IEnumerable<IProtoSerializer> SubSerializers => [Tail];

    public abstract void Write(object value, ProtoWriter writer);
    public abstract object? Read(object? value, ProtoReader reader);
}
