/*
 * Keeps a smoothed round trip and its variation, both updated by Add for each sample, and derives
 * from them the Timeout that the sending side waits.
 */
namespace KXFrameWork.Net;

/// <summary>From the times that acknowledgements took: how long to wait for one before sending again.</summary>
internal sealed class RoundTrips
{
    private const uint LongestTimeout = 1000;
    private const int LeastSlack = 10;

    private int variation;
    private long sum;
    private int count;

    public int Last { get; private set; }
    public int Shortest { get; private set; }
    public int Longest { get; private set; }
    public int Average => count == 0 ? 0 : (int)(sum / count);
    public int Smoothed { get; private set; }
    public uint Timeout { get; private set; } = 30;
    public uint ShortestTimeout { get; set; } = 100;

    public void Add(int time, uint flushInterval)
    {
        Last = time;
        (Shortest, Longest) = (count == 0 ? time : Math.Min(Shortest, time), Math.Max(Longest, time));
        sum += time;
        count++;
        // Zero stands for no sample yet, which is why the other branch never goes below 1.
        if (Smoothed == 0)
            (Smoothed, variation) = (time, time / 10);
        else
        {
            // Needs the old Smoothed, so it goes first. With Smoothed 100 and variation 10, a time
            // of 140 gives 17, then 105, and a Timeout of 105 + 68 = 173.
            variation = (3 * variation + Math.Abs(time - Smoothed)) / 4;
            Smoothed = Math.Max(1, (7 * Smoothed + time) / 8);
        }
        var slack = Math.Max(flushInterval, (uint)Math.Max(4 * variation, LeastSlack));
        Timeout = Math.Min(Math.Max(ShortestTimeout, (uint)Smoothed + slack), LongestTimeout);
    }
}
