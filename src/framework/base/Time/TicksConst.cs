using System.Diagnostics;

namespace MLib;

/// <summary>Factors between the platform's raw stopwatch count, ticks of 100 ns, and time.</summary>
public static class TicksConst
{
    public static readonly double RawTickTicks = (double)TimeSpan.TicksPerSecond / Stopwatch.Frequency;
    public static readonly double RawTickSeconds = 1.0 / Stopwatch.Frequency;
    public const double TickSeconds = 1e-7;
    public static readonly double RawTickMS = 1000.0 / Stopwatch.Frequency;
    public const double TickMS = 0.0001;
    public static readonly long RawTSFeqMS = Stopwatch.Frequency / 1000;
}
