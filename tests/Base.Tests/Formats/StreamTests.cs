/*
 * Reads known bytes through the stream wrappers and compares what comes out, where the position
 * stands and which inner streams are still open. StreamTests covers wrappers that work on the
 * caller's thread, with Bytes as the usual source. ReadAheadTests covers the one that reads on
 * another thread, where an error has to cross over to the reader and closing has to wait.
 * SlowStream makes that last case repeatable by holding a read open until it is closed or time
 * runs out.
 */
using System.Security.Cryptography;

namespace Base.Tests.Formats;

public sealed class StreamTests
{
    /// <summary>
    /// Values wrap after 255, so long runs repeat every 256 bytes.
    /// </summary>
    private static byte[] Bytes(int from, int count) => [.. Enumerable.Range(from, count).Select(i => (byte)i)];

    [Fact]
    public void A_section_ends_where_it_has_to()
    {
        var input = new MemoryStream(Bytes(0, 100)) { Position = 5 };
        // The section starts where the input stands and covers bytes 5 to 14. Its Position is that
        // of the input, 15 at the end, not the 10 bytes read.
        var section = input.Left(10);
        Assert.Equal(5, section.ReadByte());
        Assert.Equal(Bytes(6, 9), section.ReadToEnd());
        Assert.Equal((15, 15), (input.Position, section.Position));
        section.Dispose();
        input.Position = 50;
        // A negative length gives an empty section, and one that is too long stops with the input.
        // Both work only because disposing the first section left the input open.
        Assert.Equal(-1, input.Left(-10).ReadByte());
        Assert.Equal(Bytes(50, 50), input.Left(1000).ReadToEnd());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Streams_follow_one_another(bool keepOpen)
    {
        var (first, second) = (new MemoryStream(Bytes(0, 3)), new MemoryStream(Bytes(3, 4)));
        var both = new ConcatenatedStream(first, second, keepOpen);
        var buffer = new byte[10];
        Assert.Equal(7, both.Read(buffer, 0, 10));
        Assert.Equal(Bytes(0, 7), buffer[..7]);
        Assert.Equal((7, -1), (both.Position, both.ReadByte()));
        // Nothing disposes the joined stream here, so without keepOpen reading to the end has to
        // close both parts.
        Assert.Equal((keepOpen, keepOpen), (first.CanRead, second.CanRead));
    }

    [Fact]
    public void What_is_read_through_a_hash_is_hashed()
    {
        var (data, input) = (Bytes(0, 200_000), new MemoryStream(Bytes(0, 200_000)));
        using var hash = MD5.Create();
        using (var stream = new KXCryptoStream(input, hash, CryptoStreamMode.Read, leaveOpen: true))
            Assert.Equal(data, stream.ReadToEnd());
        // Hash can only be read once the last block is finished, so the stream has to end first.
        Assert.Equal(MD5.HashData(data), hash.Hash);
        Assert.True(input.CanRead);
        KXCryptoStream.SelfTest([]);
    }

    [Fact]
    public void Peeking_takes_nothing_away()
    {
        Stream stream = new Trickle(Bytes(0, 40));
        var buffer = new byte[20];
        // Trickle gives one byte per read and can't seek. Do therefore has to repeat its reads to
        // get 17 bytes, and put a stream into the variable that gives them again.
        Assert.Equal(17, PeekUtils.Do(ref stream, buffer, 2, 17, keepOpen: true));
        Assert.Equal([0, 0, .. Bytes(0, 17), 0], buffer);
        Assert.Equal(Bytes(0, 40), stream.ReadToEnd());

        var empty = stream = new MemoryStream();
        // With nothing to give back, the variable keeps the stream it had.
        Assert.Equal(0, PeekUtils.Do(ref stream, buffer, 0, 17, keepOpen: false));
        Assert.Same(empty, stream);
    }

    [Fact]
    public void Memory_is_read_in_place()
    {
        var rows = new SimpleMemoryStream();
        foreach (var start in new[] { 3, 60 })
        {
            // One object serves both windows, so Reset must also set back the position, which
            // counts from the start of the window.
            rows.Reset(Bytes(0, 100), start, 20);
            Assert.Equal(Bytes(start, 20), rows.ReadToEnd());
            Assert.Equal(20, rows.Position);
        }
        using var view = new SimpleMemoryStreamB(Bytes(0, 100), 90, 10);
        Assert.Equal(10, view.Length);
        Assert.Equal(Bytes(90, 10), view.ReadToEnd());
        Assert.Equal(-1, view.ReadByte());
    }

    [Fact]
    public void The_end_releases_once()
    {
        var inner = new Counted();
        var stream = new KXStreamWrapper(inner);
        stream.Dispose();
        stream.Dispose();
        Assert.Equal(1, inner.Disposals);

        var packed = new DeEasyDesStream(new KXStreamWrapper(new MemoryStream(KXPackTool.EasyDes([1, 2]))));
        packed.Dispose();
        packed.Dispose();
        Assert.Equal("KXInputStream", Assert.Throws<ObjectDisposedException>(() => packed.CanRead).ObjectName);
    }

    private sealed class Counted : MemoryStream
    {
        public int Disposals;

        protected override void Dispose(bool disposing) => Disposals++;
    }
}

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

        stream.CopyTo(read, 777);

        // Reading on after the end keeps giving 0 and doesn't move the position.
        Assert.Equal((count, 0), (stream.Position, stream.Read(new byte[1])));
        Assert.Equal(bytes, read.ToArray());
    }

    [Fact]
    public void A_failure_reaches_the_reader()
    {
        // Without its last 9 bytes the packed data breaks off, so the inner stream fails while it
        // is read ahead.
        var packed = KXPackTool.DeflateZip(new byte[400_000]);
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
            // From here on the other thread is inside Read, so the Dispose that follows falls into
            // it.
            input.IsAhead.Wait();
        }
        Assert.False(input.WasClosedWhileRead);
    }

    private sealed class SlowStream() : MemoryStream(new byte[1 << 20])
    {
        private readonly ManualResetEventSlim isClosed = new();
        private volatile bool isReading;

        public ManualResetEventSlim IsAhead { get; } = new();
        /// <summary>
        /// Stays null until the stream is closed, and Assert.False refuses null, so a stream that
        /// was never closed fails the test too.
        /// </summary>
        public bool? WasClosedWhileRead { get; private set; }

        public override int Read(Span<byte> buffer)
        {
            if (Position > 0)
            {
                isReading = true;
                IsAhead.Set();
                // A Dispose that doesn't wait sets isClosed at once and finds isReading still
                // true. One that waits comes after these 500 ms, when it is false.
                isClosed.Wait(500);
                isReading = false;
            }
            return base.Read(buffer);
        }

        protected override void Dispose(bool disposing)
        {
            // Only the first Dispose counts; a later one can't hide what it saw.
            WasClosedWhileRead ??= isReading;
            isClosed.Set();
            base.Dispose(disposing);
        }
    }
}
