namespace KXProtoBuf;

public sealed class ByteSerializer : NumberSerializer<byte>
{
    public override byte ReadValue(ProtoReader reader) => reader.ReadByte();
    public override void WriteValue(byte value, ProtoWriter writer) => ProtoWriter.WriteByte(value, writer);
    protected override KXBoxedInt Box(byte value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}
