using System.Diagnostics;

namespace MLib;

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
