namespace Base.Tests.Text;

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
