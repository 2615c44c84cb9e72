namespace KXFrameWork.SPojo.TestCase;

public static class FullCoverageTestConfig
{
    /// <summary>Sample objects keep what they have read.</summary>
    public static bool UsingCachedAttr { get; set; } = true;
}
