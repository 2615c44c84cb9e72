namespace MLib.Files;

internal static class Patience
{
    /// <summary>Tries again after a pause, for files that others hold for a moment. The last error gets through.</summary>
    public static T Retry<T>(Func<T> work, int retries, int pauseMS)
    {
        for (; ; retries--)
        {
            try { return work(); }
            catch (Exception) when (retries > 0) { Thread.Sleep(pauseMS); }
        }
    }
}
