namespace KXFrameWork.Common;

/// <summary>What the logging stack has written so far.</summary>
public static class XmlLogCoreStatus
{
    private static int maxLogLen;
    private static int renderCount;

    /// <summary>The longest line, in characters.</summary>
    public static int MaxLogLen => Volatile.Read(ref maxLogLen);

    /// <summary>How many lines; one that goes to two targets is two, if they don't share its text.</summary>
    public static int RenderCount => Volatile.Read(ref renderCount);

    public static void Count(int length)
    {
        Interlocked.Increment(ref renderCount);
        Mini.InterlockedMax(ref maxLogLen, length);
    }
}
