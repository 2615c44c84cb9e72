namespace Serialization.Tests.Wire;

public class DamagedDataTests
{
    private readonly WireModel model = Branch.Model;

    [Fact]
    public void Reads_what_was_written_however_it_comes()
    {
        var bytes = Convert.FromHexString(Branch.Sample().ToHex());
        foreach (var stream in (Stream[])[new MemoryStream(bytes), new Trickle(bytes)])
        foreach (var length in (long[])[-1, bytes.Length])
        {
            stream.Position = 0;
            var read = model.Read(stream, length, reader => (Branch)Branch.Read(null, reader));
            Assert.Equal(Convert.ToHexString(bytes), read.ToHex());
        }
    }

    /// <summary>What ends between two fields is a message, too, but a shorter one.</summary>
    [Fact]
    public void Notices_where_data_were_cut()
    {
        var bytes = Convert.FromHexString(Branch.Sample().ToHex());
        var whole = 0;
        for (var i = 0; i < bytes.Length; i++)
            if (Fails(bytes[..i]) is null)
                whole++;
        Assert.Equal(1 + 8 + 6 + 1, whole);
    }

    [Theory]
    [InlineData("08")]                              // a header without a value
    [InlineData("0880")]                            // half a number
    [InlineData("08FFFFFFFFFFFFFFFFFFFF01")]        // a number of more than 64 bits
    [InlineData("08FFFFFFFFFFFFFFFFFF02")]
    [InlineData("08FFFFFFFF1F")]                    // more than 32 bits for an int
    [InlineData("0A")]                              // no such layout for an int
    [InlineData("0C")]                              // the end of a group that never began
    [InlineData("0F")]                              // no such layout at all
    [InlineData("01")]                              // field 0
    [InlineData("0000")]                            // something behind the end
    [InlineData("12FFFFFFFF07")]                    // a text, bytes, a message of 2 GB
    [InlineData("2AFFFFFFFF07")]
    [InlineData("4AFFFFFFFF07")]
    [InlineData("12FFFFFFFF0F")]                    // texts, bytes, messages of a negative length
    [InlineData("2AFFFFFFFF0F")]
    [InlineData("4AFFFFFFFF0F")]
    [InlineData("BA3EFFFFFFFF0F")]
    [InlineData("4A021205" + "4142434445")]         // a text that leaves its message
    [InlineData("4A014A044A024142")]                // a message that leaves its message
    [InlineData("4A0108" + "05")]                   // a number that does
    [InlineData("3B44")]                            // another group's end
    [InlineData("3A0138")]                          // a group's end in a message
    [InlineData("3A03188001")]                      // a decimal with 64 digits behind the point
    [InlineData("32040804100F")]                    // a date with such a unit, or of such a kind
    [InlineData("320408021007")]
    [InlineData("32040802180F")]
    [InlineData("320C08FEFFFFFFFFFFFFFFFF011000")]  // a date after the last one
    public void Fails_as_the_reader_does(string hex)
    {
        var failure = Fails(Convert.FromHexString(hex));
        Assert.NotNull(failure);
        Assert.Contains("offset=", (string)failure.Data["protoSource"]!);
    }

    [Theory]
    [InlineData(WireType.String)]
    [InlineData(WireType.StartGroup)]
    public void Does_not_follow_messages_without_end(WireType wireType)
    {
        const int levels = 100_000;
        var bytes = new byte[levels * 6];
        for (var i = 0; i < bytes.Length; i += 6)
            if (wireType == WireType.StartGroup)
                bytes.AsSpan(i, 6).Fill(9 << 3 | 3);
            else
                // Each one claims to be as long as all that follows.
                new byte[] { 9 << 3 | 2, 0xFF, 0xFF, 0xFF, 0xFF, 7 }.CopyTo(bytes, i);
        Assert.IsType<ProtoException>(Fails(bytes));
        bytes.AsSpan().Replace<byte>(9 << 3 | 3, 10 << 3 | 3);
        Assert.NotNull(Fails(bytes));
    }

    [Fact]
    public void Makes_no_room_for_what_does_not_come()
    {
        // A text and bytes of 1 GB, for which there might be room, and some that really come.
        foreach (var hex in (string[])["128080808004", "2A8080808004"])
        {
            byte[] bytes = [.. Convert.FromHexString(hex), .. new byte[100]];
            var before = GC.GetAllocatedBytesForCurrentThread();
            Assert.ThrowsAny<Exception>(() => model.Read(new Trickle(bytes), -1, reader => Branch.Read(null, reader)));
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
        }
    }

    /// <summary>With what the member has already they would be longer than any array.</summary>
    [Fact]
    public void Adds_no_bytes_without_end()
    {
        var bytes = new byte[200_000];
        new byte[] { 0x0A, 0xFF, 0xFF, 0xFF, 0xFF, 7 }.CopyTo(bytes, 0);
        Assert.Throws<EndOfStreamException>(() => model.Read(new Trickle(bytes), -1, reader =>
            reader.ReadFieldHeader() > 0 ? ProtoReader.AppendBytes([1, 2, 3], reader) : null));
    }

    private Exception? Fails(byte[] bytes) => Record.Exception(() => model.Read(bytes, reader => Branch.Read(null, reader)));
}
