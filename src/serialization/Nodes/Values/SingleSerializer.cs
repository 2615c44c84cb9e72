namespace KXProtoBuf;

public sealed class SingleSerializer : NumberSerializer<float>
{
    public override float ReadValue(ProtoReader reader) => reader.ReadSingle();
    public override void WriteValue(float value, ProtoWriter writer) => ProtoWriter.WriteSingle(value, writer);
    protected override KXBoxedInt Box(float value, KXBoxedIntPool pool) => pool.Spawn(BitConverter.SingleToInt32Bits(value));
}
