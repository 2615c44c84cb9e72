namespace KXProtoBuf;

public sealed class TimeSpanSerializer(DataFormat dataFormat) : ValueSerializer<TimeSpan>
{
    private readonly bool wellKnown = dataFormat == DataFormat.WellKnown;

    public override TimeSpan ReadValue(ProtoReader reader) =>
        wellKnown ? BclHelpers.ReadDuration(reader) : BclHelpers.ReadTimeSpan(reader);

    public override void WriteValue(TimeSpan value, ProtoWriter writer)
    {
        if (wellKnown)
            BclHelpers.WriteDuration(value, writer);
        else
            BclHelpers.WriteTimeSpan(value, writer);
    }
}
