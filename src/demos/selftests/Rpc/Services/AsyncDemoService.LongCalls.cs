namespace KXFrameWork.Rpc.Sample;

public sealed partial class AsyncDemoService
{
    private static int currentConcurrentLongCall;
    private static int longCallSeq;

    /// <summary>How many long calls run now, of all callers.</summary>
    [KXSMethodLong] public static int CurrentLongCall() => Volatile.Read(ref currentConcurrentLongCall);

    /// <returns>The number that it was given, and how many ran when it began, itself among them.</returns>
    [KXSMethodLong]
    public static async Task<Boxed<int, int>> LongCall(string memo, int seq, int ms)
    {
        var current = Interlocked.Increment(ref currentConcurrentLongCall);
        try
        {
            logger.Trace("LongCall(memo:{0}, seq:{1}, ms:{2}) 当前共有{3}) 总{4}", memo, seq, ms, current, Interlocked.Increment(ref longCallSeq));
            await Task.Delay(ms).ConfigureAwait(false);
            return new(seq, current);
        }
        finally
        {
            Interlocked.Decrement(ref currentConcurrentLongCall);
        }
    }
}
