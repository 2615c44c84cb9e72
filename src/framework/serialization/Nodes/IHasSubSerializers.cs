namespace KXProtoBuf;

public interface IHasSubSerializers
{
    IEnumerable<IProtoSerializer> SubSerializers { get; }
}
