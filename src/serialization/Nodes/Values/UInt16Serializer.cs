namespace KXProtoBuf;

public sealed class UInt16Serializer : NumberSerializer<ushort>
{
    public override ushort ReadValue(ProtoReader reader) => reader.ReadUInt16();
    public override void WriteValue(ushort value, ProtoWriter writer) => ProtoWriter.WriteUInt16(value, writer);
    protected override KXBoxedInt Box(ushort value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}
