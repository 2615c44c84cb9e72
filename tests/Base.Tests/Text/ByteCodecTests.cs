/*
 * Checks the byte-level helpers: BinOp for numbers, texts and endpoints in a buffer, the stream
 * readers, the CRC, digests, length-prefixed frames and code points. The BinOp writers take an
 * offset and return the size written, and the readers can advance an offset by reference, so calls
 * can be chained through one buffer. OneByOne stands for a stream that delivers a byte at a time.
 */
using System.Net;

namespace Base.Tests.Text;

public sealed class ByteCodecTests
{
    private static readonly byte[] oneToNine = "123456789"u8.ToArray();

    public static TheoryData<string, Func<byte[], int, int>> Written() => new()
    {
        { "1234", (p, at) => BinOp.EncodeUShort(0x1234, p, at) },
        { "000102", (p, at) => BinOp.EncodeU24(0xAA000102, p, at) },
        { "FFFFFFFE", (p, at) => BinOp.EncodeInt(-2, p, at) },
        { "FFFFFFFE", (p, at) => BinOp.EncodeUInt(0xFFFFFFFE, p, at) },
        { "0000000000000001", (p, at) => BinOp.EncodeLong(1, p, at) },
        { "FFFFFFFFFFFFFFFF", (p, at) => BinOp.EncodeULong(ulong.MaxValue, p, at) },
        { "01000000", (p, at) => BinOp.EncodeIntAsBitConverter(1, p, at) },
        { "00000000", (p, at) => BinOp.EncodeString("", p, at) },
        { "FFFFFFFF", (p, at) => BinOp.EncodeString(null, p, at) },
        { "00000003E8B0B7", (p, at) => BinOp.EncodeString("谷", p, at) },
        { "0000000A312E322E332E343A3536", (p, at) => BinOp.EncodeIPEndPoint(new(IPAddress.Parse("1.2.3.4"), 56), p, at) },
    };

    [Theory, MemberData(nameof(Written))]
    public void Values_are_written_in_network_order(string hex, Func<byte[], int, int> write)
    {
        var bytes = new byte[40];
        var size = write(bytes, 3);
        // Writing starts at 3, so the three zeros before and the one after show that no
        // neighbouring byte was touched.
        Assert.Equal("000000" + hex + "00", bytes.ToHex(0, 3 + size + 1));
    }

    [Fact]
    public void Values_are_read_one_behind_the_other()
    {
        var bytes = new byte[200];
        var end = BinOp.EncodeUShort(0xFEDC, bytes, 0);
        end += BinOp.EncodeInt(int.MinValue, bytes, end);
        end += BinOp.EncodeString("青岚谷", bytes, end);
        end += BinOp.EncodeString(null, bytes, end);
        var address = new IPEndPoint(IPAddress.Parse("fe80::1"), 6000);
        end += BinOp.EncodeIPEndPoint(address, bytes, end);
        end += BinOp.EncodeString("1.2.3.4:x", bytes, end);
        var at = 0;
        Assert.Equal(0xFEDC, BinOp.DecodeUShort(bytes, ref at));
        Assert.Equal(int.MinValue, BinOp.DecodeInt(bytes, ref at));
        Assert.Equal("青岚谷", BinOp.DecodeString(bytes, ref at));
        Assert.Null(BinOp.DecodeString(bytes, ref at));
        Assert.Equal(address, BinOp.DecodeIPEndPoint(bytes, ref at, noThrow: false));
        // Here at is passed by value and stays on the bad text, so the next line can read it
        // again. That call returns null but still moves past the text, which the comparison with
        // end proves.
        Assert.Throws<FormatException>(() => BinOp.DecodeIPEndPoint(bytes, at, noThrow: false));
        Assert.Null(BinOp.DecodeIPEndPoint(bytes, ref at, noThrow: true));
        Assert.Equal(end, at);

        Assert.Equal(0x010203u, BinOp.DecodeU24([9, 1, 2, 3], 1));
        BinOp.EncodeLong(-3, bytes, 1);
        // The bits of -3 read as unsigned are 2^64 - 3, which is ulong.MaxValue - 2.
        Assert.Equal((-3L, ulong.MaxValue - 2), (BinOp.DecodeLong(bytes, 1), BinOp.Decodeulong(bytes, 1)));
    }

    /// <summary>
    /// The first length is int.MaxValue with one byte of data behind it. The second is
    /// int.MinValue, negative but not the -1 that means null.
    /// </summary>
    [Theory]
    [InlineData("7FFFFFFF41")]
    [InlineData("8000000041")]
    public void A_length_beyond_the_data_is_an_error(string hex) =>
        Assert.ThrowsAny<ArgumentException>(() => BinOp.DecodeString(Convert.FromHexString(hex), 0));

    /// <summary>Streams may deliver less than they are asked for.</summary>
    private sealed class OneByOne(byte[] bytes) : MemoryStream(bytes)
    {
        /// <summary>
        /// Both overloads are limited, since a reader may use either. Math.Min keeps a request for
        /// zero bytes at zero.
        /// </summary>
        public override int Read(Span<byte> buffer) => base.Read(buffer[..Math.Min(1, buffer.Length)]);
        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(1, count));
    }

    [Fact]
    public void Numbers_and_texts_are_read_from_slow_streams()
    {
        var stream = new MemoryStream();
        stream.WriteIntG(-5_000_000);
        stream.Write("青岚谷"u8);
        var slow = new OneByOne(stream.ToArray());
        Assert.Equal(-5_000_000, slow.ReadIntG());
        Assert.Equal("青岚谷", slow.FromUtf8BytesG());
        // When the stream ends early, the missing low bytes count as zero and nothing is thrown.
        Assert.Equal(0x01020000, new OneByOne([1, 2]).ReadIntG());
    }

    [Fact]
    public void Packets_are_checked()
    {
        // The sevens lie outside the range of offset 1 and length 9 and must not affect the
        // result.
        Assert.Equal(0xA1, GCRC8.Calc([7, .. oneToNine, 7], 1, 9));
        Assert.Equal(0, GCRC8.Calc(oneToNine, 3, 0));
        Assert.Throws<IndexOutOfRangeException>(() => GCRC8.Calc(oneToNine, 3, 7));
    }

    [Fact]
    public void Digests_and_frames_have_their_form()
    {
        Assert.Equal("90-01-50-98-3C-D2-4F-B0-D6-96-3F-7D-28-E1-7F-72", "abc".MD5());
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", "abc".MD5G(isA: false));
        Assert.Equal("a, b, 中".MD5G(), new[] { "中", "b", "a" }.SortThenMD5G());
        Assert.Equal("0300000001FF02", new byte[] { 1, 255, 2 }.ToNetBytesG().ToHex());
        Assert.Equal("020000003432", 42.ToNetStringBytesG().ToHex());
    }

    [Fact]
    public void Code_points_become_texts()
    {
        Assert.Equal("\uD83D\uDE00", 0x1F600.ConvertFromUtf32());
        Assert.Equal("\uD800", 0xD800.ConvertFromUtf32());
        Assert.Throws<ArgumentOutOfRangeException>(() => (-1).ConvertFromUtf32());
        Assert.Throws<ArgumentOutOfRangeException>(() => 0x110000.ConvertFromUtf32());
    }
}
