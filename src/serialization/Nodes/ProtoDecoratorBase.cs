namespace KXProtoBuf;

/// <summary>A node around another one.</summary>
public abstract class ProtoDecoratorBase(IProtoSerializer tail) : IProtoSerializer, IHasSubSerializers
{
    protected readonly IProtoSerializer Tail = tail;

    internal IProtoSerializer Next => Tail;

    public abstract Type ExpectedType { get; }
    public abstract bool RequiresOldValue { get; }
    public abstract bool ReturnsValue { get; }

    public IEnumerable<IProtoSerializer> SubSerializers => [Tail];

    public abstract void Write(object value, ProtoWriter writer);
    public abstract object? Read(object? value, ProtoReader reader);
}
