/*
 * Checks how costs, a bounded queue and spread samples are added up and printed. Each test builds
 * its own objects, feeds them a few hand-picked values and compares the exact text or content that
 * comes back. The constructor fixes the culture before each test, because the expected texts hold
 * group and decimal separators.
 */
using System.Globalization;
using System.Text;

namespace Base.Tests.Time;

public sealed class StatisticsTests
{
    public StatisticsTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    [Fact]
    public void Costs_are_listed_with_the_dearest_on_top()
    {
        var costs = new ActionCountCostDict();
        // The null key is dropped: the sum below counts 3 calls and 1,235.5, not 4 and 1,236.5.
        costs.AddItem(null, 1);
        costs.AddItem("often", 0.5);
        costs.AddItem("often", 0.5);
        costs.AddItem("dear", 1234.5);
        const string head = "次数\t总耗时\t\t平均\t\t操作";
        const string often = "\r\n   2\t 1.000\t\t0.500\t\toften";
        const string dear = "\r\n   1\t1,234.500\t\t1,234.500\t\tdear";
        const string sum = "\r\n   3\t1,235.500\r\n";
        Assert.Equal(head + dear + often + "\r\n" + dear + often + "\r\n" + often + dear + sum, costs.GetInfo(reset: false, simple: false));
        Assert.Equal(head + often + dear + sum, costs.GetInfo(reset: true, simple: true));
        // Empty because the line before asked for a reset, which clears only after the text is
        // built.
        Assert.Equal("", costs.GetInfo(reset: true, simple: true));
        Assert.Equal(0, default(ActionCountCost).Avg);
    }

    [Fact]
    public void A_window_keeps_the_newest_but_one()
    {
        var window = new FixedCircularQueue<int>(4);
        for (var i = 1; i <= 6; i++)
            window.Enqueue(i);
        Assert.Equal([4, 5, 6], window);
        // Tuple parts run from left to right, so index 1 is read after 4 has left and [5, 6]
        // remain.
        Assert.Equal((4, 6), (window.Dequeue(), window[1]));
        Assert.Throws<ArgumentOutOfRangeException>(() => window[2]);
        window.Clear();
        window.Enqueue(7);
        Assert.Equal([7], window);
    }

    [Fact]
    public void Samples_are_spread_over_ranges()
    {
        var whole = new IntRangeCounter(4096, stopOnOverFlow: false);
        Assert.Equal("延迟: Empty", whole.GetResult("延迟", [], 10));
        foreach (var sample in new[] { 5, 10, 2000, 9 })
            whole.NewData(sample);
        // Limits are exclusive: 10 misses <10 and lands in <50. The average is 2024 / 4 = 506.
        Assert.Equal("延迟AVG [506][<10 : 2], [<50 : 1], [>50 : 1], Maxs: 2,000, 10, 9, 5, ", whole.GetResult("延迟", [10, 50], 10));
        Assert.Equal("AVG [0][<10 : 0], [>10 : 0], Maxs: ", new IntRangeCounter(8, false).GetResult("", [10], 10));

        var parts = new FloatRangeCounter(8, stopOnOverFlow: false);
        parts.NewData(1.25f);
        parts.NewData(2.5f);
        Assert.Equal("均值 [1.9][<1.5 : 1], [<2.5 : 0], [>2.5 : 1], 最大: 2.5, 1.3, ", parts.GetResult("", [1.5f, 2.5f], 10));
    }

    [Theory]
    [InlineData(1, "")]
    [InlineData(3, "3, 2, ")]
    public void One_fewer_than_asked_of_the_largest_are_shown(int maxCount, string shown)
    {
        var text = new StringBuilder();
        SimpleRangeCounter.DoWork(text, [1, 2, 3], [10], maxCount);
        Assert.EndsWith("Maxs: " + shown, text.ToString());
    }
}
