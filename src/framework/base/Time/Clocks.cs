using System.Diagnostics;

namespace MLib;

/// <summary>
/// The clock that all durations are measured with: monotonic, counted from the process's first use of the framework.
/// Stamps (<see cref="TS"/>) are ticks of 100 ns.
/// </summary>
public static class SharedG
{
    public static readonly DateTime BirthDay = DateTime.UtcNow;
    private static readonly long start = Stopwatch.GetTimestamp();
    private static long appStart;

    public static long TS => Elapsed.Ticks;
    public static long ElapsedTicks => TS;
    public static TimeSpan Elapsed => Stopwatch.GetElapsedTime(start);

    /// <summary>The platform's own count, see <see cref="TicksConst"/>.</summary>
    public static long RawTS => Stopwatch.GetTimestamp() - start;
    public static long ElapsedRawTicks => RawTS;

    /// <summary>Whole milliseconds.</summary>
    public static long LClock => TS / TimeSpan.TicksPerMillisecond;

    /// <summary>The low 8 bits of <see cref="LClock"/>.</summary>
    public static byte BClock => unchecked((byte)LClock);

    public static int IClockSeconds => (int)(TS / TimeSpan.TicksPerSecond);
    public static double TotalMilliseconds => Elapsed.TotalMilliseconds;
    public static double TotalSeconds => Elapsed.TotalSeconds;

    /// <summary>When authoring ended and the program itself began; zero in a player.</summary>
    public static TimeSpan AppStartTS => new(Volatile.Read(ref appStart));
    public static double TotalSecondsFromAppStart => (Elapsed - AppStartTS).TotalSeconds;

    public static string FromBoot => Elapsed.FormatTimeSpanShort();
    public static string FromAppStart => (Elapsed - AppStartTS).FormatTimeSpanShort();

    public static DateTime TS2DateTime(long ts) => BirthDay.AddTicks(ts);
    public static DateTime RawTS2DateTime(long raw) => BirthDay.AddTicks((long)(TicksConst.RawTickTicks * raw));

    public static double SinceS(long ts) => (double)(TS - ts) / TimeSpan.TicksPerSecond;
    public static double SecondsFrom(long ts) => SinceS(ts);
    public static float SinceSF(long ts) => (float)SinceS(ts);
    public static double SinceMS(long ts) => (double)(TS - ts) / TimeSpan.TicksPerMillisecond;
    public static float SinceMSF(long ts) => (float)SinceMS(ts);
    public static string SinceStr(long ts) => "{0:0.000}秒".f(SinceS(ts));

    /// <summary>The time since an earlier <see cref="LClock"/>, as text.</summary>
    public static string Sub(long msStart) => "{0:0.000}秒".f((LClock - msStart) / 1000.0);

    /// <summary>Starts the clock, if nothing has yet.</summary>
    public static void Touch() => System.Runtime.CompilerServices.RuntimeHelpers.RunClassConstructor(typeof(SharedG).TypeHandle);

    internal static void MarkAppStart()
    {
        Volatile.Write(ref appStart, TS);
        AdvBootLogger.Trace("AppStartTS标记[{0}]", AppStartTS.FormatTimeSpanFixed(true));
    }
}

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

/// <summary>Remembers when something was made.</summary>
public readonly record struct BirthCer(long TS)
{
    public static BirthCer New() => new(SharedG.TS);

    public string AgeStr => SharedG.SinceStr(TS);
    public double AgeS => SharedG.SinceS(TS);
    public float AgeSF => SharedG.SinceSF(TS);
    public double AgeMS => SharedG.SinceMS(TS);
    public float AgeMSF => SharedG.SinceMSF(TS);
}

/// <summary>Milliseconds since a moment that two machines have agreed on. A moment still to come counts as now.</summary>
public sealed class ClockFromSameDTUTC(DateTime anchor)
{
    private readonly long delta = Math.Max(0, DateTime.UtcNow.Ticks - anchor.Ticks);
    private readonly long start = Stopwatch.GetTimestamp();

    public long LClock => (Stopwatch.GetElapsedTime(start).Ticks + delta) / TimeSpan.TicksPerMillisecond;
    public byte BClock => unchecked((byte)LClock);
}
