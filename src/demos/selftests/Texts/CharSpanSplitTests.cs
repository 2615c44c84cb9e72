namespace MLib;

/// <summary>The splitters with strings in place of spans, for tests.</summary>
public static class CharSpanSplitTests
{
    public static List<string> TrimThenSplitGTest(string large, char[]? trims, char split, int max) =>
        [.. large.TrimThenSplitG(trims, split, new KXRange[max]).ToArray().Select(one => one.ToSpan(large).ToString())];

    public static bool ContainsAsSubTest(string? large, char[]? trims, char split, string sub) =>
        CharSpanSplitCore.ContainsAsSub(large, trims, split, sub);
}

public static class StrSplitPooledFixture
{
    public static void Do()
    {
        RecordSplits.Pooled();
        Mini.Success("StrSplitPooled[MS高性能库]测试通过");
    }
}
