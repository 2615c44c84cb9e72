namespace KXProtoBuf;

public sealed class UInt32Serializer : NumberSerializer<uint>
{
    public override uint ReadValue(ProtoReader reader) => reader.ReadUInt32();
    public override void WriteValue(uint value, ProtoWriter writer) => ProtoWriter.WriteUInt32(value, writer);
    protected override KXBoxedInt Box(uint value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}
