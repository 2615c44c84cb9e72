/*
 * Turns the distance between two time stamps into milliseconds or seconds, as a double or as a
 * whole number. Both stamps have to come from the same clock: the Raw methods divide by
 * Stopwatch.Frequency, the others by the fixed tick counts of TimeSpan. The later stamp comes
 * first; the other way round the result is negative.
 */
using System.Diagnostics;

namespace MLib;

public static partial class IntExtensions
{
    // Ticks of 100 ns, as dates have them. Whole numbers are cut off, not rounded.

    public static double TickToMS(this long end, long begin) => (end - begin) / (double)TimeSpan.TicksPerMillisecond;
    public static int TickToMSI(this long end, long begin) => (end - begin).InterToMSI();
    public static double TickToS(this long end, long begin) => (end - begin).InterToS();
    public static int TickToSI(this long end, long begin) => (int)((end - begin) / TimeSpan.TicksPerSecond);
    public static int InterToMSI(this long interval) => (int)(interval / TimeSpan.TicksPerMillisecond);
    public static double InterToS(this long interval) => interval / (double)TimeSpan.TicksPerSecond;

    // Ticks of the platform's stopwatch.

    public static double RawTickToMS(this long end, long begin) => (end - begin) * 1000.0 / Stopwatch.Frequency;
    public static int RawTickToMSI(this long end, long begin) => (end - begin).RawInterToMSI();
    public static double RawTickToS(this long end, long begin) => (end - begin) / (double)Stopwatch.Frequency;
    public static int RawTickToSI(this long end, long begin) => (int)((end - begin) / Stopwatch.Frequency);
    /// <summary>
    /// Multiplies first, since dividing first would lose all below a second: at a frequency of
    /// 10,000,000, 15,000 ticks give 1.
    /// </summary>
    public static int RawInterToMSI(this long interval) => (int)(interval * 1000 / Stopwatch.Frequency);
}
