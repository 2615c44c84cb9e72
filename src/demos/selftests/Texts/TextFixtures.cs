namespace SelfTests;

/// <summary>Names and durations as people read them.</summary>
public static class TextFixtures
{
    public static void ToStrByStepsFixture()
    {
        int[] steps = [10, 20, 30, 45];
        string[] names = ["微", "短", "中", "长", "巨"];
        Check.Same(names, new[] { 5, 11, 21, 31, 46 }.Select(one => one.ToStrBySteps(steps, names)));
    }

    public static void TestTimeSpanFixLen() => Check.Same(
        ["      5", "     35", "   1:05", "  15:05", "  15:15", "1:00:00", "1:01:01", "1:15:15", "20:15:15"],
        new TimeSpan[]
        {
            new(0, 0, 5), new(0, 0, 35), new(0, 1, 5), new(0, 15, 5), new(0, 15, 15), new(1, 0, 0), new(1, 1, 1), new(1, 15, 15), new(20, 15, 15),
        }.Select(static one => one.FormatTimeSpanFixedLen()));

    public static void GetSourceNameFixture()
    {
        Check.Equal("SelfTests.TextFixtures.DummyInner", typeof(DummyInner).GetSourceName(true));
        Check.Equal("TextFixtures.DummyInner", typeof(DummyInner).GetSourceName(false));
        Check.Equal("List<TextFixtures.DummyInner>", typeof(List<DummyInner>).GetSourceName(false));
        Check.Equal("Task", typeof(Task).GetSourceName(true));
        Check.Equal("Task<int>", typeof(Task<int>).GetSourceName(true));
        Check.Equal("List<int>", typeof(List<int>).GetSourceName(true));
    }

    public sealed class DummyInner;
}
