namespace KXFrameWork.Rpc.Impl;

/// <summary>How many calls had which kind of head.</summary>
internal sealed class HeadCounts
{
    // Plain, compact, each without a context and with one; the last are of no known kind.
    private readonly long[] counts = new long[5];

    public long V1 => Volatile.Read(ref counts[0]);
    public long V2 => Volatile.Read(ref counts[1]);
    public long V3 => Volatile.Read(ref counts[2]);
    public long V4 => Volatile.Read(ref counts[3]);
    public long VX => Volatile.Read(ref counts[4]);

    public void Count(bool plain, bool withContext) => Interlocked.Increment(ref counts[(withContext ? 2 : 0) + (plain ? 0 : 1)]);
    public void CountUnknown() => Interlocked.Increment(ref counts[^1]);

    public override string ToString() => string.Join('/', counts);
}
