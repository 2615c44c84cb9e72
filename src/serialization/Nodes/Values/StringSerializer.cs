namespace KXProtoBuf;

public sealed class StringSerializer : ValueSerializer<string>
{
    public override string ReadValue(ProtoReader reader) => reader.ReadString();
    public override void WriteValue(string value, ProtoWriter writer) => ProtoWriter.WriteString(value, writer);
}
