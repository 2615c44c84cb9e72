/*
 * Checks the random helpers, partly by exact numbers from a seed and partly by how often each
 * result comes. Shares draws 30,000 times and turns the counts into shares, and Even compares
 * these with an equal split. The limits are wide enough that draws without a seed practically
 * never miss them. Other tests fix the edge cases: empty sources, requests for more than there is,
 * and weights of zero.
 */
namespace Formats.Tests.Tools;

public sealed class ChanceTests
{
    private const int Draws = 30_000;

    /// <summary>How often each result came, as a share of all.</summary>
    private static Dictionary<T, double> Shares<T>(Func<T> draw) where T : notnull =>
        Enumerable.Range(0, Draws).Select(_ => draw()).GroupBy(one => one).ToDictionary(one => one.Key, one => one.Count() / (double)Draws);

    /// <summary>
    /// Expected values have to be given in ascending order, as the keys are sorted. Each share may
    /// be off by a tenth: for six results it must lie between 0.15 and 0.183.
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
        // int.MinValue has no positive counterpart in an int, so it has to share the seed of
        // int.MaxValue.
        Assert.Equal(new NewRandom(int.MaxValue).Next(), new NewRandom(int.MinValue).Next());
        // The range spans 4 billion, more than an int holds, so its width can't be computed as
        // one.
        Assert.InRange(random.Next(-2_000_000_000, 2_000_000_000), -2_000_000_000, 2_000_000_000);
        var sequence = new NewRandom(7);
        // Elements come in the order they were drawn. A change in how many numbers a draw takes
        // would change this list.
        Assert.Equal([2, 5, 3, 1], ToolsShared.GetRandomElementListInList([1, 2, 3, 4, 5], 4, sequence));
    }

    [Fact]
    public void Every_number_of_a_range_comes_as_often()
    {
        var random = new NewRandom(1);
        Even(Shares(() => ToolsShared.GetRandomInt(0, 1, random)), 0, 1);
        Even(Shares(() => ToolsShared.GetRandomInt(-3, -1, random)), -3, -2, -1);
        // Both ends belong to the range when they ascend. In descending order both are left out,
        // so 5 and 2 give 3 and 4.
        Even(Shares(() => ToolsShared.GetRandomInt(5, 2, random)), 3, 4);
        Even(Shares(() => ToolsShared.GetRandomInt(5, 5, random)), 5);
        // Adding 1 to this upper end to include it would overflow.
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
        // A has weight 1 of 4 in total, so a quarter of the draws; B with weight 0 must not come
        // at all.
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
        // Asking for all elements returns the caller's own list and no copy, so changing the
        // result changes the source.
        Assert.Same(list, ToolsShared.GenerateRandomListNotRepeat(list, 3));

        var pooled = KXPooledList.CreateFromList("test", list);
        // The call disposes the list it gets, so its result takes over the variable. The draw two
        // lines on disposes that one.
        pooled = ToolsShared.GetRandomListInListAndDispose("test", ref pooled, 3);
        Assert.Equal(list, pooled.ToList());
        Assert.Contains(ToolsShared.GetRandomElementAndDispose(ref pooled), list);

        Assert.Equal("", ToolsShared.GetRandomElement(Array.Empty<string>()));
        Assert.Equal(0, ToolsShared.GetRandomElement(Enumerable.Empty<int>()));
        Assert.Equal(9, ToolsShared.GetRandomElement(Enumerable.Repeat(9, 3)));
    }

    /// <summary>
    /// Three elements have six orders, each due 1/6 of the time. Swapping every place with any of
    /// the three would give 4/27 = 0.148 or 5/27 = 0.185, both outside the limits of Even.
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
