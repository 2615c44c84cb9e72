using System.Diagnostics;

namespace MLib;

/// <summary>Milliseconds since a moment that two machines have agreed on. A moment still to come counts as now.</summary>
public sealed class ClockFromSameDTUTC(DateTime anchor)
{
    private readonly long delta = Math.Max(0, DateTime.UtcNow.Ticks - anchor.Ticks);
    private readonly long start = Stopwatch.GetTimestamp();

    public long LClock => (Stopwatch.GetElapsedTime(start).Ticks + delta) / TimeSpan.TicksPerMillisecond;
    public byte BClock => unchecked((byte)LClock);
}
