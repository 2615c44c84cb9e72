namespace MLib;

/// <summary>Counts how often something happens and keeps the longest time between two times. For one thread.</summary>
/// <param name="tickFunc">The clock, in ticks of 100 ns; 0 is no time.</param>
public class ActionIntervalRecord(Func<long> tickFunc)
{
    public int Count;
    public long Last;
    public long MaxDelta;

    public double MaxDeltaS => (double)MaxDelta / TimeSpan.TicksPerSecond;
    public string MaxDeltaStr => "{0:n3}秒".f(MaxDeltaS);

    public void Touch()
    {
        Count++;
        var now = tickFunc();
        if (Last != 0)
            MaxDelta = Math.Max(MaxDelta, now - Last);
        Last = now;
    }

    /// <summary>Begins anew; the time since the last touch still counts.</summary>
    public void Reset() => (MaxDelta, Count) = (0, 0);

    public double Freq(double interval) => Count / interval;
}
