using System.Diagnostics;

namespace MLib;

/// <summary>
/// Tells how long a block of code took: <c>using (ExeTimer.Full("加载配置"))</c>. Lines of blocks within blocks are
/// indented, a level for each timer that is open on the thread.
/// </summary>
public sealed class ExeTimer : IDisposable
{
    /// <summary>Blanks for each level.</summary>
    public static int IndentSpace { get; set; } = 4;

    /// <summary>Hands out a timer that does nothing.</summary>
    public static bool Disabled { get; set; }

    public static readonly ExeTimer DummyInstance = new();

    [ThreadStatic] private static int depth;
    private static int activeThreads;

    private readonly Stopwatch? stopwatch;
    private readonly string? desc;
    private readonly Action<string>? display;
    private readonly bool indent;
    private readonly int level;
    private int disposed;

    private ExeTimer() { }

    private ExeTimer(string? desc, Action<string>? display, bool showBegin, bool indent)
    {
        (this.desc, this.display, this.indent) = (desc, display, indent);
        level = indent ? depth : 0;
        if (showBegin)
            Write("{0}⏁⏁ [{1}]");
        if (indent && depth++ == 0)
            Interlocked.Increment(ref activeThreads);
        stopwatch = Stopwatch.StartNew();
    }

    /// <summary>Threads on which an indented timer is open.</summary>
    public static int ActiveDepthCount => Volatile.Read(ref activeThreads);

    // "Full" writes a line at the beginning too, "End" at the end only.

    public static ExeTimer Full(string? desc) => GetOne(desc, Mini.Info, showBegin: true, indent: true);
    public static ExeTimer End(string? desc) => GetOne(desc, Mini.Info, showBegin: false, indent: true);
    public static ExeTimer GetEnd(string? desc) => GetOne(desc, Mini.Info, showBegin: false, indent: false);

    public static ExeTimer GetFull(string? desc, IKXLogger logger) => GetFull(desc, logger.Info);
    public static ExeTimer GetEnd(string? desc, IKXLogger logger) => GetEnd(desc, logger.Info);
    public static ExeTimer GetFullIndent(string? desc, IKXLogger logger) => GetFullIndent(desc, logger.Info);
    public static ExeTimer GetEndIndent(string? desc, IKXLogger logger) => GetEndIndent(desc, logger.Info);

    public static ExeTimer GetFull(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: true, indent: false);
    public static ExeTimer GetEnd(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: false, indent: false);
    public static ExeTimer GetFullIndent(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: true, indent: true);
    public static ExeTimer GetEndIndent(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: false, indent: true);

    /// <summary>Measures only.</summary>
    public static ExeTimer GetSilent(string? desc) => GetOne(desc, null, showBegin: false, indent: false);

    public static ExeTimer GetOne(string? desc, Action<string>? display, bool showBegin, bool indent) =>
        Disabled ? DummyInstance : new(desc, display, showBegin, indent);

    public TimeSpan Elapsed => stopwatch?.Elapsed ?? TimeSpan.Zero;

    /// <summary>Ticks of 100 ns.</summary>
    public long Result => Elapsed.Ticks;

    public string ResultStr => stopwatch is null ? "Disabled" : Elapsed.FormatTimeSpanShort();

    public void Dispose()
    {
        if (stopwatch is null || Interlocked.Exchange(ref disposed, 1) == 1)
            return;
        stopwatch.Stop();
        // The thread that ends a timer may be another one, which then has none to close.
        if (indent && depth > 0 && --depth == 0)
            Interlocked.Decrement(ref activeThreads);
        Write("{0}⏂⏂ [{1}] ，耗时 [{2}]。");
    }

    /// <summary>Ends the timer and returns its <see cref="Result"/>.</summary>
    public long DisposeEx()
    {
        Dispose();
        return Result;
    }

    private void Write(string format)
    {
        if (desc is not null)
            display?.Invoke(format.f(new string(' ', level * IndentSpace), desc, ResultStr));
    }
}

/// <summary>A running stopwatch with its time as text. Copies share the watch; the default value has none.</summary>
public readonly struct ExeTimerS : IDisposable
{
    private readonly Stopwatch? stopwatch;

    private ExeTimerS(Stopwatch stopwatch) => this.stopwatch = stopwatch;

    public static ExeTimerS Get() => new(Mini.StartNewSW());

    public void Stop() => stopwatch?.Stop();
    public void Dispose() => Stop();

    public TimeSpan Elapsed => stopwatch?.Elapsed ?? TimeSpan.Zero;
    public double Seconds => Elapsed.TotalSeconds;
    public int MS => (int)Elapsed.TotalMilliseconds;

    public string ElapsedStr => Elapsed.FormatTimeSpanShort();
    public string SecondsStr => "{0:0.000}秒".f(Seconds);
    public override string ToString() => ElapsedStr;
}

/// <summary>The time from its making to its disposal, on the shared clock; zero until disposed.</summary>
public class ExeTimerSimple : IDisposable
{
    private readonly long begin = SharedG.TS;
    private long? end;

    public TimeSpan Elapsed => end is { } known ? new(known - begin) : TimeSpan.Zero;

    public void Dispose()
    {
        end = SharedG.TS;
        GC.SuppressFinalize(this);
    }
}

/// <summary>Adds the time of a block to a stopwatch that the caller keeps: the sum of all such blocks.</summary>
public sealed class ExeTimerSum : IDisposable
{
    private readonly Stopwatch stopwatch;

    private ExeTimerSum(Stopwatch stopwatch) => this.stopwatch = stopwatch;

    public static bool Disabled { get; set; }

    public static IDisposable Create(Stopwatch stopwatch)
    {
        if (Disabled)
            return DummyDisposable.Instance;
        stopwatch.Start();
        return new ExeTimerSum(stopwatch);
    }

    public void Dispose() => stopwatch.Stop();
}

/// <summary>A stopwatch that counts frames as well. Keep it in a variable: it notes the frame at which it stops.</summary>
public struct ExeTimeU : IDisposable
{
    private readonly ExeTimerS timer;
    private readonly bool active;
    private int? endFrame;

    private ExeTimeU(int frame)
    {
        (StartFrame, active) = (frame, true);
        timer = ExeTimerS.Get();
    }

    public static ExeTimeU New => new(CurrentFrame);

    public void Stop()
    {
        if (!active)
            return;
        timer.Stop();
        endFrame = CurrentFrame;
    }

    public void Dispose() => Stop();

    public int StartFrame { get; }
    public readonly int FrameCost => active ? (endFrame ?? CurrentFrame) - StartFrame : 0;

    public readonly TimeSpan Elapsed => timer.Elapsed;
    public readonly double Seconds => timer.Seconds;
    public readonly int MS => timer.MS;
    public readonly string SecondsStr => timer.SecondsStr;

    public readonly string ElapsedStr => active ? "{0:00}帧 {1}".f(FrameCost, ElapsedFixed) : "NA";

    /// <summary>With the frame at which it began.</summary>
    public readonly string ElapsedStrB => active ? "{0:0000}+{1:00}帧 {2}".f(StartFrame, FrameCost, ElapsedFixed) : "NA";

    public override readonly string ToString() => ElapsedStr;

    private static int CurrentFrame =>
        MLibMin.MLibBasicSupport.FrameCount is >= 0 and var frame ? frame : KXLogManagerALogImplConfig.FrameCountFailBack ?? 0;

    private readonly string ElapsedFixed => Elapsed.FormatTimeSpanFixed(true);
}

public static class ETSimpleUtils
{
    /// <summary>In seconds; 0 for no timer.</summary>
    public static double Double(this ExeTimerSimple? ets) => ets?.Elapsed.TotalSeconds ?? 0;
}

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
