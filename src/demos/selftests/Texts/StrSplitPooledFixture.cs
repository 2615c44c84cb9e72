namespace MLib;

public static class StrSplitPooledFixture
{
    public static void Do()
    {
        RecordSplits.Pooled();
        Mini.Success("StrSplitPooled[MS高性能库]测试通过");
    }
}
