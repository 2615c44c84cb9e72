namespace KXProtoBuf;

public interface ISerializerProxy
{
    /// <summary>The root node of a type, built at its first use.</summary>
    IProtoSerializer Serializer { get; }
}
