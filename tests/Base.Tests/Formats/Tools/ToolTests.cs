/*
 * Fixes the results of small helpers by example: numbers and times in Chinese words, cutting and
 * masking of text, distances on a hexagon grid, angles and colours, and objects as XML. The calls
 * are independent of each other, and the expected values are what callers get to see or store.
 * Many rows stand for an edge, such as zero, the smallest long or an empty name. Hero is only
 * there to be serialized.
 */
using Engine;

namespace Formats.Tests.Tools;

public sealed class ToolTests
{
    /// <summary>
    /// Digits are grouped by four, with 万 and 亿 taking turns between groups. Zeros inside are not
    /// spoken, so 105 is 一百五, and 0 gives no text. The smallest long is there because its negation
    /// overflows.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(7, "七")]
    [InlineData(10, "十")]
    [InlineData(11, "十一")]
    [InlineData(21, "二十一")]
    [InlineData(105, "一百五")]
    [InlineData(110, "一百十")]
    [InlineData(12345, "一万二千三百四十五")]
    [InlineData(123456, "十二万三千四百五十六")]
    [InlineData(200000, "二十万")]
    [InlineData(-3, "负三")]
    [InlineData(long.MinValue, "负九百二十二亿三千三百七十二万三百六十八亿五千四百七十七万五千八百八")]
    public void Numbers_in_words(long number, string words) => Assert.Equal(words, ToolsShared.NumberToChinese(number));

    [Fact]
    public void Times_in_words()
    {
        Assert.Equal("三年五月十二日", ToolsShared.DateToString(new DateTime(3, 5, 12)));
        Assert.Equal("四十二年十月二十日", ToolsShared.DateToString("0042-10-20 08:00:00"));
        // 23:30 still belongs to 亥, and 子 covers 0:30 after midnight.
        Assert.True(ToolsShared.IsChineseTime(new DateTime(3, 5, 12, 23, 30, 0), "亥"));
        Assert.True(ToolsShared.IsChineseTime(new DateTime(3, 5, 12, 0, 30, 0), "子"));
        // 90061 is 86400 + 3600 + 60 + 1. Parts that are zero are still written.
        Assert.Equal("1天1小时1分1秒", ToolsShared.FromSecondsToTime(90061));
        Assert.Equal("0天0小时0分0秒", ToolsShared.FromSecondsToTime(0));
    }

    [Fact]
    public void Texts_are_cut_and_hidden()
    {
        Assert.Equal("ab\ncd\ne", ToolsShared.StringToMultiLine("abcde", 2));
        // Outer spaces go before the text is cut; otherwise the first piece would be " a".
        Assert.Equal(["ab", "c"], ToolsShared.SplitLength(" abc ", 2));
        Assert.Equal("青\n岚\n谷", ToolsShared.ToVertical("青岚谷"));
        Assert.Equal("<color='red'>a</color>", ToolsShared.StringWithColorTag("[[red:a]]"));
        Assert.Equal("13****78", ToolsShared.ReplaceWithSpecialChar("13456778", 2, 2, '*'));
        // Two letters of the name stay and the other four become stars. A name of just two letters
        // is hidden entirely, and one that is missing gives an empty text.
        Assert.Equal("va****@example.com", ToolsShared.ReplaceEmailWithSpecialChar("valley@example.com", '*'));
        Assert.Equal("**@example.com", ToolsShared.ReplaceEmailWithSpecialChar("va@example.com", '*'));
        Assert.Equal("", ToolsShared.ReplaceEmailWithSpecialChar("@example.com", '*'));
        // Each opening mark starts a result of its own that runs to the next closing mark, so
        // results can overlap. Equal marks find nothing.
        Assert.Equal(["a<b", "b"], ToolsShared.GetAllSubstring("<a<b>", "<", ">"));
        Assert.Empty(ToolsShared.GetAllSubstring("|a|", "|", "|"));
    }

    /// <summary>
    /// Cells of a row are 2 apart in x, and a step to the next row moves x by 1. So (-5, 1) takes
    /// one step down to -4 and two along the row, 3 in all, and an odd rest of 1 counts as a full
    /// step.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(2, 0, 1)]
    [InlineData(-2, 0, 1)]
    [InlineData(1, -1, 1)]
    [InlineData(0, 1, 2)]
    [InlineData(4, 0, 2)]
    [InlineData(-5, 1, 3)]
    public void Steps_on_a_grid_of_hexagons(int x, int y, int steps) => Assert.Equal(steps, ToolsShared.GetDistance(0, 0, x, y));

    [Fact]
    public void Angles_and_shapes()
    {
        (float X, float Y, float Angle)[] directions = [(1, 0, 90), (0, -1, 180), (-1, 0, 270), (0, 1, 0)];
        // Angles run clockwise from the y axis, compared to three decimals.
        Assert.All(directions, one => Assert.Equal(one.Angle, MLib.Tools.Angle(new(one.X, one.Y)), 3));

        Assert.True(MLib.Tools.InRange(new(1, 0), 0, 0, 90));
        Assert.False(MLib.Tools.InRange(new(0, 1), 0, 0, 90));
        // The point lies 4.6 degrees above the x axis and still matches 350, so the comparison has
        // to go round the full circle. The next case does the same with negative angles.
        Assert.True(MLib.Tools.InRange(new(1, 0.08f), 350, 0, 40));
        Assert.True(MLib.Tools.InRange(new(-1, 0.1f), -100, -100, 60));

        // The point is 0.9 from the centre in y, within the radius of 1. Tilted by 60 degrees the
        // shape reaches only half as far in y, so the same point is outside. The 9 in z has no
        // effect.
        Assert.True(MLib.Tools.InEclipse(new(1, 1.9f, 9), new(1, 1, 0), new(0, 0, 0), 1));
        Assert.False(MLib.Tools.InEclipse(new(1, 1.9f, 9), new(1, 1, 0), new(60, 0, 0), 1));
        Assert.Equal(new Color(1, 128 / 255f, 0), MLib.Tools.GetColor("FF8000"));
        // With eight digits the last two are alpha.
        Assert.Equal(128 / 255f, MLib.Tools.GetColor("FF800080").a);
    }

    public sealed class Hero
    {
        public string Name { get; set; } = "无名";
        public List<int> Cards { get; set; } = [];
    }

    [Fact]
    public void Objects_as_xml()
    {
        var hero = new Hero { Name = "沈<青", Cards = [1, 2] };
        Assert.Equal("<Hero><Name>沈&lt;青</Name><Cards><int>1</int><int>2</int></Cards></Hero>", hero.ToXMLG());
        var clone = hero.CloneByXMLG()!;
        Assert.NotSame(hero, clone);
        Assert.Equal(hero.ToXMLG(), clone.ToXMLG());
        // Text that can't be read gives null, not an exception.
        Assert.Null("<Hero>".FromXMLG<Hero>());
        // All callers share one default object, so changing it would change it for everybody.
        Assert.Same(KXCommonToolsShared.GetDefault<Hero>(), KXCommonToolsShared.GetDefault<Hero>());
        Assert.Equal("无名", KXCommonToolsShared.GetDefault<Hero>().Name);
    }

    [Fact]
    public void Files_are_no_addresses() => Assert.Throws<ArgumentException>(() => MLib.Tools.openURL("file:///bin/true"));
}
