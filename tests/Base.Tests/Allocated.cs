namespace Base.Tests;

internal static class Allocated
{
    /// <summary>
    /// Bytes that a call allocates once it has what it needs. A collection at the wrong moment empties pools, so the
    /// best of a few rounds counts.
    /// </summary>
    public static long By(Action action)
    {
        var least = long.MaxValue;
        for (var round = 0; round < 10; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
