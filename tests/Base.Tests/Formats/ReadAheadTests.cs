/*
 * Tests ReadAheadStream, which reads its input on another thread before the data is asked for. The
 * bytes must arrive complete and in order, a failure of the input must reach the reader, and
 * closing must wait for a read that is under way. SlowStream makes that last case repeatable by
 * holding a read open until it is closed or half a second has passed.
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

        // 777 divides neither of the large sizes, so reads end at uneven places.
        stream.CopyTo(read, 777);

        Assert.Equal((count, 0), (stream.Position, stream.Read(new byte[1])));
        Assert.Equal(bytes, read.ToArray());
    }

    [Fact]
    public void A_failure_reaches_the_reader()
    {
        var packed = KXPackTool.DeflateZip(new byte[400_000]);
        // Without its last nine bytes the packed data can't be unpacked to the end.
        using var stream = new ReadAheadStream(new DeKXIconzipStream(new MemoryStream(packed[..^9])));

        Assert.ThrowsAny<Exception>(() => stream.CopyTo(Stream.Null));
    }

    /// <summary>The buffer that is being filled would go back to the pool, and get another user.</summary>
    [Fact]
    public void Closing_waits_for_the_other_thread()
    {
        var input = new SlowStream();
        using (var stream = new ReadAheadStream(input))
        {
            Assert.Equal(1, stream.Read(new byte[1]));
            // Makes sure the second read is running before the using block closes the stream.
            input.IsAhead.Wait();
        }
        Assert.False(input.WasClosedWhileRead);
    }

    private sealed class SlowStream() : MemoryStream(new byte[1 << 20])
    {
        private readonly ManualResetEventSlim isClosed = new();
        private volatile bool isReading;

        public ManualResetEventSlim IsAhead { get; } = new();
        public bool? WasClosedWhileRead { get; private set; }

        public override int Read(Span<byte> buffer)
        {
            if (Position > 0)
            {
                isReading = true;
                IsAhead.Set();
                // The wait needs a limit: a stream that closes correctly waits for this read
                // first, so without one both would wait forever.
                isClosed.Wait(500);
                isReading = false;
            }
            return base.Read(buffer);
        }

        protected override void Dispose(bool disposing)
        {
            // Only the first call counts, as a later one would find the read finished.
            WasClosedWhileRead ??= isReading;
            isClosed.Set();
            base.Dispose(disposing);
        }
    }
}
