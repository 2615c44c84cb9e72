namespace KXProtoBuf;

public sealed class BooleanSerializer : NumberSerializer<bool>
{
    public override bool ReadValue(ProtoReader reader) => reader.ReadBoolean();
    public override void WriteValue(bool value, ProtoWriter writer) => ProtoWriter.WriteBoolean(value, writer);
    protected override KXBoxedInt Box(bool value, KXBoxedIntPool pool) => pool.Spawn(value ? 1 : 0);
}
