namespace KXProtoBuf;

public sealed class DoubleSerializer : NumberSerializer<double>
{
    public override double ReadValue(ProtoReader reader) => reader.ReadDouble();
    public override void WriteValue(double value, ProtoWriter writer) => ProtoWriter.WriteDouble(value, writer);
    protected override KXBoxedInt Box(double value, KXBoxedIntPool pool) => pool.Spawn(value);
}
