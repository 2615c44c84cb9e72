/*
 * Fixes the results of shared helpers for text, numbers, shapes, XML and chance. Where the result
 * is determined, exact values are compared. Where it is drawn, the draw is often repeated many
 * times, and the share of each result must lie near its expected value. Some draws take a seeded
 * generator and so repeat from run to run; others get none and rely on the width of the allowed
 * range.
 */
using Engine;

namespace Base.Tests;

public sealed class ToolTests
{
    /// <summary>
    /// Digits are read in groups of four, with 万 and 亿 taking turns as units: 123456 is 12 and
    /// 3456. Zeros are not spoken, so 105 ends in 五 right after the hundred, and 一 is dropped
    /// before 十. long.MinValue has no positive counterpart in long, so a plain change of sign would
    /// overflow.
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
        Assert.True(ToolsShared.IsChineseTime(new DateTime(3, 5, 12, 23, 30, 0), "亥"));
        Assert.True(ToolsShared.IsChineseTime(new DateTime(3, 5, 12, 0, 30, 0), "子"));
        Assert.Equal("1天1小时1分1秒", ToolsShared.FromSecondsToTime(90061));
        Assert.Equal("0天0小时0分0秒", ToolsShared.FromSecondsToTime(0));
    }

    [Fact]
    public void Texts_are_cut_and_hidden()
    {
        Assert.Equal("ab\ncd\ne", ToolsShared.StringToMultiLine("abcde", 2));
        Assert.Equal(["ab", "c"], ToolsShared.SplitLength(" abc ", 2));
        Assert.Equal("青\n岚\n谷", ToolsShared.ToVertical("青岚谷"));
        Assert.Equal("<color='red'>a</color>", ToolsShared.StringWithColorTag("[[red:a]]"));
        Assert.Equal("13****78", ToolsShared.ReplaceWithSpecialChar("13456778", 2, 2, '*'));
        Assert.Equal("va****@example.com", ToolsShared.ReplaceEmailWithSpecialChar("valley@example.com", '*'));
        // Two letters stay readable in a longer name; a name of just two is hidden whole, as it
        // would otherwise show completely.
        Assert.Equal("**@example.com", ToolsShared.ReplaceEmailWithSpecialChar("va@example.com", '*'));
        Assert.Equal("", ToolsShared.ReplaceEmailWithSpecialChar("@example.com", '*'));
        Assert.Equal(["a<b", "b"], ToolsShared.GetAllSubstring("<a<b>", "<", ">"));
        Assert.Empty(ToolsShared.GetAllSubstring("|a|", "|", "|"));
    }

    /// <summary>
    /// Two columns along a row are one step, and so is a diagonal such as (1, -1). (-5, 1) is one
    /// diagonal and then four columns: 1 + 2 = 3 steps.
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
        // Angles run clockwise from the y axis, in degrees from 0 up to 360.
        Assert.All(directions, one => Assert.Equal(one.Angle, MLib.Tools.Angle(new(one.X, one.Y)), 3));

        Assert.True(MLib.Tools.InRange(new(1, 0), 0, 0, 90));
        Assert.False(MLib.Tools.InRange(new(0, 1), 0, 0, 90));
        // (1, 0.08) lies about 4.6 degrees from the x axis and still counts around 350, so the
        // comparison must wrap at 360.
        Assert.True(MLib.Tools.InRange(new(1, 0.08f), 350, 0, 40));
        Assert.True(MLib.Tools.InRange(new(-1, 0.1f), -100, -100, 60));

        Assert.True(MLib.Tools.InEclipse(new(1, 1.9f, 9), new(1, 1, 0), new(0, 0, 0), 1));
        // Tilting by 60 degrees about x halves the reach in y, as cos 60 = 0.5, and the point is
        // 0.9 away. Its z of 9 does not matter.
        Assert.False(MLib.Tools.InEclipse(new(1, 1.9f, 9), new(1, 1, 0), new(60, 0, 0), 1));
        Assert.Equal(new Color(1, 128 / 255f, 0), MLib.Tools.GetColor("FF8000"));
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
        // Broken XML gives null, not an exception.
        Assert.Null("<Hero>".FromXMLG<Hero>());
        Assert.Same(KXCommonToolsShared.GetDefault<Hero>(), KXCommonToolsShared.GetDefault<Hero>());
        Assert.Equal("无名", KXCommonToolsShared.GetDefault<Hero>().Name);
    }

    [Fact]
    public void Files_are_no_addresses() => Assert.Throws<ArgumentException>(() => MLib.Tools.openURL("file:///bin/true"));
}

public sealed class ChanceTests
{
    private const int Draws = 30_000;

    /// <summary>How often each result came, as a share of all.</summary>
    private static Dictionary<T, double> Shares<T>(Func<T> draw) where T : notnull =>
        Enumerable.Range(0, Draws).Select(_ => draw()).GroupBy(one => one).ToDictionary(one => one.Key, one => one.Count() / (double)Draws);

    /// <summary>
    /// The expected values must be in ascending order, since the drawn keys are sorted before the
    /// comparison. It also fails if a value never came or an unexpected one did. For three values a
    /// share may lie between 0.3 and 0.367.
    /// </summary>
    private static void Even<T>(Dictionary<T, double> shares, params T[] expected) where T : notnull
    {
        Assert.Equal(expected, shares.Keys.Order());
        Assert.All(shares.Values, share => Assert.InRange(share, 0.9 / expected.Length, 1.1 / expected.Length));
    }

    [Fact]
    public void A_seed_gives_the_same_numbers_everywhere()
    {
        var random = new NewRandom(0);
        Assert.Equal([1559595546, 1755192844, 1649316166], [random.Next(), random.Next(), random.Next()]);
        // int.MinValue has no absolute value in int; as a seed it acts like int.MaxValue.
        Assert.Equal(new NewRandom(int.MaxValue).Next(), new NewRandom(int.MinValue).Next());
        // The range spans 4,000,000,000, more than an int can hold.
        Assert.InRange(random.Next(-2_000_000_000, 2_000_000_000), -2_000_000_000, 2_000_000_000);
        var sequence = new NewRandom(7);
        Assert.Equal([2, 5, 3, 1], ToolsShared.GetRandomElementListInList([1, 2, 3, 4, 5], 4, sequence));
    }

    [Fact]
    public void Every_number_of_a_range_comes_as_often()
    {
        var random = new NewRandom(1);
        Even(Shares(() => ToolsShared.GetRandomInt(0, 1, random)), 0, 1);
        Even(Shares(() => ToolsShared.GetRandomInt(-3, -1, random)), -3, -2, -1);
        // Both ends can come when given in order; swapped ends are left out, so 5 and 2 yield just
        // 3 and 4.
        Even(Shares(() => ToolsShared.GetRandomInt(5, 2, random)), 3, 4);
        Even(Shares(() => ToolsShared.GetRandomInt(5, 5, random)), 5);
        Assert.InRange(ToolsShared.GetRandomInt(int.MaxValue - 1, int.MaxValue, random), int.MaxValue - 1, int.MaxValue);
        Assert.False(ToolsShared.ProbabilityTest(0, random));
        Assert.True(ToolsShared.ProbabilityTest(1, random));
        Assert.InRange(Shares(() => ToolsShared.ProbabilityTest(0.25, random))[true], 0.23, 0.27);
    }

    [Fact]
    public void Weights_say_how_often()
    {
        var shares = Shares(() => ToolsShared.GetRandomElementByWeight(new Dictionary<string, float> { ["A"] = 1, ["B"] = 0, ["C"] = 3 }));
        Assert.Equal(["A", "C"], shares.Keys.Order());
        Assert.InRange(shares["A"], 0.23, 0.27);
        Assert.Equal("error GetRandomElementByWeight", Assert.Throws<Exception>(() => ToolsShared.GetRandomElementByWeight([(1, 0f)])).Message);
        Assert.Equal([new("a", 2), new("b", 1), new("c", 5)], ToolsShared.SplitStringByWeight("a:2;b;c:5", ';', ':', 1));
    }

    [Fact]
    public void Elements_are_drawn_once()
    {
        List<int> list = [1, 2, 3];
        Assert.Equal(list, ToolsShared.GetRandomElementListInList(list, 5));
        Assert.Equal(2, ToolsShared.GetRandomElementListInListNew(list, 2).Distinct().Count());
        Assert.Equal(2, ToolsShared.GenerateRandomListNotRepeat(list, 2)!.Distinct().Count());
        // Asking for the full size returns the list itself, so a caller who changes the result
        // changes the source.
        Assert.Same(list, ToolsShared.GenerateRandomListNotRepeat(list, 3));

        var pooled = KXPooledList.CreateFromList("test", list);
        pooled = ToolsShared.GetRandomListInListAndDispose("test", ref pooled, 3);
        Assert.Equal(list, pooled.ToList());
        Assert.Contains(ToolsShared.GetRandomElementAndDispose(ref pooled), list);

        Assert.Equal("", ToolsShared.GetRandomElement(Array.Empty<string>()));
        Assert.Equal(0, ToolsShared.GetRandomElement(Enumerable.Empty<int>()));
        Assert.Equal(9, ToolsShared.GetRandomElement(Enumerable.Repeat(9, 3)));
    }

    /// <summary>
    /// ShuffleList works in place, so each draw needs a new list. Three letters have 6 orders, each
    /// allowed a share of 0.15 to 0.183. Swapping every position with any of the three would give
    /// 27 equal paths and shares of 4/27 = 0.148 or 5/27 = 0.185, outside that range.
    /// </summary>
    [Fact]
    public void Shuffling_keeps_all_in_any_order() => Even(
        Shares(() =>
        {
            var list = new List<char> { 'a', 'b', 'c' };
            MLib.Tools.ShuffleList(list);
            return string.Concat(list);
        }),
        "abc", "acb", "bac", "bca", "cab", "cba");
}
