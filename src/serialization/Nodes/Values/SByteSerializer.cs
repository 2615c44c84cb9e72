namespace KXProtoBuf;

public sealed class SByteSerializer : NumberSerializer<sbyte>
{
    public override sbyte ReadValue(ProtoReader reader) => reader.ReadSByte();
    public override void WriteValue(sbyte value, ProtoWriter writer) => ProtoWriter.WriteSByte(value, writer);
    protected override KXBoxedInt Box(sbyte value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}
