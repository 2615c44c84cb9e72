namespace KXProtoBuf;

public sealed class Int16Serializer : NumberSerializer<short>
{
    public override short ReadValue(ProtoReader reader) => reader.ReadInt16();
    public override void WriteValue(short value, ProtoWriter writer) => ProtoWriter.WriteInt16(value, writer);
    protected override KXBoxedInt Box(short value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}
