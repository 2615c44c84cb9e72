namespace Engine.Tests;

internal static class Allocation
{
    /// <summary>The bytes that 100 rounds take once everything is warm.</summary>
    public static long Of(Action round)
    {
        for (var i = 0; i < 100; i++)
            round();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            round();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
