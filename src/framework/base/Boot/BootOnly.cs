namespace KXFrameWork.Common;

public static class BootOnly<T>
{
    private static int inited;

    /// <summary>False for the first who asks, true for everyone after.</summary>
    public static bool Booted => Interlocked.Exchange(ref inited, 1) != 0;
}
