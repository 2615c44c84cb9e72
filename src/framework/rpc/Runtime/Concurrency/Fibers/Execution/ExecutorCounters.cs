namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>What all executors of the process were called for and did.</summary>
public static class ExecutorCounters
{
    private static int called;
    private static int executed;
    private static int running;
    private static int skipped;

    public static int Called => Volatile.Read(ref called);
    public static int Executed => Volatile.Read(ref executed);
    public static int Running => Volatile.Read(ref running);

    /// <summary>Left out, as the executor was switched off.</summary>
    public static int Skipped => Volatile.Read(ref skipped);
    public static int Pending => Called - Executed - Running;

    /// <summary>Starts new sums; what is pending stays so.</summary>
    public static void Reset()
    {
        var done = Executed;
        Interlocked.Add(ref called, -done);
        Interlocked.Add(ref executed, -done);
        Volatile.Write(ref skipped, 0);
    }

    internal static void Call(int count) => Interlocked.Add(ref called, count);
    internal static void Skip(int count) => Interlocked.Add(ref skipped, count);
    internal static void Begin() => Interlocked.Increment(ref running);

    internal static void End()
    {
        Interlocked.Decrement(ref running);
        Interlocked.Increment(ref executed);
    }
}
