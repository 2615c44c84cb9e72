namespace KXProtoBuf;

public sealed class Int64Serializer : NumberSerializer<long>
{
    public override long ReadValue(ProtoReader reader) => reader.ReadInt64();
    public override void WriteValue(long value, ProtoWriter writer) => ProtoWriter.WriteInt64(value, writer);
    protected override KXBoxedInt Box(long value, KXBoxedIntPool pool) => pool.Spawn(value);
}
