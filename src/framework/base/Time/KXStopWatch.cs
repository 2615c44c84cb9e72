namespace MLib;

/// <summary>A stopwatch on the shared clock that allocates nothing. Keep it in a variable: copies run on their own.</summary>
public struct KXStopWatch
{
    private long total;
    private long start;
    private bool running;

    public static KXStopWatch StartNew() => new() { start = SharedG.TS, running = true };

    public void Start()
    {
        if (!running)
            (start, running) = (SharedG.TS, true);
    }

    public void Stop()
    {
        total = ElapsedTS;
        running = false;
    }

    /// <summary>Back to zero; a running watch runs on.</summary>
    public void Reset() => (total, start) = (0, SharedG.TS);

    public void Restart() => this = StartNew();

    public readonly long ElapsedTS => running ? total + SharedG.TS - start : total;
    public readonly TimeSpan Elapsed => new(ElapsedTS);
    public readonly double Seconds => (double)ElapsedTS / TimeSpan.TicksPerSecond;
}
