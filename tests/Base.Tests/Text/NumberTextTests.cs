using System.Globalization;
using System.Text;

namespace Base.Tests.Text;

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
