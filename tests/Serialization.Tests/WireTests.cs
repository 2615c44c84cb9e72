/*
 * Compares the bytes of single values, nested messages, packed numbers, texts and length prefixes
 * with fixed hex strings, and reads the same bytes back. The tests build a node or a callback, let
 * WireModel.Write give it a writer and return hex, and pass that hex to Read or ReadField.
 * EncodingTests covers the layouts of numbers and platform types, TextTests the encodings and the
 * table of known texts chosen through RunStatus, and WriterTests misuse, recursion and prefixes.
 * xUnit makes a new instance for each case, so what a test sets on its model doesn't reach the
 * next.
 */
namespace Serialization.Tests.Wire;

/// <summary>The bytes are those of the published encoding: most are its own examples, the rest follows from its rules.</summary>
public class EncodingTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// Each header is 1 &lt;&lt; 3 plus the layout: 08 variant, 09 eight bytes, 0A with a length,
    /// 0D four bytes. A variant holds seven bits per byte, lowest first, with the top bit set while
    /// more follow: 150 is 1 * 128 + 22, so 96 01. Negative numbers are widened to 64 bits and take
    /// ten bytes, even for a short or an sbyte. The signed variant alternates instead: -1 becomes
    /// 1, 1 becomes 2, and int.MinValue becomes the largest uint. Fixed layouts put the lowest byte
    /// first.
    /// </summary>
    public static TheoryData<IProtoSerializer, object, WireType, string> Values => new()
    {
        { new Int32Serializer(), 150, WireType.Variant, "089601" },
        { new Int32Serializer(), 0, WireType.Variant, "0800" },
        { new Int32Serializer(), -2, WireType.Variant, "08FEFFFFFFFFFFFFFFFF01" },
        { new Int32Serializer(), int.MaxValue, WireType.Variant, "08FFFFFFFF07" },
        { new Int32Serializer(), -1, WireType.SignedVariant, "0801" },
        { new Int32Serializer(), 1, WireType.SignedVariant, "0802" },
        { new Int32Serializer(), int.MinValue, WireType.SignedVariant, "08FFFFFFFF0F" },
        { new Int32Serializer(), -2, WireType.Fixed32, "0DFEFFFFFF" },
        { new Int32Serializer(), -2, WireType.Fixed64, "09FEFFFFFFFFFFFFFF" },
        { new UInt32Serializer(), uint.MaxValue, WireType.Variant, "08FFFFFFFF0F" },
        { new UInt32Serializer(), uint.MaxValue, WireType.Fixed32, "0DFFFFFFFF" },
        { new UInt32Serializer(), uint.MaxValue, WireType.Fixed64, "09FFFFFFFF00000000" },
        { new Int64Serializer(), -2L, WireType.Variant, "08FEFFFFFFFFFFFFFFFF01" },
        { new Int64Serializer(), long.MinValue, WireType.SignedVariant, "08FFFFFFFFFFFFFFFFFF01" },
        { new Int64Serializer(), -2L, WireType.Fixed32, "0DFEFFFFFF" },
        { new UInt64Serializer(), ulong.MaxValue, WireType.Variant, "08FFFFFFFFFFFFFFFFFF01" },
        { new UInt64Serializer(), 1UL << 63, WireType.Fixed64, "090000000000000080" },
        { new Int16Serializer(), short.MinValue, WireType.Variant, "088080FEFFFFFFFFFFFF01" },
        { new SByteSerializer(), (sbyte)-1, WireType.Variant, "08FFFFFFFFFFFFFFFFFF01" },
        { new UInt16Serializer(), ushort.MaxValue, WireType.Variant, "08FFFF03" },
        { new ByteSerializer(), (byte)255, WireType.Variant, "08FF01" },
        { new CharSerializer(), '中', WireType.Variant, "08AD9C01" },
        { new BooleanSerializer(), true, WireType.Variant, "0801" },
        { new BooleanSerializer(), false, WireType.Variant, "0800" },
        { new SingleSerializer(), 1.5f, WireType.Fixed32, "0D0000C03F" },
        { new SingleSerializer(), -0f, WireType.Fixed64, "090000000000000080" },
        { new DoubleSerializer(), 1.5, WireType.Fixed64, "09000000000000F83F" },
        { new DoubleSerializer(), double.PositiveInfinity, WireType.Fixed32, "0D0000807F" },
        { new StringSerializer(), "testing", WireType.String, "0A0774657374696E67" },
        { new StringSerializer(), "", WireType.String, "0A00" },
        { new StringSerializer(), "青🐉", WireType.String, "0A07E99D92F09F9089" },
        { new SystemTypeSerializer(), typeof(WireModel), WireType.String, "0A09576972654D6F64656C" },
        { ParseableSerializer.TryCreate(typeof(Version))!, new Version(1, 2), WireType.String, "0A03312E32" },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Writes_and_reads(IProtoSerializer leaf, object value, WireType wireType, string bytes)
    {
        // The decorator adds the header for field 1, so the leaf serializer handles only the value
        // behind it.
        var node = new TagDecorator(1, wireType, strict: false, leaf);
        Assert.Equal(bytes, model.Write(writer => node.Write(value, writer)));
        // Some nodes return a number in a KXBoxedInt, which wouldn't equal the plain expected
        // value; Unboxed turns it into the type of that value.
        Assert.Equal(value, model.ReadField(bytes, reader => Unboxed(node.Read(null, reader)!, value.GetType())));
    }

    [Fact]
    public void Nests_messages_and_packs_numbers()
    {
        var bytes = model.Write(writer =>
        {
            ProtoWriter.WriteFieldHeader(3, WireType.String, writer);
            // The token ties the end to its start. Closing the message settles its length: 1A for
            // field 3, 03 for three bytes, then 08 96 01.
            var message = ProtoWriter.StartSubItem(null, writer);
            ProtoWriter.WriteFieldHeader(1, WireType.Variant, writer);
            ProtoWriter.WriteInt32(150, writer);
            ProtoWriter.EndSubItem(message, writer);

            ProtoWriter.WriteFieldHeader(6, WireType.String, writer);
            var packed = ProtoWriter.StartSubItem(null, writer);
            // From here on, headers of field 6 write no bytes and only choose the layout of the
            // next number. So one header and one length, 32 06, serve all three: 03, then 8E 02,
            // which is 2 * 128 + 14, then 9E A7 05.
            ProtoWriter.SetPackedField(6, writer);
            foreach (var one in (int[])[3, 270, 86942])
            {
                ProtoWriter.WriteFieldHeader(6, WireType.Variant, writer);
                ProtoWriter.WriteInt32(one, writer);
            }
            // Packing ends before the item is closed, so that later headers are written out again.
            ProtoWriter.ClearPackedField(6, writer);
            ProtoWriter.EndSubItem(packed, writer);
        });
        Assert.Equal("1A03089601" + "3206038E029EA705", bytes);

        model.Read(bytes, reader =>
        {
            Assert.Equal(3, reader.ReadFieldHeader());
            var message = ProtoReader.StartSubItem(reader);
            Assert.Equal(1, reader.ReadFieldHeader());
            Assert.Equal(150, reader.ReadInt32());
            // The message ends here although field 6 follows in the data: inside a sub-item, 0
            // means the end of that item.
            Assert.Equal(0, reader.ReadFieldHeader());
            ProtoReader.EndSubItem(message, reader);

            Assert.Equal(6, reader.ReadFieldHeader());
            var packed = ProtoReader.StartSubItem(reader);
            var numbers = new List<int>();
            // Packed numbers have no headers of their own, so the caller names their layout, and
            // the loop ends where the item's length does.
            while (ProtoReader.HasSubValue(WireType.Variant, reader))
                numbers.Add(reader.ReadInt32());
            ProtoReader.EndSubItem(packed, reader);
            Assert.Equal([3, 270, 86942], numbers);
            return 0;
        });
    }

    [Theory]
    [InlineData(127, "0A7F")]
    [InlineData(128, "0A8001")]
    [InlineData(16383, "0AFF7F")]
    [InlineData(16384, "0A808001")]
    public void Makes_room_for_the_length_of_a_message(int size, string head)
    {
        // Size is the length of the inner message. The content gets what is left after its own
        // header, one byte, and its own length: 127 leaves 125 bytes, 128 leaves 126, and 16384
        // leaves 16381, whose length takes two bytes.
        var content = new byte[size - (size > 130 ? 3 : 2) - (size > 16384 ? 1 : 0)];
        Array.Fill(content, (byte)7);
        var bytes = model.Write(writer =>
        {
            ProtoWriter.WriteFieldHeader(1, WireType.String, writer);
            // The length stands before the content but is settled only by EndSubItem. It fits one
            // byte up to 127 and two up to 16383, so the rows lie on both sides of each step.
            var token = ProtoWriter.StartSubItem(null, writer);
            ProtoWriter.WriteFieldHeader(2, WireType.String, writer);
            ProtoWriter.WriteBytes(content, writer);
            ProtoWriter.EndSubItem(token, writer);
        });
        // The inner header 12, which is 2 << 3 | 2, must follow the length at once, without a gap
        // or a lost byte.
        Assert.StartsWith(head + "12", bytes);
        // Hex has two digits per byte, and head is counted in digits already: 127 * 2 + 4 = 258.
        Assert.Equal((size * 2) + head.Length, bytes.Length);
        Assert.Equal(content, model.ReadField(bytes, reader =>
        {
            var token = ProtoReader.StartSubItem(reader);
            reader.ReadFieldHeader();
            var read = ProtoReader.AppendBytes(null, reader);
            ProtoReader.EndSubItem(token, reader);
            return read;
        }));
    }

    /// <summary>
    /// By default a time is a signed count and a unit: 90 becomes B4 01 with unit 2, while the
    /// extremes are 1 or -1 with unit 15. A date counts from 1970 in the same way. The well-known
    /// form has seconds and nanoseconds: -1.5 seconds has both negative, but the date half a second
    /// before 1970 has second -1 and 500000000 nanoseconds forward. For -1.5m, 0F is 15, and 03
    /// joins one decimal place, shifted left by one, with the sign bit. A Guid is two eight-byte
    /// fields in the platform's byte order. Parts that are zero are left out.
    /// </summary>
    public static TheoryData<object, DataFormat, WireType, string> LibraryValues => new()
    {
        // 90 minutes; a day, whose unit is left out; the largest time.
        { TimeSpan.FromMinutes(90), DataFormat.Default, WireType.String, "0A05" + "08B401" + "1002" },
        { TimeSpan.FromDays(1), DataFormat.Default, WireType.String, "0A02" + "0802" },
        { TimeSpan.Zero, DataFormat.Default, WireType.String, "0A00" },
        { TimeSpan.MinValue, DataFormat.Default, WireType.String, "0A04" + "0801" + "100F" },
        { TimeSpan.FromTicks(-1), DataFormat.Default, WireType.StartGroup, "0B" + "0801" + "1005" + "0C" },
        { TimeSpan.FromTicks(258), DataFormat.FixedSize, WireType.Fixed64, "090201000000000000" },
        { TimeSpan.FromSeconds(-1.5), DataFormat.WellKnown, WireType.String,
            "0A16" + "08FFFFFFFFFFFFFFFFFF01" + "1080B6CA91FEFFFFFFFF01" },
        { new DateTime(1970, 1, 2), DataFormat.Default, WireType.String, "0A02" + "0802" },
        { DateTime.MaxValue, DataFormat.Default, WireType.String, "0A04" + "0802" + "100F" },
        { new DateTime(1969, 12, 31, 23, 59, 59, 500, DateTimeKind.Utc), DataFormat.WellKnown, WireType.String,
            "0A11" + "08FFFFFFFFFFFFFFFFFF01" + "1080CAB5EE01" },
        { 0m, DataFormat.Default, WireType.String, "0A00" },
        { -1.5m, DataFormat.Default, WireType.String, "0A04" + "080F" + "1803" },
        { decimal.MaxValue, DataFormat.Default, WireType.String, "0A11" + "08FFFFFFFFFFFFFFFFFF01" + "10FFFFFFFF0F" },
        { Guid.Empty, DataFormat.Default, WireType.String, "0A00" },
        { new Guid("00112233-4455-6677-8899-aabbccddeeff"), DataFormat.Default, WireType.String,
            "0A12" + "093322110055447766" + "118899AABBCCDDEEFF" },
    };

    [Theory]
    [MemberData(nameof(LibraryValues))]
    public void Writes_and_reads_values_of_the_platform(object value, DataFormat format, WireType wireType, string bytes)
    {
        // Values of types not named here fall to GuidSerializer, so a row of a new type needs an
        // arm of its own.
        IProtoSerializer leaf = value switch
        {
            TimeSpan => new TimeSpanSerializer(format),
            DateTime => new DateTimeSerializer(format, model),
            decimal => new DecimalSerializer(),
            _ => new GuidSerializer(),
        };
        // Shares the check with the plain values, on the same model that the date serializer was
        // given.
        Writes_and_reads(leaf, value, wireType, bytes);
    }

    /// <summary>A number that came in a pooled box, in an ordinary one.</summary>
    internal static object Unboxed(object value, Type type) => value is not KXBoxedInt box
        ? value
        : typeof(KXBoxedInt).GetMethod(nameof(KXBoxedInt.CastAndReturn))!.MakeGenericMethod(type).Invoke(box, null)!;

}

/// <summary>
/// Checks that a text has the same meaning for writer and reader in each encoding, whether it is
/// written out, replaced by its place in a table or shared by a collector. The settings on
/// RunStatus must be made before the first write or read.
/// </summary>
public class TextTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// Place and number agree, so 词299 is the last entry and the first place that doesn't exist is
    /// 300.
    /// </summary>
    private static readonly List<string> table = [.. Enumerable.Range(0, 300).Select(one => $"词{one}")];

    /// <summary>
    /// The first byte of each result is the length, 4 in all rows: three bytes for 词 and one for 5
    /// in UTF-8, or two bytes for each of them, lowest first.
    /// </summary>
    public static TheoryData<string, Action<RunStatus>, string, string> Forms => new()
    {
        { "UTF8", one => one.UseDefaultEncoding(), "词5", "04E8AF8D35" },
        { "UTF16", one => one.UseUTF16(), "词5", "04CD8B3500" },
        { "RAW", one => one.TryUseRawStringEncoding(), "词5", "04CD8B3500" },
    };

    /// <summary>
    /// UTF8 needs a 00 before the place to tell it from a text. The other forms tell by the length:
    /// texts have an even number of bytes, places one or three. Hence 词5 is 05 alone, and 词299 is
    /// 2B 01 filled up with 00.
    /// </summary>
    public static TheoryData<string, Action<RunStatus>, string, string> Indexes => new()
    {
        { "UTF8", one => one.UseDefaultEncoding(), "词5", "020005" },
        { "UTF8", one => one.UseDefaultEncoding(), "词299", "03002B01" },
        { "UTF8", one => one.UseDefaultEncoding(), "词", "03E8AF8D" },
        { "UTF16", one => one.UseUTF16(), "词5", "0105" },
        { "UTF16", one => one.UseUTF16(), "词299", "032B0100" },
        { "RAW", one => one.TryUseRawStringEncoding(), "词299", "032B0100" },
        { "RAW", one => one.TryUseRawStringEncoding(), "词", "02CD8B" },
    };

    [Theory]
    [MemberData(nameof(Forms))]
    public void Take_the_form_of_the_model(string form, Action<RunStatus> use, string text, string bytes)
    {
        use(model.RunStatus);
        Assert.Equal(form, model.RunStatus.LastEC.ToString());
        Assert.Equal("0A" + bytes, model.Write(writer => Write(text, writer)));
        Assert.Equal(text, model.ReadField("0A" + bytes, reader => reader.ReadString()));

        // Longer than a buffer, and than one byte can tell.
        var longText = new string('长', 5000);
        Assert.Equal(longText, model.ReadField(model.Write(writer => Write(longText, writer)), reader => reader.ReadString()));
        // Two texts have been read by this model so far, the short one and the long one.
        Assert.Contains("[2个", model.RunStatus.StrDeSer.InfoEx);
    }

    [Theory]
    [MemberData(nameof(Indexes))]
    public void Travel_as_their_place_in_a_table(string form, Action<RunStatus> use, string text, string bytes)
    {
        use(model.RunStatus);
        Assert.Equal(form, model.RunStatus.LastEC.ToString());
        model.RunStatus.CurrentInternLib = new(table, deserOnly: false);
        Assert.Equal("0A" + bytes, model.Write(writer => Write(text, writer)));
        Assert.Equal(text, model.ReadField("0A" + bytes, reader => reader.ReadString()));
    }

    [Fact]
    public void Never_read_back_as_others()
    {
        model.RunStatus.CurrentInternLib = new(table, deserOnly: false);
        // Written out in UTF-8, these two characters would look just like the place of 词5, so
        // writing must fail instead of changing the text.
        Assert.ThrowsAny<Exception>(() => model.Write(writer => Write("\0\u0005", writer)));
        Assert.Contains("[300 VS 300]", Assert.ThrowsAny<Exception>(
            () => model.ReadField("0A03002C01", reader => reader.ReadString())).Message);
    }

    [Fact]
    public void Are_collected_on_request()
    {
        model.RunStatus.InternCollectorWhenDeser = new();
        // Fields 1 and 2 both hold AB, and field 3 has length 0.
        var (first, second) = model.Read("0A02414212024142" + "1A00", reader =>
        {
            reader.ReadFieldHeader();
            var one = reader.ReadString();
            reader.ReadFieldHeader();
            var other = reader.ReadString();
            reader.ReadFieldHeader();
            Assert.Equal("", reader.ReadString());
            return (one, other);
        });
        // Equality wouldn't be enough here: the collector must return the very object that it gave
        // for the first field.
        Assert.Same(first, second);
        // 2/1 stands for two texts read and one kept. At two bytes per character that is 8 bytes
        // against 4.
        Assert.Contains("有串库: [2.00 = 2/1], 占用内存 [8B / 4B], 节省内存 [4B]", model.RunStatus.Info);
    }

    private static void Write(string text, ProtoWriter writer)
    {
        ProtoWriter.WriteFieldHeader(1, WireType.String, writer);
        ProtoWriter.WriteString(text, writer);
    }
}

/// <summary>
/// Checks that the writer stops wrong calls with a telling message, and that what it does write has
/// the right lengths and positions. State carries over from call to call, such as an open header,
/// an open sub-item or a packed field, and most misuses consist in breaking that order.
/// </summary>
public class WriterTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// Each callback runs inside WireModel.Write, so a failure may come from the call itself or, as
    /// with the sub-item left open, only when the writer is closed.
    /// </summary>
    public static TheoryData<string, Action<ProtoWriter>> Misuses => new()
    {
        { "Cannot write a String header until the Variant data has been written", writer =>
        {
            ProtoWriter.WriteFieldHeader(1, WireType.Variant, writer);
            ProtoWriter.WriteFieldHeader(2, WireType.String, writer);
        } },
        { "Invalid serialization operation with wire-type Variant at position 1", writer =>
        {
            ProtoWriter.WriteFieldHeader(1, WireType.Variant, writer);
            ProtoWriter.WriteString("text", writer);
        } },
        { "Invalid wire-type: EndGroup", writer => ProtoWriter.WriteFieldHeader(1, WireType.EndGroup, writer) },
        { "fieldNumber", writer => ProtoWriter.WriteFieldHeader(1 << 29, WireType.Variant, writer) },
        { "Unable to close stream in an incomplete state", writer =>
        {
            ProtoWriter.WriteFieldHeader(1, WireType.String, writer);
            ProtoWriter.StartSubItem(null, writer);
        } },
        { "Field mismatch during packed encoding; expected 1 but received 2", writer =>
        {
            ProtoWriter.SetPackedField(1, writer);
            ProtoWriter.WriteFieldHeader(2, WireType.Variant, writer);
        } },
        { "Wire-type cannot be encoded as packed: String", writer =>
        {
            ProtoWriter.SetPackedField(1, writer);
            ProtoWriter.WriteFieldHeader(1, WireType.String, writer);
        } },
    };

    [Theory]
    [MemberData(nameof(Misuses))]
    public void Refuses_what_would_be_no_message(string message, Action<ProtoWriter> write) =>
        Assert.Contains(message, Assert.ThrowsAny<Exception>(() => model.Write(write)).Message);

    [Fact]
    public void Notices_objects_in_themselves_and_messages_without_end()
    {
        var deep = new Branch();
        var last = deep;
        // Add is called on the old last branch, because the receiver is evaluated before the
        // assignment; the result is a chain of 100000 children.
        for (var i = 0; i < 100_000; i++)
            last.Branches.Add(last = new());
        Assert.IsType<ProtoException>(Record.Exception(() => deep.ToHex()));

        var circle = new Branch();
        circle.Branches.Add(new());
        // The path is circle, child, circle: the writer finds the same object two levels above,
        // which the message has to tell.
        circle.Branches[0].Branches.Add(circle);
        Assert.Contains("Possible recursion detected (offset: 2 level(s))", Assert.Throws<ProtoException>(() => circle.ToHex()).Message);
    }

    [Theory]
    [InlineData(PrefixStyle.None, "0805")]
    [InlineData(PrefixStyle.Base128, "3A020805")]
    [InlineData(PrefixStyle.Fixed32, "020000000805")]
    [InlineData(PrefixStyle.Fixed32BigEndian, "000000020805")]
    public void Puts_the_length_before_a_message(PrefixStyle style, string bytes)
    {
        // Writes the number as field 1, so 5 becomes 08 05, a message of two bytes for each prefix
        // style.
        model.OnWrite = static (value, writer) =>
        {
            ProtoWriter.WriteFieldHeader(1, WireType.Variant, writer);
            ProtoWriter.WriteInt32((int)value, writer);
        };
        Assert.Equal(bytes, model.Write(writer => ProtoWriter.WriteObject(5, 0, writer, style, 7)));

        var stream = new MemoryStream(Convert.FromHexString(bytes));
        var length = ProtoReader.ReadLengthPrefix(stream, expectHeader: true, style, out var field);
        Assert.Equal(style == PrefixStyle.None ? int.MaxValue : 2, length);
        // Only Base128 puts a field number before the length; for the other styles the reader
        // reports 0.
        Assert.Equal(style == PrefixStyle.Base128 ? 7 : 0, field);
        // Getting exactly these two bytes shows that reading the prefix took nothing of the
        // message behind it.
        Assert.Equal([8, 5], ProtoReader.DirectReadBytes(stream, 2));
        Assert.Equal(style == PrefixStyle.None ? int.MaxValue : -1, ProtoReader.ReadLengthPrefix(stream, true, style, out _));
    }

    /// <summary>
    /// The first two rows run out of data, before the number or within it. The third has all five
    /// bytes, but its value needs more than 32 bits.
    /// </summary>
    [Theory]
    [InlineData("", "Stream没有内容了")]
    [InlineData("80", "Stream没有内容了")]
    [InlineData("FFFFFFFF1F", "数据损坏，无法读取UInt32Variant")]
    public void Tells_why_there_is_no_number_between_messages(string bytes, string message) => Assert.Equal(message,
        Assert.Throws<Exception>(() => ProtoReader.ReadUInt32Variant(new MemoryStream(Convert.FromHexString(bytes)))).Message);

    /// <summary>What is written to the stream early must not be missing from positions or come twice.</summary>
    [Fact]
    public void Sends_long_messages_in_parts()
    {
        var bytes = model.Write(writer =>
        {
            for (var i = 1; i < 3000; i++)
            {
                ProtoWriter.WriteFieldHeader(1, WireType.String, writer);
                ProtoWriter.WriteBytes(new byte[i], writer);
            }
            Assert.Equal(ProtoWriter.GetPosition(writer), ProtoWriter.GetLongPosition(writer));
            // The first product is the sum of 1 to 2999. Each field adds a header byte and its
            // length, one byte for the first 127 fields and two for the other 2872. Bytes already
            // sent to the stream must be part of this position.
            Assert.Equal(3000 * 2999 / 2 + 127 * 2 + (2999 - 127) * 3, ProtoWriter.GetPosition(writer));
        });
        model.Read(bytes, reader =>
        {
            for (var i = 1; i < 3000; i++)
            {
                // Reading each field at its expected size finds parts that were lost, doubled or
                // put in the wrong order.
                Assert.Equal(1, reader.ReadFieldHeader());
                Assert.Equal(i, ProtoReader.AppendBytes(null, reader).Length);
            }
            return reader.ReadFieldHeader();
        });
    }
}
