namespace KXProtoBuf;

public sealed class UInt64Serializer : NumberSerializer<ulong>
{
    public override ulong ReadValue(ProtoReader reader) => reader.ReadUInt64();
    public override void WriteValue(ulong value, ProtoWriter writer) => ProtoWriter.WriteUInt64(value, writer);
    protected override KXBoxedInt Box(ulong value, KXBoxedIntPool pool) => pool.Spawn((long)value);
}
