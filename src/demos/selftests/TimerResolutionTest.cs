using System.Diagnostics;
using MLib.Files;

namespace KFrameWork.DevTest;

/// <summary>How evenly timers tick on this machine: a table of intervals for people.</summary>
public static class TimerResolutionTest
{
    private const int Samples = 1024;

    private static readonly TimeSpan limit = TimeSpan.FromMinutes(1);

    public static void DoInMain()
    {
        DoBySystemThreadTimer(false, 5);
        DoByHighResolutionTimerDefault(true);
        DoByHighResolutionTimerDefault4();
    }

    public static void DoBySystemThreadTimer(bool triple, int delay) =>
        Do(triple, delay, static (due, period, onTick) => new Timer(_ => onTick(), null, due, period));

    public static void DoByHighResolutionTimerDefault(bool triple)
    {
        var count = 0;
        Do(triple, 15, (due, period, onTick) => HighResolution(due, period, onTick, "测试#" + count++));
    }

    public static void DoByHighResolutionTimerDefault4() => Do(false, 4, static (due, period, onTick) => HighResolution(due, period, onTick, "测试"));

    /// <param name="triple">Three timers that take turns.</param>
    /// <param name="delay">Milliseconds from tick to tick of each.</param>
    /// <param name="fact">Gets the delay before the first tick, that between ticks, and what to do.</param>
    public static void Do(bool triple, int delay, Func<int, int, Action, IDisposable> fact)
    {
        Mini.Info("StopWatch高分辨率[{0}]", Stopwatch.IsHighResolution);
        var (intervals, threads, syncObj) = (new List<double>(Samples), new HashSet<int>(), new object());
        using var full = new ManualResetEventSlim();
        var watch = Mini.StartNewSW();
        var last = TimeSpan.Zero;
        var timers = Enumerable.Range(0, triple ? 3 : 1).Select(i => fact(delay * i / 3, delay, OnTick)).ToList();
        var inTime = full.Wait(limit);
        timers.ForEach(static one => one.Dispose());
        lock (syncObj)
        {
            Mini.Info("间隔 平均{0:0.000} 最小{1:0.000} 最大{2:0.000}", intervals.Average(), intervals.Min(), intervals.Max());
            string.Join("\r\n", intervals).SaveToFile(PlatformAware.InTemp("TimerResolution.txt"));
            Mini.Info("线程:[{0}]", string.Join(',', threads));
        }
        Check.True(inTime);

        void OnTick()
        {
            lock (syncObj)
            {
                if (intervals.Count == Samples)
                    return;
                threads.Add(Environment.CurrentManagedThreadId);
                var now = watch.Elapsed;
                if (last != TimeSpan.Zero)
                    intervals.Add((now - last).TotalMilliseconds);
                last = now;
                if (intervals.Count == Samples)
                    full.Set();
            }
        }
    }

    private static IHighResolutionTimer HighResolution(int due, int period, Action onTick, string thread) =>
        new HighResolutionTimerDefault(_ => onTick(), null, due, period, thread).Start();
}
