/*
 * Translates decimals, GUIDs, dates and times to and from small protobuf messages. Writers open a
 * sub-item, write the fields and close it with the token they got; readers loop until no field
 * header is left, skip unknown fields, let a repeated field overwrite the earlier one and take a
 * missing one as zero. Times have two forms: a value with a scale, through WriteTime and ReadTime,
 * and seconds with nanoseconds, through WriteSeconds and ReadSeconds. Both meet in ticks, and
 * dates pass through the distance from 1970. Nothing is kept between calls except constants and
 * the table of units.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>The messages that stand for values of the platform. A field that is zero is left out.</summary>
public static class BclHelpers
{
    /// <summary>
    /// Field numbers are part of the wire format: with another number, data already written would
    /// be skipped as unknown or misread.
    /// </summary>
    private const int FieldDecimalLow = 1;
    private const int FieldDecimalHigh = 2;
    private const int FieldDecimalSignScale = 3;

    private const int FieldGuidLow = 1;
    private const int FieldGuidHigh = 2;
    private const int GuidSize = 16;

    /// <summary>
    /// The decimal constructor takes no larger scale.
    /// </summary>
    private const int MostDecimalScale = 28;

    private const int FieldTimeSpanValue = 1;
    private const int FieldTimeSpanScale = 2;
    private const int FieldTimeSpanKind = 3;

    private const int FieldSeconds = 1;
    private const int FieldNanos = 2;
    /// <summary>
    /// A tick is 100 ns, so finer fractions can't be kept.
    /// </summary>
    private const int NanosPerTick = 100;

    // From the largest, in the order of the scales.
    private static readonly long[] units =
    [
        TimeSpan.TicksPerDay, TimeSpan.TicksPerHour, TimeSpan.TicksPerMinute,
        TimeSpan.TicksPerSecond, TimeSpan.TicksPerMillisecond, 1,
    ];

    /// <summary>An object whose constructor didn't run.</summary>
    public static object GetUninitializedObject(Type type) => RuntimeHelpers.GetUninitializedObject(type);

    public static void WriteDecimal(decimal value, ProtoWriter writer)
    {
        // GetBits gives the 96-bit number in three ints, lowest first, then an int with the scale
        // in bits 16 to 23 and the sign in bit 31.
        Span<int> bits = stackalloc int[4];
        decimal.GetBits(value, bits);
        // The casts to uint come first, since a negative int would otherwise spread its sign over
        // the upper half.
        var low = (ulong)(uint)bits[1] << 32 | (uint)bits[0];
        var high = (uint)bits[2];
        // Packs the sign into bit 0 and the scale into the bits above it. For -1.5 the number is
        // 15 and the scale 1, which gives 1 << 1 | 1 = 3. As the scale is kept, 0.0 comes back as
        // 0.0 and not as 0.
        var signScale = (uint)bits[3] >> 15 & 0x1FE | (uint)bits[3] >> 31;

        var token = ProtoWriter.StartSubItem(null, writer);
        WriteField(FieldDecimalLow, low, writer);
        WriteField(FieldDecimalHigh, high, writer);
        WriteField(FieldDecimalSignScale, signScale, writer);
        ProtoWriter.EndSubItem(token, writer);
    }

    public static decimal ReadDecimal(ProtoReader reader)
    {
        ulong low = 0;
        uint high = 0, signScale = 0;
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case FieldDecimalLow:
                    low = reader.ReadUInt64();
                    break;
                case FieldDecimalHigh:
                    high = reader.ReadUInt32();
                    break;
                case FieldDecimalSignScale:
                    signScale = reader.ReadUInt32();
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);

        // Undoes the packing: 3 gives scale 1 and a negative sign. The scale is checked here so
        // that bad data is reported by the reader and not as a wrong argument of the constructor.
        var scale = signScale >> 1 & 0xFF;
        return scale <= MostDecimalScale
            ? new((int)low, (int)(low >> 32), (int)high, (signScale & 1) != 0, (byte)scale)
            : throw reader.Damaged($"Invalid decimal scale: {scale}");
    }

    public static void WriteGuid(Guid value, ProtoWriter writer)
    {
        Span<byte> bytes = stackalloc byte[GuidSize];
        value.TryWriteBytes(bytes);
        var token = ProtoWriter.StartSubItem(null, writer);
        // An empty GUID becomes an empty message. Otherwise both halves are written, even if one
        // of them is zero.
        if (value != Guid.Empty)
        {
            ProtoWriter.WriteFieldHeader(FieldGuidLow, WireType.Fixed64, writer);
            // The halves follow the byte order of TryWriteBytes, where the first three groups are
            // little-endian: 00112233-4455-6677-... has 0x6677445500112233 as its low half.
            ProtoWriter.WriteInt64(BinaryPrimitives.ReadInt64LittleEndian(bytes), writer);
            ProtoWriter.WriteFieldHeader(FieldGuidHigh, WireType.Fixed64, writer);
            ProtoWriter.WriteInt64(BinaryPrimitives.ReadInt64LittleEndian(bytes[sizeof(long)..]), writer);
        }
        ProtoWriter.EndSubItem(token, writer);
    }

    public static Guid ReadGuid(ProtoReader reader)
    {
        Span<byte> bytes = stackalloc byte[GuidSize];
        // Memory from stackalloc has no defined content, and a half that is missing in the message
        // must read as zero.
        bytes.Clear();
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case FieldGuidLow:
                    BinaryPrimitives.WriteUInt64LittleEndian(bytes, reader.ReadUInt64());
                    break;
                case FieldGuidHigh:
                    BinaryPrimitives.WriteUInt64LittleEndian(bytes[sizeof(long)..], reader.ReadUInt64());
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);
        return new(bytes);
    }

    /// <summary>
    /// Leaving out zero works only because the readers start from zero. Signed values come here
    /// cast to ulong, so a negative one takes the full ten bytes of a varint.
    /// </summary>
    private static void WriteField(int field, ulong value, ProtoWriter writer)
    {
        if (value == 0)
            return;
        ProtoWriter.WriteFieldHeader(field, WireType.Variant, writer);
        ProtoWriter.WriteUInt64(value, writer);
    }

    // A time is a number of the largest unit that fits; a date is the time since 1970.

    private enum Scale
    {
        /// <summary>
        /// The numbers go on the wire, and those up to Ticks are also indexes into units. Days has
        /// to stay 0, as the scale of a message without that field.
        /// </summary>
        Days = 0,
        Hours = 1,
        Minutes = 2,
        Seconds = 3,
        Milliseconds = 4,
        Ticks = 5,

        /// <summary>The largest time for 1, the smallest for -1.</summary>
        MinMax = 15,
    }

    public static void WriteTimeSpan(TimeSpan value, ProtoWriter writer) =>
        WriteTime(value.Ticks, DateTimeKind.Unspecified, writer);

    public static TimeSpan ReadTimeSpan(ProtoReader reader) => new(ReadTime(reader, out _));

    /// <summary>Without its kind.</summary>
    public static void WriteDateTime(DateTime value, ProtoWriter writer) =>
        WriteTime(SinceEpoch(value), DateTimeKind.Unspecified, writer);

    /// <summary>
    /// The kind travels only in the message form; as Fixed64 the ticks stand alone and it reads
    /// back as Unspecified.
    /// </summary>
    public static void WriteDateTimeWithKind(DateTime value, ProtoWriter writer) =>
        WriteTime(SinceEpoch(value), value.Kind, writer);

    public static DateTime ReadDateTime(ProtoReader reader)
    {
        var ticks = ReadTime(reader, out var kind);
        // The two extremes are marks from SinceEpoch and no distances; they have to be caught
        // before AfterEpoch, which would refuse them as out of range.
        return ticks switch
        {
            long.MaxValue => DateTime.SpecifyKind(DateTime.MaxValue, kind),
            long.MinValue => DateTime.SpecifyKind(DateTime.MinValue, kind),
            _ => AfterEpoch(ticks, kind, reader),
        };
    }

    public static void WriteDuration(TimeSpan value, ProtoWriter writer)
    {
        // DivRem rounds toward zero, so both parts bear the same sign: -1.5 s becomes -1 s and
        // -500,000,000 ns.
        var (seconds, ticks) = Math.DivRem(value.Ticks, TimeSpan.TicksPerSecond);
        WriteSeconds(seconds, ticks, writer);
    }

    public static TimeSpan ReadDuration(ProtoReader reader) => new(ReadSeconds(reader));

    public static void WriteTimestamp(DateTime value, ProtoWriter writer)
    {
        // Only local times are converted; an unspecified one is taken as UTC, and ReadTimestamp
        // returns it as such.
        var moment = value.Kind == DateTimeKind.Local ? value.ToUniversalTime() : value;
        // Half a second before 1970 gives 0 s and -5,000,000 ticks, which the next step turns into
        // -1 s and 5,000,000 ticks.
        var (seconds, ticks) = Math.DivRem(moment.Ticks - DateTime.UnixEpoch.Ticks, TimeSpan.TicksPerSecond);
        // Before 1970, too, the fraction counts forward.
        if (ticks < 0)
            (seconds, ticks) = (seconds - 1, ticks + TimeSpan.TicksPerSecond);
        WriteSeconds(seconds, ticks, writer);
    }

    public static DateTime ReadTimestamp(ProtoReader reader) => AfterEpoch(ReadSeconds(reader), DateTimeKind.Utc, reader);

    /// <summary>
    /// Comparison of dates ignores the kind, so the extremes are recognized whatever theirs is.
    /// </summary>
    private static long SinceEpoch(DateTime value) =>
        value == DateTime.MaxValue ? long.MaxValue
        : value == DateTime.MinValue ? long.MinValue
        : value.Ticks - DateTime.UnixEpoch.Ticks;

    private static DateTime AfterEpoch(long ticks, DateTimeKind kind, ProtoReader reader)
    {
        // Checked before the addition, which therefore can't overflow or leave the range of
        // DateTime.
        if (ticks < DateTime.MinValue.Ticks - DateTime.UnixEpoch.Ticks || ticks > DateTime.MaxValue.Ticks - DateTime.UnixEpoch.Ticks)
            throw reader.Overflow();
        return new(DateTime.UnixEpoch.Ticks + ticks, kind);
    }

    private static void WriteTime(long ticks, DateTimeKind kind, ProtoWriter writer)
    {
        // The caller has written the field header already, and its wire type decides the form:
        // bare ticks or a message.
        switch (writer.WireType)
        {
            case WireType.Fixed64:
                ProtoWriter.WriteInt64(ticks, writer);
                return;
            case not (WireType.String or WireType.StartGroup):
                throw new ProtoException($"Unexpected wire-type: {writer.WireType}");
        }
        var (value, scale) = Scaled(ticks);
        var token = ProtoWriter.StartSubItem(null, writer);
        if (value != 0)
        {
            // Zigzag keeps small negative numbers short, unlike the plain varint of WriteField.
            ProtoWriter.WriteFieldHeader(FieldTimeSpanValue, WireType.SignedVariant, writer);
            ProtoWriter.WriteInt64(value, writer);
        }
        WriteField(FieldTimeSpanScale, (ulong)scale, writer);
        WriteField(FieldTimeSpanKind, (ulong)kind, writer);
        ProtoWriter.EndSubItem(token, writer);
    }

    /// <summary>
    /// Picks the largest unit that divides the ticks evenly. 90 minutes can't be divided by days or
    /// hours, so they become 90 with Minutes; zero becomes 0 days, whose fields are both left out.
    /// The loop ends at the latest at Ticks, whose unit is 1.
    /// </summary>
    private static (long Value, Scale Scale) Scaled(long ticks)
    {
        if (ticks is long.MaxValue or long.MinValue)
            return (Math.Sign(ticks), Scale.MinMax);
        var scale = 0;
        while (ticks % units[scale] != 0)
            scale++;
        return (ticks / units[scale], (Scale)scale);
    }

    private static long ReadTime(ProtoReader reader, out DateTimeKind kind)
    {
        kind = DateTimeKind.Unspecified;
        switch (reader.WireType)
        {
            case WireType.Fixed64:
                return reader.ReadInt64();
            case not (WireType.String or WireType.StartGroup):
                throw reader.Damaged($"Unexpected wire-type: {reader.WireType}");
        }
        long value = 0;
        var scale = Scale.Days;
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case FieldTimeSpanValue:
                    // On the wire zigzag and plain varints look alike, so the reader has to be
                    // told before it reads the value.
                    reader.Assert(WireType.SignedVariant);
                    value = reader.ReadInt64();
                    break;
                case FieldTimeSpanScale:
                    scale = (Scale)reader.ReadInt32();
                    break;
                case FieldTimeSpanKind:
                    kind = (DateTimeKind)reader.ReadInt32();
                    if (kind is < DateTimeKind.Unspecified or > DateTimeKind.Local)
                        throw reader.Damaged($"Invalid date/time kind: {kind}");
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);
        // Evaluated after the loop because the fields may come in any order. Scales from 6 to 14
        // are refused, and MinMax is valid only with 1 or -1.
        return (scale, value) switch
        {
            (Scale.MinMax, 1) => long.MaxValue,
            (Scale.MinMax, -1) => long.MinValue,
            (Scale.MinMax, _) => throw reader.Damaged($"Unknown min/max value: {value}"),
            ( >= Scale.Days and <= Scale.Ticks, _) => Multiply(value, units[(int)scale], reader),
            _ => throw reader.Damaged($"Unknown timescale: {scale}"),
        };
    }

    private static void WriteSeconds(long seconds, long ticks, ProtoWriter writer)
    {
        var token = ProtoWriter.StartSubItem(null, writer);
        WriteField(FieldSeconds, (ulong)seconds, writer);
        // The ticks are less than a second either way, so the product stays below 1,000,000,000.
        WriteField(FieldNanos, (ulong)(ticks * NanosPerTick), writer);
        ProtoWriter.EndSubItem(token, writer);
    }

    private static long ReadSeconds(ProtoReader reader)
    {
        long seconds = 0, nanos = 0;
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case FieldSeconds:
                    seconds = reader.ReadInt64();
                    break;
                case FieldNanos:
                    nanos = reader.ReadInt32();
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);
        // 128 bits hold the product for whatever number of seconds was read. The division drops
        // what is finer than a tick: 199 ns count as 1.
        var ticks = (Int128)seconds * TimeSpan.TicksPerSecond + nanos / NanosPerTick;
        return ticks == (long)ticks ? (long)ticks : throw reader.Overflow();
    }

    /// <summary>
    /// The cast to long cuts off high bits, so a difference means that the product doesn't fit.
    /// 10,675,199 days still do, 10,675,200 don't.
    /// </summary>
    private static long Multiply(long value, long unit, ProtoReader reader) =>
        Math.BigMul(value, unit) is var ticks && ticks == (long)ticks ? (long)ticks : throw reader.Overflow();
}
