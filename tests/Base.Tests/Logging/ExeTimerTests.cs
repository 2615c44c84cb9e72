/*
 * Checks the timing helpers by what they write and return: nested block timers that send begin and
 * end lines to a callback, a stopwatch summed over blocks, frame counts and a record of intervals.
 * Real durations vary, so they are cut off, matched loosely or given a lower bound, while frames
 * and the interval clock are set by hand.
 */
using System.Diagnostics;

namespace Base.Tests.Logging;

public sealed class ExeTimerTests
{
    [Fact]
    public void Blocks_within_blocks_are_indented()
    {
        var lines = new List<string>();
        using (ExeTimer.GetFullIndent("a", lines.Add))
        using (ExeTimer.GetEndIndent("b", lines.Add))
        using (ExeTimer.GetSilent("silent"))
        using (ExeTimer.GetFullIndent(null, lines.Add))
        {
            // Four blocks are open here, yet the expected indent is 12 spaces, three steps of
            // four, so one of them adds no depth.
            var c = ExeTimer.GetFullIndent("c{0}", lines.Add);
            // The second DisposeEx returns the first result again and writes no second end line.
            Assert.Equal(c.DisposeEx(), c.DisposeEx());
            using (ExeTimer.GetFull("flat", lines.Add)) { }
        }
        string[] begins = ["⏁⏁ [a]", new string(' ', 12) + "⏁⏁ [c{0}]", new string(' ', 12) + "⏂⏂ [c{0}]", "⏁⏁ [flat]", "⏂⏂ [flat]", "    ⏂⏂ [b]", "⏂⏂ [a]"];
        Assert.Equal(begins, lines.Select(one => one[..(one.IndexOf(']') + 1)]));
        Assert.Matches(@"\[a\] ，耗时 \[.*秒\]。$", lines.Last());
    }

    [Fact]
    public void A_timer_may_end_on_another_thread() => FreshBase.Run(static () =>
    {
        var timer = ExeTimer.GetFullIndent("a", _ => { });
        Assert.Equal(1, ExeTimer.ActiveDepthCount);
        var worker = new Thread(timer.Dispose);
        worker.Start();
        worker.Join();
        // Dispose on the worker leaves the count read on this thread at 1.
        Assert.Equal(1, ExeTimer.ActiveDepthCount);
        ExeTimer.Disabled = true;
        Assert.Equal((0, "Disabled"), (ExeTimer.Full("b").DisposeEx(), ExeTimer.Full("b").ResultStr));
    });

    [Fact]
    public void A_stopwatch_sums_up_blocks()
    {
        var sum = new Stopwatch();
        for (var i = 0; i < 2; i++)
            using (ExeTimerSum.Create(sum))
                Thread.Sleep(2);
        Assert.False(sum.IsRunning);
        Assert.True(sum.ElapsedMilliseconds >= 4);
    }

    [Fact]
    public void Frames_are_counted_with_the_time() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        host.FrameCount = 7;
        var time = ExeTimeU.New;
        host.FrameCount = 10;
        time.Stop();
        // Stop has fixed the cost at 10 - 7 = 3, so this later frame no longer counts.
        host.FrameCount = 20;
        Assert.Equal(3, time.FrameCost);
        Assert.StartsWith("03帧 ", time.ElapsedStr);
        Assert.StartsWith("0007+03帧 ", time.ElapsedStrB);
        Assert.Equal(("NA", 0, "0秒"), (default(ExeTimeU).ElapsedStr, default(ExeTimeU).FrameCost, default(ExeTimerS).ElapsedStr));
    });

    [Fact]
    public void The_longest_interval_is_kept()
    {
        var now = 10L;
        var record = new ActionIntervalRecord(() => now);
        foreach (var next in new[] { 10, 30, 35 })
        {
            now = next;
            record.Touch();
        }
        Assert.Equal((3, 20L), (record.Count, record.MaxDelta));
        // Reset clears count and maximum while the clock reads 35, so the touch at 50 gives 50 -
        // 35 = 15.
        record.Reset();
        now = 50;
        record.Touch();
        Assert.Equal((1, 15L), (record.Count, record.MaxDelta));
    }
}
