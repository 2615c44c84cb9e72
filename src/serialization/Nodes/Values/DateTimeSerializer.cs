namespace KXProtoBuf;

public sealed class DateTimeSerializer(DataFormat dataFormat, TypeModel? model) : ValueSerializer<DateTime>
{
    private readonly bool wellKnown = dataFormat == DataFormat.WellKnown;
    private readonly bool includeKind = model is { SerializeDateTimeKind: true };

    public override DateTime ReadValue(ProtoReader reader) =>
        wellKnown ? BclHelpers.ReadTimestamp(reader) : BclHelpers.ReadDateTime(reader);

    public override void WriteValue(DateTime value, ProtoWriter writer)
    {
        if (wellKnown)
            BclHelpers.WriteTimestamp(value, writer);
        else if (includeKind)
            BclHelpers.WriteDateTimeWithKind(value, writer);
        else
            BclHelpers.WriteDateTime(value, writer);
    }
}
