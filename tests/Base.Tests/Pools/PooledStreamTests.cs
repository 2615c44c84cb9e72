/*
 * Tests a memory stream and a byte slice built on rented arrays, along with helpers that copy,
 * read and split streams. Ownership is the common thread: an array belongs to the stream or slice
 * that rented it until it is taken out, combined, passed to another owner or released, and the
 * traced owner totals must be empty at the end. Trickle and CountingPool create awkward
 * conditions, the one delivering at most three bytes a read, the other handing out arrays longer
 * than asked. SoilPool leaves a dirty array behind to expose bytes that were not cleared.
 */
using System.Buffers;
using System.Text;

namespace Base.Tests.Pools;

public sealed class PooledStreamTests
{
    /// <summary>
    /// Leaves the position at 10, behind the last digit; the caller releases the stream.
    /// </summary>
    private static KXPooledMemStream Digits(string? owner = null)
    {
        var stream = new KXPooledMemStream(owner);
        stream.Write("0123456789"u8);
        return stream;
    }

    /// <summary>Leaves an array full of ones in the pool, for the next to find.</summary>
    private static void SoilPool()
    {
        var array = KXByteBufferPool.Rent("test", 128);
        array.AsSpan().Fill(1);
        KXByteBufferPool.Return("test", array, clear: false);
    }

    [Fact]
    public void It_works_as_a_stream_does()
    {
        using var stream = Digits();
        Assert.Equal(6, stream.Seek(-4, SeekOrigin.End));
        Assert.Equal('6', stream.ReadByte());
        Assert.Throws<IndexOutOfRangeException>(() => stream.Seek(1, SeekOrigin.End));
        Assert.Throws<IndexOutOfRangeException>(() => stream.Seek(-8, SeekOrigin.Current));
        // Cut to 32 bits this offset would be 1 and look valid, so the range must be checked on
        // the long.
        Assert.Throws<IndexOutOfRangeException>(() => stream.Seek((1L << 32) + 1, SeekOrigin.Begin));
        Assert.Equal(7, stream.Position);
        stream.WriteByte((byte)'x');
        stream.Write(new byte[200]);
        Assert.Equal((208, 208), (stream.Length, stream.Position));
        Assert.Equal(0, stream.Read(new byte[5]));
        Assert.Equal(-1, stream.ReadByte());
        Assert.StartsWith("0123456x\0", stream.ToStringG(Encoding.UTF8));
    }

    [Fact]
    public void Its_length_can_be_set()
    {
        using var stream = Digits();
        stream.SetLength(5);
        // Shortening below the position puts it on the last byte, 4, not at the end, 5; at length
        // 0 it becomes 0.
        Assert.Equal((5, 4), (stream.Length, stream.Position));
        stream.SetLength(0);
        Assert.Equal(0, stream.Position);
        Assert.Same(Mini.EmptyBytes, stream.ToArray());
        Assert.Equal("underflow", Assert.Throws<IndexOutOfRangeException>(() => stream.SetLength(-1)).Message);
        Assert.Equal("overflow", Assert.Throws<IndexOutOfRangeException>(() => stream.SetLength(1L << 31)).Message);
        stream.Write("abcd"u8);
        stream.Shrink(2);
        Assert.Equal("ab", stream.ToStringG(Encoding.UTF8));
        Assert.True(stream.SameContext("xab"u8.ToArray(), 1, 2));
        Assert.False(stream.SameContext("xab"u8.ToArray(), 0, 3));
    }

    [Fact]
    public void Gaps_are_zero_whatever_the_pool_had() => FreshBase.Run(static () =>
    {
        SoilPool();
        using var stream = Digits();
        // Unlike Seek, setting Position may go past the end. Bytes 10 and 11 become a gap that
        // must read as zero, even if the pooled array held ones.
        stream.Position = 12;
        stream.WriteByte(5);
        stream.SetLength(15);
        Assert.Equal([0, 0, 5, 0, 0], stream.ToArray()[10..]);
        stream.SetLength(10);
        // Shortening and growing again must not bring back the 5 at index 12.
        stream.SetLength(13);
        Assert.Equal([0, 0, 0], stream.ToArray()[10..]);
    });

    [Fact]
    public void The_array_comes_back_clean() => FreshBase.Run(static () =>
    {
        var stream = Digits();
        var array = stream.BufferAdvOnly!;
        // Digits 3 to 9 now lie beyond the length. The release must clear them too, not just the
        // first three bytes.
        stream.SetLength(3);
        stream.Dispose();
        stream.Dispose();
        Assert.All(array, one => Assert.Equal(0, one));
    });

    [Fact]
    public void The_array_can_be_taken_out() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var stream = Digits("me");
        var bytes = stream.TakeOut();
        Assert.Equal("me:1", KXByteBufferPool.DumpAlives());
        Assert.Equal((10, 0, 0), (bytes.Size, stream.Length, stream.Position));
        // An emptied stream can be taken out again and the result returned without an error; the
        // next write begins a new array.
        stream.TakeOut().Return();
        stream.WriteByte(1);
        stream.Dispose();
        bytes.Return();
        Assert.Equal("", KXByteBufferPool.DumpAlives());

        stream = new(1, autoTakeOutWhenDispose: true, "auto");
        stream.WriteByte(7);
        stream.Dispose();
        // With autoTakeOutWhenDispose the bytes outlive the stream and are handed over once: the
        // second TakeResult has no array.
        Assert.Equal([7], stream.TakeResult().ToArrayAndDispose());
        Assert.Null(stream.TakeResult().Data);
        Assert.Equal("", KXByteBufferPool.DumpAlives());

        stream = Digits(" ");
        Assert.Equal("KXPooledMemStream需要Takeout，必须设置Owner", Assert.Throws<InvalidOperationException>(() => stream.TakeOut()).Message);
        Assert.Equal("0123456789"u8.ToArray(), stream.ToArrayAndDispose());
        Assert.Equal("", KXByteBufferPool.DumpAlives());
    });

    /// <summary>Delivers what it is asked for in small pieces.</summary>
    private sealed class Trickle(byte[] bytes) : MemoryStream(bytes)
    {
        /// <summary>
        /// Both overloads are capped, so a reader that expects one call to fill its buffer fails
        /// whichever it uses.
        /// </summary>
        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, 3));
        public override int Read(Span<byte> buffer) => base.Read(buffer[..Math.Min(buffer.Length, 3)]);
    }

    /// <summary>
    /// The length is given apart from the text so that damaged data can be built. It counts bytes:
    /// three characters of three UTF-8 bytes make the 9 used below.
    /// </summary>
    private static byte[] WithLength(int length, string text) => [.. BitConverter.GetBytes(length), .. Encoding.UTF8.GetBytes(text)];

    [Theory]
    [InlineData(0, "")]
    [InlineData(9, "青岚谷")]
    [InlineData(100_000, null)]
    public void A_text_is_read_however_it_arrives(int length, string? text)
    {
        text ??= new string('x', length);
        Assert.Equal(text, new BinaryReader(new Trickle(WithLength(length, text))).ReadStringG());
    }

    /// <summary>
    /// Each length has its own static lambda that captures nothing. A new InlineData value needs
    /// its own arm, or the default would run int.MaxValue in its place.
    /// </summary>
    [Theory]
    [InlineData(5)]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public void A_damaged_length_takes_no_memory(int length) => FreshBase.Run(length switch
    {
        5 => static () => ReadDamaged(5),
        -1 => static () => ReadDamaged(-1),
        _ => static () => ReadDamaged(int.MaxValue),
    });

    private static void ReadDamaged(int length)
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var reader = new BinaryReader(new MemoryStream(WithLength(length, "abc")));
        Assert.Equal("数据损坏，读取字符串长度长度不足", Assert.Throws<Exception>(() => reader.ReadStringG()).Message);
        Assert.Equal("", KXByteBufferPool.DumpAlives());
        // The claimed length must be checked against the stream before a buffer of that size is
        // rented.
        Assert.True(ByteBufferPoolStatus.MaxProvideSize < 100_000);
    }

    [Fact]
    public void Copies_end_at_their_limit()
    {
        var source = new MemoryStream(new byte[100]);
        // Takes 4, 4 and 2 bytes: the last read must be cut short, so that the source stops at 10
        // and not at 12.
        Assert.Equal(10, source.DumpTo(Stream.Null, new byte[4], 10));
        Assert.Equal(10, source.Position);
        Assert.Equal(0, source.DumpTo(Stream.Null, []));
        Assert.Equal(90, source.DumpToByAP(Stream.Null));
    }

    [Fact]
    public void Streams_are_read_to_their_end()
    {
        var bytes = Mini.CreateRandomBytes(50_000, 50_001);
        Assert.Equal(bytes, new Trickle(bytes).ReadToEnd());
        Assert.Equal(bytes, new Trickle(bytes).ReadFullyG());
        Assert.Equal("bufferSize", Assert.Throws<ArgumentOutOfRangeException>(() => Stream.Null.ReadFullyG(0)).ParamName);
        Assert.Equal("Buffer has length of 0", Assert.Throws<ArgumentException>(() => Stream.Null.ReadFullyG([])).Message);
        Assert.Equal("青岚谷", "青岚谷".GenerateStreamFromString().Load2String(Encoding.UTF8));

        var copy = new MemoryStream();
        new BinaryReader(new Trickle(bytes)).DumpTo(new BinaryWriter(copy));
        Assert.Equal(bytes, copy.ToArray());
    }

    [Fact]
    public void Text_is_read_by_lines_and_written_as_ascii()
    {
        var stream = "\uFEFFa\r\nb\n\nc".GenerateStreamFromString();
        Assert.Equal(["a", "b", "", "c"], stream.ReadLines(Encoding.UTF8));
        Assert.False(stream.CanRead);
        Assert.Equal(["a", "b"], "a\rb\n".SplitToLines());
        Assert.Empty(((string?)null).SplitToLines());
        // A four-byte length of 3 comes first; the character outside ASCII turns into a question
        // mark.
        Assert.Equal([3, 0, 0, 0, (byte)'a', (byte)'?', (byte)'b'], ((MemoryStream)new MemoryStream().WriteASCII("a谷b")).ToArray());
    }
}

public sealed class ByteSliceTests
{
    private static BufferFromPool Slice(params ReadOnlySpan<byte> bytes)
    {
        var slice = BufferFromPool.Rent("test", 4);
        slice.Append(bytes);
        return slice;
    }

    [Fact]
    public void It_takes_in_bytes_behind_the_used_range()
    {
        var slice = BufferFromPool.Rent("test", 2);
        Assert.Equal(0, slice.Size);
        Assert.Same(slice.ToArray, slice.ToArray);
        slice.AppendIntAsBitConverter(1);
        // Skips 1, 0 and 0 of the four little-endian bytes, leaving one 0. Adding 7, nothing, two
        // bytes and 100 more gives 1 + 1 + 2 + 100 = 104.
        slice.Forward(3);
        slice.Append(7);
        slice.Append(null, 0, 0);
        slice.Append([1, 2, 3, 4], 1, 2);
        slice.Append(new byte[100]);
        Assert.Equal([0, 7, 2, 3, 0], slice.ToArray[..5]);
        Assert.Equal((3, 104), (slice.Index, slice.Size));
        Assert.Equal("BufferFromPool.Forward越界", Assert.Throws<Exception>(() => slice.Forward(105)).Message);
        slice.Forward(104);
        Assert.Equal((107, 0), (slice.Index, slice.Size));
        slice.Return();
    }

    [Fact]
    public void Moving_to_the_front_leaves_nothing_behind()
    {
        var slice = Slice(1, 2, 3, 4, 5);
        slice.Forward(2);
        slice.MoveToBegin();
        Assert.Equal([3, 4, 5, 0, 0], slice.Data![..5]);
        Assert.Equal((0, 3, (byte)4), (slice.Index, slice.Size, slice[1]));
        slice.Return();
    }

    [Fact]
    public void An_array_has_one_holder_at_a_time() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var a = Slice(1, 2);
        // Forces a larger array. The old one must go back, or the owner test would remain in the
        // totals.
        a.EnsureFree(1000);
        var b = BufferFromPool.ChangeOwner(ref a, "B");
        Assert.Null(a.Data);
        a.Return();
        Assert.Equal("B:1", KXByteBufferPool.DumpAlives());

        var c = Slice(3);
        var both = BufferFromPool.CombineAndDispose("both", ref b, ref c);
        Assert.Equal("both:1", KXByteBufferPool.DumpAlives());
        Assert.Equal([1, 2, 3], both.ToArrayAndDispose());
        both.Dispose();

        var empty = BufferFromPool.Rent("none", 0);
        var other = BufferFromPool.ChangeOwner(ref empty, "other");
        other = BufferFromPool.CombineAndDispose("all", ref other, ref empty);
        Assert.Null(other.Data);
        Assert.Equal("", KXByteBufferPool.DumpAlives());
    });

    [Fact]
    public void Parts_of_arrays_are_copied_within_their_bounds()
    {
        Assert.Equal([2, 3], new[] { 1, 2, 3 }.SliceG(1));
        Assert.Equal([2], new[] { 1, 2, 3 }.SliceG(1, 1));
        Assert.Empty(((int[]?)null).SliceG(0, 0));
        Assert.Throws<ArgumentOutOfRangeException>(() => new[] { 1 }.SliceG(2));
        Assert.Throws<ArgumentOutOfRangeException>(() => new[] { 1 }.SliceG(1, 1));
    }

    private sealed class CountingPool : ArrayPool<byte>
    {
        public int Out;

        public override byte[] Rent(int minimumLength)
        {
            Out++;
            // The surplus of 3 exposes code that takes the array's length for the requested size.
            return new byte[minimumLength + 3];
        }

        public override void Return(byte[] array, bool clearArray = false) => Out--;
    }

    [Fact]
    public void A_buffer_gives_back_what_it_rented_and_only_that()
    {
        var pool = new CountingPool();
        var buffer = pool.CreateSBEx(4, [1, 2, 3], 1, 2, "state");
        // Four free bytes in front plus two copied from offset 1 make 6, with 2 and 3 at indexes 4
        // and 5.
        Assert.Equal((6, 2, 3, "state"), (buffer.Size, buffer.Data![4], buffer.Data[5], buffer.State));
        buffer.Dispose();
        buffer.Dispose();
        // Out would be -1 if the second Dispose returned the array again.
        Assert.Equal((0, 0, null, null), (pool.Out, buffer.Size, buffer.Data, buffer.State));

        byte[] lent = [1, 2, 3];
        buffer.Reset(lent, 1, 2, "lent");
        Assert.Equal([2, 3], buffer.GetCommonBytes());
        // The lent array did not come from the pool, so the reset must neither return nor clear
        // it.
        buffer.ResetBeforeReturnToPool();
        Assert.Equal(0, pool.Out);
        Assert.Equal([1, 2, 3], lent);
    }
}
