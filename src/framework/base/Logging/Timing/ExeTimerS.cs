using System.Diagnostics;

namespace MLib;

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
