namespace KXProtoBuf;

public sealed class GuidSerializer : ValueSerializer<Guid>
{
    public override Guid ReadValue(ProtoReader reader) => BclHelpers.ReadGuid(reader);
    public override void WriteValue(Guid value, ProtoWriter writer) => BclHelpers.WriteGuid(value, writer);
}
