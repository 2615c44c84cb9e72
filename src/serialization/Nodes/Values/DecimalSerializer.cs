namespace KXProtoBuf;

public sealed class DecimalSerializer : ValueSerializer<decimal>
{
    public override decimal ReadValue(ProtoReader reader) => BclHelpers.ReadDecimal(reader);
    public override void WriteValue(decimal value, ProtoWriter writer) => BclHelpers.WriteDecimal(value, writer);
}
