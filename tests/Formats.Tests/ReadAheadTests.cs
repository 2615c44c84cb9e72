/*
 * Checks that a read-ahead stream hands on the bytes of its inner stream unchanged, and its
 * failures too.
 */
namespace Formats.Tests;

public class ReadAheadTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(300_000)]
    [InlineData(2 << 17)]
    public void All_bytes_come_in_order(int count)
    {
        var bytes = Mini.CreateRandomBytes(count, count + 1)[..count];
        using var stream = new ReadAheadStream(new MemoryStream(bytes));
        var read = new MemoryStream();

        // 777 divides no power of two, so reads don't line up with buffers of such sizes.
        stream.CopyTo(read, 777);

        Assert.Equal((count, 0), (stream.Position, stream.Read(new byte[1])));
        Assert.Equal(bytes, read.ToArray());
    }

    [Fact]
    public void A_failure_reaches_the_reader()
    {
        var packed = KXPackTool.DeflateZip(new byte[400_000]);
        // Without its last nine bytes the packed data ends too early; the error of the inner
        // stream must surface in CopyTo rather than pass for a normal end.
        using var stream = new ReadAheadStream(new DeKXIconzipStream(new MemoryStream(packed[..^9])));

        Assert.ThrowsAny<Exception>(() => stream.CopyTo(Stream.Null));
    }
}
