/*
 * Checks the string codecs with their shared table of texts, and further the binary helpers and
 * JsonHelper. In the codec tests, Write and Read wrap one call each and add guard bytes around the
 * data. A StringInternLib passed as state lets a codec write a text from the table as its index,
 * and the decorators count what passed as text and what as index. A null state turns the table
 * off.
 */
using System.Net;

namespace Base.Tests.Text;

public sealed class StrCodecTests
{
    private static readonly ISimpelEncoding[] codecs =
        [UTF8Simple.Instance, UTF8SimpleWithCharArrayPool.Instance, UTF16Simple.Instance, RawEncodingDevonly.TheOne];

    /// <summary>
    /// Holds "#0" to "#65536", so that its last place is the first one that no longer fits into two
    /// bytes.
    /// </summary>
    private static readonly List<string> table = [.. Enumerable.Range(0, 65_537).Select(i => "#" + i)];

    /// <summary>
    /// Writes at offset 1 into a buffer two bytes larger than the predicted size. The size must be
    /// met exactly and both outer bytes must stay zero; the OR of the two is zero only then.
    /// </summary>
    private static byte[] Write(ISimpleStrSer ser, string text, object? state)
    {
        var size = ser.GetByteCount(text, state);
        var bytes = new byte[size + 2];
        Assert.Equal(size, ser.GetBytes(text, bytes, 1, size, state));
        Assert.Equal(0, bytes[0] | bytes[^1]);
        return bytes[1..^1];
    }

    /// <summary>
    /// The nines on both sides make a decoder that ignores its offset or length return a wrong
    /// text.
    /// </summary>
    private static string Read(ISimpleStrDeSer deser, byte[] bytes, object? state) =>
        deser.GetString([9, .. bytes, 9], 1, bytes.Length, state);

    [Fact]
    public void Texts_come_back()
    {
        const string plain = "0123456789abcdefghij";
        // The last two rows cover plain texts of 1 to 20 characters and one non-ASCII letter at
        // each of the places 0 to 11, so that a fast path for ASCII is left at different points.
        string[] texts =
        [
            "a", "青岚谷", "𠮷野家 naïve", new('谷', 300), new('x', 3000), "a\0b",
            .. Enumerable.Range(1, plain.Length).Select(static length => plain[..length]),
            .. Enumerable.Range(0, 12).Select(static place => plain[..12].Insert(place, "é")),
        ];
        // None of the texts is in this table, so they have to be written in full even when a table
        // is given.
        var lib = new StringInternLib(["other"], deserOnly: false);
        foreach (var codec in codecs)
            foreach (var text in texts)
                foreach (var state in new object?[] { null, lib })
                    Assert.Equal(text, Read(new StrDeSerCountDecor(codec), Write(new StrSerCountDecor(codec), text, state), state));
    }

    /// <summary>
    /// The word form uses 1 or 3 bytes, lowest first: 256 is 00 01 00. Its odd length cannot belong
    /// to a text with two bytes per character. The UTF-8 form puts a zero byte in front and then as
    /// many bytes as needed: 256 is 00 followed by 00 01.
    /// </summary>
    [Theory]
    [InlineData(0, "00", "0000")]
    [InlineData(255, "FF", "00FF")]
    [InlineData(256, "000100", "000001")]
    [InlineData(65_535, "FFFF00", "00FFFF")]
    [InlineData(65_536, "000001", "00000001")]
    public void Texts_of_the_table_are_written_as_their_place(int place, string word, string utf8)
    {
        // Writer and reader have separate libraries over the same list, as a library made with
        // deserOnly cannot look up an index.
        var writing = new StringInternLib(table, deserOnly: false);
        var reading = new StringInternLib(table, deserOnly: true);
        foreach (var codec in codecs)
        {
            var ser = new StrSerCountDecor(codec);
            var bytes = Write(ser, table[place], writing);
            Assert.Equal(codec.Word ? word : utf8, Convert.ToHexString(bytes));
            Assert.Equal(0, ser.SerStrCount);

            var deser = new StrDeSerCountDecor(codec);
            // The reader returns the string object of the table itself and builds no copy.
            Assert.Same(table[place], Read(deser, bytes, reading));
            Assert.Equal($"字符串[0个 0字节] 索引串[1 {bytes.Length}字节]", deser.InfoEx);
        }
    }

    /// <summary>
    /// 0xFFFFFF is the last place that fits into three bytes. The next one needs four, which gives
    /// 5 in UTF-8 with its leading zero; the word form also takes 5 and so stays odd.
    /// </summary>
    [Theory]
    [InlineData(0xFFFFFF, 3, 4)]
    [InlineData(0x1000000, 5, 5)]
    public void Far_places_need_more_bytes(int place, int word, int utf8) => Assert.Equal(
        (word, utf8), (StringInternLib.IndexLen(place, word: true), StringInternLib.IndexLen(place, word: false)));

    [Fact]
    public void A_repeated_text_has_its_first_place() =>
        Assert.Equal(1, new StringInternLib(["a", "b", "c", "b"], deserOnly: false).GetIndex("b"));

    [Fact]
    public void Damaged_indexes_and_wrong_uses_are_errors()
    {
        // With two entries only the places 0 and 1 are valid, so 2 is the first bad index, and
        // four FF bytes read as -1 cover the negative side.
        var lib = new StringInternLib(["a", "b"], deserOnly: true);
        void Fails(string message, Func<object?> call) => Assert.Equal(message, Assert.Throws<Exception>(call).Message);
        Fails("反序列化失败：统一字符串索引不正确[2 VS 2]", () => lib.TryGetString([2], 0, 1, word: true));
        Fails("反序列化失败：统一字符串索引不正确[-1 VS 2]", () => lib.TryGetString([0, 255, 255, 255, 255], 0, 5, word: false));
        Fails("统一字符串损坏[2>=2]", () => lib.GetStr(2));
        Fails("程序编写错误RawEncodingInternInfo构造时仅仅支持反序列化", () => lib.GetIndex("a"));
        // Two characters need four bytes in the raw form, so a stated size of 3 is rejected.
        Fails("编程错误：GetBytes的理论值不是StrLen*2", () => RawEncodingDevonly.TheOne.GetBytes("ab", new byte[9], 0, 3, null));
    }

    /// <summary>It would come back as the text at place 'a'.</summary>
    [Fact]
    public void Utf8_that_looks_like_an_index_is_refused()
    {
        var lib = new StringInternLib(["a"], deserOnly: false);
        var ser = new StrSerCountDecor(UTF8Simple.Instance);
        // The bytes would be 00 61, the UTF-8 form of index 97. The text is refused while its size
        // is computed, before anything is written.
        Assert.Throws<Exception>(() => ser.GetByteCount("\0a", lib));
        // A single zero byte has no index behind it and therefore stays a text. Without a table,
        // as in the last line, "\0a" is allowed as well.
        Assert.Equal("\0", Read(new StrDeSerCountDecor(UTF8Simple.Instance), Write(ser, "\0", lib), lib));
        Assert.Equal(2, ser.GetByteCount("\0a", null));
    }

    [Fact]
    public void Half_a_surrogate_pair_ends_the_raw_form()
    {
        // The same serializer is used throughout, because the switch from RAW to UTF16 lasts. The
        // valid text must therefore come first.
        var ser = new StrSerCountDecor(new SafeRawSer());
        Assert.Equal("青𠮷", Read(RawEncodingDevonly.TheOne, Write(ser, "青𠮷", null), null));
        Assert.Equal((StrSerCountDecor.SerTypeEnum.RAW, "快编码✓"), (ser.SerType, ser.Info));

        // The lone surrogate makes the serializer change to UTF-16, where it is replaced by
        // U+FFFD. Both texts have three chars, as 𠮷 takes two, which gives the 12 bytes reported
        // below.
        Assert.Equal("a\uFFFDb", Read(UTF16Simple.Instance, Write(ser, "a\uD800b", null), null));
        Assert.Equal((StrSerCountDecor.SerTypeEnum.UTF16, "快编码失败"), (ser.SerType, ser.Info));
        Assert.Equal("写串数[2] 12字节", ser.InfoEx);

        // The raw codec used directly does not check the text and brings the lone surrogate back
        // unchanged.
        Assert.Equal("a\uD800b", Read(RawEncodingDevonly.TheOne, Write(RawEncodingDevonly.TheOne, "a\uD800b", null), null));
    }

    [Fact]
    public void Repeated_texts_are_listed_by_frequency()
    {
        // The folder "deep" does not exist yet, so Dump has to create it.
        var file = Path.Combine(Directory.CreateTempSubdirectory("base-tests").FullName, "deep", "texts.txt");
        using var collector = new KXInternCollector { EnableCount = true };
        var first = new string("a\nb");
        Assert.Same(first, collector.Intern(first));
        // Copying the characters gives an equal text in another object. Intern then swaps the
        // reference for the first object and returns true.
        var second = new string("a\nb".AsSpan());
        Assert.True(collector.Intern(ref second));
        Assert.Same(first, second);
        foreach (var one in new[] { "once", "c", "c", "c" })
            collector.Intern(one);
        KXInternCollector.Dump(collector, file, createList: true, out var texts, FailBackLogger.Instance);
        // "once" was seen a single time and is left out; the others are ordered by falling count.
        // The list keeps the real line break, while the file shows it as * so that each text stays
        // on one line.
        Assert.Equal(["c", "a\nb"], texts!);
        Assert.Equal(["3\tc", "2\ta*b"], File.ReadAllLines(file));
        // A null collector yields no list and removes the file left by the dump before.
        KXInternCollector.Dump(null, file, createList: true, out texts, FailBackLogger.Instance);
        Assert.Null(texts);
        Assert.False(File.Exists(file));
    }
}

public sealed class ByteCodecTests
{
    /// <summary>
    /// The digits 1 to 9 are the customary check input for CRC functions.
    /// </summary>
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
        // The buffer leaves room for the longest row, 14 bytes from offset 3, and for the byte
        // checked behind it.
        var bytes = new byte[40];
        var size = write(bytes, 3);
        Assert.Equal("000000" + hex + "00", bytes.ToHex(0, 3 + size + 1));
    }

    [Fact]
    public void Values_are_read_one_behind_the_other()
    {
        var bytes = new byte[200];
        // Each writer returns its size, so end is always the offset of the next value. The reads
        // below must follow the same order.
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
        Assert.Throws<FormatException>(() => BinOp.DecodeIPEndPoint(bytes, at, noThrow: false));
        Assert.Null(BinOp.DecodeIPEndPoint(bytes, ref at, noThrow: true));
        Assert.Equal(end, at);

        // Reading at offset 1 skips the 9.
        Assert.Equal(0x010203u, BinOp.DecodeU24([9, 1, 2, 3], 1));
        BinOp.EncodeLong(-3, bytes, 1);
        Assert.Equal((-3L, ulong.MaxValue - 2), (BinOp.DecodeLong(bytes, 1), BinOp.Decodeulong(bytes, 1)));
    }

    [Theory]
    [InlineData("7FFFFFFF41")]
    [InlineData("8000000041")]
    public void A_length_beyond_the_data_is_an_error(string hex) =>
        Assert.ThrowsAny<ArgumentException>(() => BinOp.DecodeString(Convert.FromHexString(hex), 0));

    /// <summary>Streams may deliver less than they are asked for.</summary>
    private sealed class OneByOne(byte[] bytes) : MemoryStream(bytes)
    {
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
        // The number has consumed its four bytes, so this reads what is left, up to the end of the
        // stream. One byte per read also splits each three-byte character.
        Assert.Equal("青岚谷", slow.FromUtf8BytesG());
        Assert.Equal(0x01020000, new OneByOne([1, 2]).ReadIntG());
    }

    [Fact]
    public void Packets_are_checked()
    {
        Assert.Equal(0xA1, GCRC8.Calc([7, .. oneToNine, 7], 1, 9));
        // An empty range gives 0. In the next line, offset 3 and length 7 reach index 9, one past
        // the end.
        Assert.Equal(0, GCRC8.Calc(oneToNine, 3, 0));
        Assert.Throws<IndexOutOfRangeException>(() => GCRC8.Calc(oneToNine, 3, 7));
    }

    [Fact]
    public void Digests_and_frames_have_their_form()
    {
        Assert.Equal("90-01-50-98-3C-D2-4F-B0-D6-96-3F-7D-28-E1-7F-72", "abc".MD5());
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", "abc".MD5G(isA: false));
        // The texts are sorted and joined with ", " before hashing, so their order in the array
        // does not matter.
        Assert.Equal("a, b, 中".MD5G(), new[] { "中", "b", "a" }.SortThenMD5G());
        // The frame begins with the length as four bytes, lowest first. A number is framed as its
        // decimal text, so 42 becomes the two bytes 34 32.
        Assert.Equal("0300000001FF02", new byte[] { 1, 255, 2 }.ToNetBytesG().ToHex());
        Assert.Equal("020000003432", 42.ToNetStringBytesG().ToHex());
    }

    [Fact]
    public void Code_points_become_texts()
    {
        // 0x1F600 less 0x10000 is 0xF600. Its upper ten bits, 0x3D, give D83D and its lower ten,
        // 0x200, give DE00.
        Assert.Equal("\uD83D\uDE00", 0x1F600.ConvertFromUtf32());
        // Half a surrogate pair is passed through here, whereas char.ConvertFromUtf32 would throw.
        Assert.Equal("\uD800", 0xD800.ConvertFromUtf32());
        Assert.Throws<ArgumentOutOfRangeException>(() => (-1).ConvertFromUtf32());
        Assert.Throws<ArgumentOutOfRangeException>(() => 0x110000.ConvertFromUtf32());
    }
}

public sealed class JsonHelperTests
{
    private sealed class Order
    {
        public string? Name { get; set; }
        public int Level { get; set; }
        public int[]? Items { get; set; }
    }

    [Fact]
    public void Texts_become_members_and_can_t_add_others()
    {
        // The type decides how a text is written: "[1,2]" becomes an array because Items is one.
        // Level stays a quoted string although it is an int, and a key without a matching member
        // is kept as a string.
        Assert.Equal(
            """{"Name":"x","Level":"3","Items":[1,2],"Other":"青"}""",
            JsonHelper.ConvertToJson(
                typeof(Order), new Dictionary<string, string> { ["Name"] = "x", ["Level"] = "3", ["Items"] = "[1,2]", ["Other"] = "青" }));
        // The quotes and the final backslash in the value are escaped, so the whole text remains
        // the value of Name and no Level member appears.
        Assert.Equal(
            """{"Name":"x\",\"Level\":\"9\\"}""",
            JsonHelper.ConvertToJson(typeof(Order), new Dictionary<string, string> { ["Name"] = "x\",\"Level\":\"9\\" }));
    }
}
