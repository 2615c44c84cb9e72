namespace KXProtoBuf;

public sealed class Int32Serializer : NumberSerializer<int>
{
    public override int ReadValue(ProtoReader reader) => reader.ReadInt32();
    public override void WriteValue(int value, ProtoWriter writer) => ProtoWriter.WriteInt32(value, writer);
    protected override KXBoxedInt Box(int value, KXBoxedIntPool pool) => pool.Spawn(value);
}
