namespace MLib;

/// <summary>A stopwatch on the shared clock that allocates nothing. Keep it in a variable: copies run on their own.</summary>
public struct KXStopWatch
{
    private long total;
    private long start;

    public static KXStopWatch StartNew() => new() { start = SharedG.TS };

    public void Start()
    {
        if (start == 0)
            start = SharedG.TS;
    }

    public void Stop()
    {
        if (start == 0)
            return;
        total += SharedG.TS - start;
        start = 0;
    }

    /// <summary>Back to zero; a running watch runs on.</summary>
    public void Reset()
    {
        total = 0;
        if (start != 0)
            start = SharedG.TS;
    }

    public void Restart() => this = StartNew();

    public readonly long ElapsedTS => start == 0 ? total : total + SharedG.TS - start;
    public readonly TimeSpan Elapsed => new(ElapsedTS);
    public readonly double Seconds => (double)ElapsedTS / TimeSpan.TicksPerSecond;
}
