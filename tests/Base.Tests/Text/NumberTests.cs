using System.Globalization;
using System.Text;

namespace Base.Tests.Text;

public sealed class NumberParsingTests
{
    /// <summary>The three views of one text must agree; each has something around it that isn't part of the number.</summary>
    private static T Read<T>(string text, Func<BufferInBuffer, T> bytes, Func<CharBufferSlice, T> chars, Func<StrInStr, T> str)
    {
        var around = "7" + text + "7";
        var value = bytes(new(around.ToUtf8BytesG(), 1, text.Length));
        Assert.Equal(value, chars(new(around.ToCharArray(), 1, text.Length)));
        Assert.Equal(value, str(new(around, 1, text.Length)));
        return value;
    }

    private static int Int(string text) =>
        Read(text, one => one.ToInt(), one => one.ToInt(), one => one.ToInt());

    private static double Double(string text) =>
        Read(text, one => one.ToDouble(), one => one.ToDouble(), one => one.ToDouble());

    [Theory]
    [InlineData("")]
    [InlineData("de-DE")]
    public void Numbers_come_back_whatever_the_culture(string culture) => Culture.Run(culture, () =>
    {
        var random = new Random(5);
        for (var i = 0; i < 3000; i++)
        {
            var number = random.Next(int.MinValue, int.MaxValue) >> random.Next(32);
            var text = number.ToString(CultureInfo.InvariantCulture);
            Assert.Equal(number, Int(text));
            Assert.Equal(number, Double(text));

            var real = (random.NextDouble() - 0.5) * Math.Pow(10, random.Next(-8, 20));
            var places = "F" + random.Next(12);
            foreach (var form in new[] { "R", places })
            {
                text = real.ToString(form, CultureInfo.InvariantCulture);
                Assert.Equal(double.Parse(text, CultureInfo.InvariantCulture), Double(text));
            }
        }
    });

    [Theory]
    [InlineData("", 0)]
    [InlineData("-", 0)]
    [InlineData(".", 0)]
    [InlineData(".5", 0.5)]
    [InlineData("-.5", -0.5)]
    [InlineData("+5.", 5)]
    [InlineData("3000000000", 3e9)]
    [InlineData("0.123456789012345", 0.123456789012345)]
    [InlineData("1.5e3", 1500)]
    [InlineData(" 2", 2)]
    public void Odd_forms_are_read(string text, double value) => Culture.Run("de-DE", () => Assert.Equal(value, Double(text)));

    [Fact]
    public void What_is_no_number_is_an_error()
    {
        foreach (var text in new[] { "12a", "+-1", "1.2", "谷" })
            Assert.Throws<FormatException>(() => new StrInStr(text).ToInt());
        Assert.Throws<FormatException>(() => new StrInStr("1.2.3").ToDouble());
        Assert.Throws<OverflowException>(() => new StrInStr("3000000000").ToInt());
    }

    [Theory]
    [InlineData("-12.5", true)]
    [InlineData("", true)]
    [InlineData("1.2.3", false)]
    [InlineData("1-", false)]
    public void Plain_numbers_are_recognised(string text, bool plain) =>
        Assert.Equal(plain, Read(text, one => one.IsDouble(), one => one.IsDouble(), one => one.IsDouble()));

    [Fact]
    public void Hexadecimal_digits_have_their_value() =>
        Assert.Equal(Enumerable.Range(0, 16).Concat(Enumerable.Range(10, 6)), "0123456789abcdefABCDEF".Select(c => c.HexToInt()));

    [Fact]
    public void Styles_say_what_a_number_may_have()
    {
        Assert.Equal(-7, " -7 ".AsSpan().ToInt32(NumberStyles.Integer));
        Assert.Equal(255u, new KXRange(1, 3).ToUInt32("#ff#", NumberStyles.HexNumber));
        Assert.Equal(1234.5f, "1,234.5".AsSpan().ToSingle(NumberStyles.Float | NumberStyles.AllowThousands));
        Assert.Equal(5, CharSpanConvertUtils.ToInt64(new KXStringSlice(new(1, 2), "a5"), NumberStyles.Integer));
        Assert.Throws<FormatException>(() => new KXRange(1, 1).ToInt32("a5", NumberStyles.Integer));
        Assert.Throws<OverflowException>(() => "2147483648".AsSpan().ToInt32(NumberStyles.Integer));
        foreach (var style in new[] { 516, 1024, int.MinValue })
            Assert.Throws<ArgumentException>(() => "1".AsSpan().ToInt32((NumberStyles)style));
        Assert.Throws<ArgumentException>(() => "1".AsSpan().ToDouble(NumberStyles.AllowHexSpecifier));
    }
}

public sealed class NumberTextTests
{
    [Fact]
    public void Small_numbers_are_shared()
    {
        foreach (var i in new[] { -128, -1, 0, 7, 10, 999 })
        {
            Assert.Equal(i.ToString(CultureInfo.InvariantCulture), i.ToStringG());
            Assert.Same(i.ToStringG(), i.ToStringG());
            Assert.Equal(i, i.ToBoxG());
            Assert.Same(i.ToBoxG(), i.ToBoxG());
        }
        foreach (var i in new[] { -129, 1000 })
        {
            Assert.Equal(i.ToString(CultureInfo.InvariantCulture), i.ToStringG());
            Assert.Equal(i, i.ToBoxG());
        }
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("A", true)]
    [InlineData("~", true)]
    [InlineData("\u007F", false)]
    [InlineData("é", false)]
    [InlineData("10", true)]
    [InlineData("07", false)]
    [InlineData("1x", false)]
    [InlineData("105", true)]
    [InlineData("-12", false)]
    [InlineData("1000", false)]
    public void Bytes_of_short_texts_are_recognised(string text, bool known)
    {
        var bytes = Encoding.UTF8.GetBytes("<" + text + ">");
        var size = bytes.Length - 2;
        Assert.Equal(known ? text : null, InitToStrExt.TryGetKnownString(bytes, 1, size));
        Assert.Equal(text, InitToStrExt.GetFromKnowOrUTF8(bytes, 1, size));
    }

    [Fact]
    public void Sizes_and_durations_read_well()
    {
        Assert.Equal("999B", 999.0.ToGMKBB());
        Assert.Equal("1.0KB", 1000L.ToGMKBB());
        Assert.Equal("1000.0KB", 1_023_999L.ToGMKBB());
        Assert.Equal("1000.0MB", 1_048_575_999UL.ToGMKBB());
        Assert.Equal("0.977GB", 1_048_576_000L.ToGMKBB());
        Assert.Equal("1.5GB", (1.5 * (1L << 30)).ToGMKBB());
        Assert.Equal("1,000GB", (1000L << 30).ToGMKBB());
        Assert.Equal("-2.0KB", (-2048).ToMBKBB());
        Assert.Equal("1.5兆", (3L << 19).ToMBKBB("兆", "千", "字节"));
        Assert.Equal("512.0Bps", 512.0.ToMBKBBps());
        Assert.Equal("2.3MBps", (2.25 * (1 << 20)).ToMBKBBps());
        Assert.Equal("1.5M", (1.5 * (1 << 20)).ToMStr());
        Assert.Equal(0.5f, (1 << 19).ToM());
        Assert.Equal("1.2345", 12_345.TicksToMS());
        Assert.Equal("+0.0000", 0L.TicksToMSWithSign());
        Assert.Equal("-1.5000", (-15_000L).TicksToMSWithSign());
    }

    [Theory]
    [InlineData("2kb", 2048)]
    [InlineData("100B", 100)]
    [InlineData("1.5MB", 3 << 19)]
    public void Size_texts_are_read(string text, long bytes) => Assert.Equal(bytes, text.FromMBKBB());

    [Fact]
    public void A_size_needs_a_unit() =>
        Assert.Equal("无法解析为LONG：[100K]", Assert.Throws<Exception>(() => "100k".FromMBKBB()).Message);
}

public sealed class IntExtensionTests
{
    [Fact]
    public void Extremes_are_kept()
    {
        var most = 5;
        Assert.Equal((5, 5), (3.Max(ref most), most));
        Assert.Equal((7, 7), (7.MaxWith(ref most), most));
        var least = 5L;
        Assert.Equal((3L, 3L), (3L.Min(ref least), least));
        Assert.Equal((2.5, 2), (2.5.Max(double.NaN), 5.Min(2)));
        Assert.Equal((10, 7, 1f), (5.Between(10, 1), 7.Between(1, 10), (-1f).Between(1, 2)));
        Assert.True(double.IsNaN(double.NaN.Between(0, 1)));
    }

    [Fact]
    public void Numbers_are_written_in_few_characters()
    {
        Assert.Equal(("ff", "12345", "Z", "10"), (255.ToHexG(16), 12345.ToHexG(2), 61.ToHexG(), 62.ToHexG()));
        Assert.Equal("10", 62.ToHexG(-1));
        Assert.Equal(("ffffffff", "lYGhA16ahyf"), ((-1).ToHexG(16), ulong.MaxValue.ToHexG()));
        Assert.Equal(("f8vdM0vd3eo9PtECeTX3yS", "oZzpHplz00aQ5qHuRYPYB"), ("abc".MD5ShortG(), "".MD5ShortG()));
        Assert.Equal("2oiumc3c4rjww1qombn5hxw53q", "abc".MD5ShortGSmall());
        Assert.Equal("FFFFFFFE", (-2).ToBytes4().ToHex());
    }

    [Theory]
    [InlineData(9, "a")]
    [InlineData(10, "b")]
    [InlineData(25, "c")]
    [InlineData(46, "e")]
    public void Steps_have_descriptions(int value, string description) =>
        Assert.Equal(description, value.ToStrBySteps([10, 20, 30, 40], ["a", "b", "c", "d", "e"]));

    [Fact]
    public void Every_step_needs_a_description() =>
        Assert.Equal("程序编写错误：steps和desc长度不匹配", Assert.Throws<Exception>(() => 1f.ToStrBySteps([1, 2], ["a", "b"])).Message);

    [Fact]
    public void Numbers_have_words()
    {
        Assert.Equal(("零", "拾", "✗", "✗"), (0.ToCNNum(), 10.ToCNNum(), 11.ToCNNum(), (-1).ToCNNum()));
        Assert.Equal(("", "x3"), (0.EmptyOrFmt("x{0}"), 3.EmptyOrFmt("x{0}")));
        Assert.Equal("abİÄ", string.Concat("ABİÄ".Select(c => c.ToLowerEng())));
    }

    [Fact]
    public void Ticks_are_cut_off()
    {
        Assert.Equal((1, -1, 1.9999), (19_999L.TickToMSI(0), 0L.TickToMSI(19_999), 19_999L.TickToMS(0)));
        Assert.Equal((1, 1.5), (15_000_000L.TickToSI(0), 15_000_000L.InterToS()));
        var second = System.Diagnostics.Stopwatch.Frequency;
        Assert.Equal((2000, 2, 2.0, 2000.0), ((3 * second).RawTickToMSI(second), (2 * second).RawTickToSI(0), (2 * second).RawTickToS(0), (2 * second).RawTickToMS(0)));
    }

    [Fact]
    public async Task Work_is_done_so_many_times()
    {
        var calls = new List<int>();
        3.TimesG(calls.Add);
        2.TimesG(() => calls.Add(9));
        1.TimesG(8, calls.Add);
        Assert.Equal([0, 1, 2, 9, 9, 8], calls);
        Assert.Equal([0, 2, 4], 3.TimesG(i => i * 2));
        Assert.Equal(["x", "x"], 2.TimesG(() => "x"));
        Assert.Empty((-1).TimesG());
        var sum = 0;
        await Task.WhenAll(5.TimesGAsync(i => Interlocked.Add(ref sum, i)));
        Assert.Equal(10, sum);
    }
}
