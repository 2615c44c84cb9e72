namespace KXFrameWork.Common;

/// <summary>A step for those who need one that does nothing.</summary>
public static class OstrelBooter
{
    public static void Do() { }
}
