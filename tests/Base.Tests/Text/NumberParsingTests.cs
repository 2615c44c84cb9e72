using System.Globalization;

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
