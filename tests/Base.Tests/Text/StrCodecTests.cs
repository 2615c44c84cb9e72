/*
 * Checks how the codecs turn strings into bytes and back, with and without a StringInternLib as
 * state. With a library, a text found in its table is written as its place there, otherwise its
 * characters are written. Write and Read wrap the calls with padding bytes so that offsets and
 * sizes are tested too, and the CountDecor wrappers record what was written or read. Both sides
 * must use the same table, since a place has no meaning without it.
 */
namespace Base.Tests.Text;

public sealed class StrCodecTests
{
    private static readonly ISimpelEncoding[] codecs =
        [UTF8Simple.Instance, UTF8SimpleWithCharArrayPool.Instance, UTF16Simple.Instance, RawEncodingDevonly.TheOne];

    /// <summary>
    /// Places run from 0 to 65,536, so the last one no longer fits into two bytes.
    /// </summary>
    private static readonly List<string> table = [.. Enumerable.Range(0, 65_537).Select(i => "#" + i)];

    private static byte[] Write(ISimpleStrSer ser, string text, object? state)
    {
        // The size is asked for first and must equal what GetBytes then writes. Writing starts at
        // offset 1, leaving a spare byte at both ends.
        var size = ser.GetByteCount(text, state);
        var bytes = new byte[size + 2];
        Assert.Equal(size, ser.GetBytes(text, bytes, 1, size, state));
        // The OR is zero only if both spare bytes are untouched, so a write outside the window
        // fails here.
        Assert.Equal(0, bytes[0] | bytes[^1]);
        return bytes[1..^1];
    }

    private static string Read(ISimpleStrDeSer deser, byte[] bytes, object? state) =>
        deser.GetString([9, .. bytes, 9], 1, bytes.Length, state);

    [Fact]
    public void Texts_come_back()
    {
        const string plain = "0123456789abcdefghij";
        // Prefixes of 1 to 20 characters cover short lengths, and "é" at each of 12 places moves
        // the non-ASCII character through an ASCII text.
        string[] texts =
        [
            "a", "青岚谷", "𠮷野家 naïve", new('谷', 300), new('x', 3000), "a\0b",
            .. Enumerable.Range(1, plain.Length).Select(static length => plain[..length]),
            .. Enumerable.Range(0, 12).Select(static place => plain[..12].Insert(place, "é")),
        ];
        // None of the texts is in this table, so they are written as characters even with a
        // library.
        var lib = new StringInternLib(["other"], deserOnly: false);
        foreach (var codec in codecs)
            foreach (var text in texts)
                foreach (var state in new object?[] { null, lib })
                    Assert.Equal(text, Read(new StrDeSerCountDecor(codec), Write(new StrSerCountDecor(codec), text, state), state));
    }

    /// <summary>
    /// A word codec uses one byte up to 255, then three with the low byte first: 256 is 00 01 00.
    /// The others put a zero byte before the shortest low-first form: 256 is 00, then 00 01.
    /// </summary>
    [Theory]
    [InlineData(0, "00", "0000")]
    [InlineData(255, "FF", "00FF")]
    [InlineData(256, "000100", "000001")]
    [InlineData(65_535, "FFFF00", "00FFFF")]
    [InlineData(65_536, "000001", "00000001")]
    public void Texts_of_the_table_are_written_as_their_place(int place, string word, string utf8)
    {
        var writing = new StringInternLib(table, deserOnly: false);
        var reading = new StringInternLib(table, deserOnly: true);
        foreach (var codec in codecs)
        {
            var ser = new StrSerCountDecor(codec);
            var bytes = Write(ser, table[place], writing);
            Assert.Equal(codec.Word ? word : utf8, Convert.ToHexString(bytes));
            Assert.Equal(0, ser.SerStrCount);

            var deser = new StrDeSerCountDecor(codec);
            // The reader returns the table's own string, not an equal copy.
            Assert.Same(table[place], Read(deser, bytes, reading));
            Assert.Equal($"字符串[0个 0字节] 索引串[1 {bytes.Length}字节]", deser.InfoEx);
        }
    }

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
        var lib = new StringInternLib(["a", "b"], deserOnly: true);
        void Fails(string message, Func<object?> call) => Assert.Equal(message, Assert.Throws<Exception>(call).Message);
        Fails("反序列化失败：统一字符串索引不正确[2 VS 2]", () => lib.TryGetString([2], 0, 1, word: true));
        // After the zero byte, four FF bytes read as a signed number give -1, which must be
        // refused like a place that is too high.
        Fails("反序列化失败：统一字符串索引不正确[-1 VS 2]", () => lib.TryGetString([0, 255, 255, 255, 255], 0, 5, word: false));
        Fails("统一字符串损坏[2>=2]", () => lib.GetStr(2));
        Fails("程序编写错误RawEncodingInternInfo构造时仅仅支持反序列化", () => lib.GetIndex("a"));
        Fails("编程错误：GetBytes的理论值不是StrLen*2", () => RawEncodingDevonly.TheOne.GetBytes("ab", new byte[9], 0, 3, null));
    }

    /// <summary>It would come back as the text at place 'a'.</summary>
    [Fact]
    public void Utf8_that_looks_like_an_index_is_refused()
    {
        var lib = new StringInternLib(["a"], deserOnly: false);
        var ser = new StrSerCountDecor(UTF8Simple.Instance);
        // In UTF-8 this text is 00 61, the same bytes as place 97. A lone zero is one byte and
        // can't be confused, and without a library there are no places.
        Assert.Throws<Exception>(() => ser.GetByteCount("\0a", lib));
        Assert.Equal("\0", Read(new StrDeSerCountDecor(UTF8Simple.Instance), Write(ser, "\0", lib), lib));
        Assert.Equal(2, ser.GetByteCount("\0a", null));
    }

    [Fact]
    public void Half_a_surrogate_pair_ends_the_raw_form()
    {
        var ser = new StrSerCountDecor(new SafeRawSer());
        Assert.Equal("青𠮷", Read(RawEncodingDevonly.TheOne, Write(ser, "青𠮷", null), null));
        Assert.Equal((StrSerCountDecor.SerTypeEnum.RAW, "快编码✓"), (ser.SerType, ser.Info));

        // The unpaired half can't be kept by the safe serializer, so it becomes U+FFFD and the
        // recorded type changes from RAW to UTF16.
        Assert.Equal("a\uFFFDb", Read(UTF16Simple.Instance, Write(ser, "a\uD800b", null), null));
        Assert.Equal((StrSerCountDecor.SerTypeEnum.UTF16, "快编码失败"), (ser.SerType, ser.Info));
        // Both texts have three UTF-16 units, so 6 + 6 bytes.
        Assert.Equal("写串数[2] 12字节", ser.InfoEx);

        Assert.Equal("a\uD800b", Read(RawEncodingDevonly.TheOne, Write(RawEncodingDevonly.TheOne, "a\uD800b", null), null));
    }
}
