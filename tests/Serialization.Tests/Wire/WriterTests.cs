/*
 * Checks the writer's rules: which calls it refuses, how it stops endless nesting, how a length is
 * put before a message, and that long output stays whole. The tests pass callbacks to
 * WireModel.Write, which supplies the writer and returns the bytes as hex; the results are then
 * read back with ProtoReader. A header and its value must come in pairs, and each StartSubItem
 * needs its EndSubItem before the writer is closed.
 */
namespace Serialization.Tests.Wire;

public class WriterTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// Pairs a part of the expected message with the calls that provoke it. Field number 1 &lt;&lt;
    /// 29 is one above the largest that the encoding allows, 536870911.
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
        // The left side is evaluated before the assignment in the argument, so each new branch is
        // added to the previous one and becomes the last. This makes a chain, not a branch inside
        // itself.
        for (var i = 0; i < 100_000; i++)
            last.Branches.Add(last = new());
        // It must be an ordinary exception: a stack overflow would end the whole test process.
        Assert.IsType<ProtoException>(Record.Exception(() => deep.ToHex()));

        var circle = new Branch();
        circle.Branches.Add(new());
        // The circle closes over one branch in between, so the object met again is two levels up.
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
        model.OnWrite = static (value, writer) =>
        {
            ProtoWriter.WriteFieldHeader(1, WireType.Variant, writer);
            ProtoWriter.WriteInt32((int)value, writer);
        };
        // Only Base128 carries field 7, as 3A, which is 7 << 3 | 2. The fixed styles put the
        // length 2 into four bytes, lowest or highest first.
        Assert.Equal(bytes, model.Write(writer => ProtoWriter.WriteObject(5, 0, writer, style, 7)));

        var stream = new MemoryStream(Convert.FromHexString(bytes));
        var length = ProtoReader.ReadLengthPrefix(stream, expectHeader: true, style, out var field);
        Assert.Equal(style == PrefixStyle.None ? int.MaxValue : 2, length);
        Assert.Equal(style == PrefixStyle.Base128 ? 7 : 0, field);
        Assert.Equal([8, 5], ProtoReader.DirectReadBytes(stream, 2));
        // The message has been taken by now, so a style with a prefix meets the end and answers
        // -1. Without a prefix there is nothing to look for, and the answer stays int.MaxValue.
        Assert.Equal(style == PrefixStyle.None ? int.MaxValue : -1, ProtoReader.ReadLengthPrefix(stream, true, style, out _));
    }

    /// <summary>
    /// 80 says that another byte follows, but none does. In the last row the fifth byte, 1F, brings
    /// five bits where only four are left of 32.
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
            // Sizes 1 to 2999 add up to 4498500 bytes of content. Up to 127 bytes a field needs a
            // header and one byte of length, from 128 on two bytes of length, which makes 4507370
            // in all.
            Assert.Equal(3000 * 2999 / 2 + 127 * 2 + (2999 - 127) * 3, ProtoWriter.GetPosition(writer));
        });
        model.Read(bytes, reader =>
        {
            for (var i = 1; i < 3000; i++)
            {
                Assert.Equal(1, reader.ReadFieldHeader());
                Assert.Equal(i, ProtoReader.AppendBytes(null, reader).Length);
            }
            return reader.ReadFieldHeader();
        });
    }
}
