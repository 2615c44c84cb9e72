namespace KXProtoBuf;

/// <summary>A node that also takes and gives its values without a box. They replace what was there.</summary>
public interface IProtoSerializer<T> : IProtoSerializer
{
    void WriteValue(T value, ProtoWriter writer);
    T ReadValue(ProtoReader reader);
}
