namespace KXProtoBuf;

/// <summary>A type travels as its name, and only if the model maps it.</summary>
public sealed class SystemTypeSerializer : ValueSerializer<Type>
{
    public override Type ReadValue(ProtoReader reader) => reader.ReadType();
    public override void WriteValue(Type value, ProtoWriter writer) => ProtoWriter.WriteType(value, writer);
}
