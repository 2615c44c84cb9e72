internal static class Allocation
{
    /// <summary>
    /// The bytes that 100 rounds take once everything is warm. Code that isn't optimised yet allocates more, and on a busy
    /// machine that takes a while.
    /// </summary>
    public static long Of(Action round)
    {
        var bytes = long.MaxValue;
        for (var tries = 0; tries < 100 && bytes > 0; tries++)
        {
            if (tries > 2)
                Thread.Sleep(20);
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++)
                round();
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        return bytes;
    }
}
