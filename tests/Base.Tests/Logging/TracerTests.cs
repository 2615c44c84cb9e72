/*
 * Checks the diagnostic helpers: tracing of live objects, nesting level, block timers, interval
 * records and the naming of calling code from stack traces. Tests that depend on the host set up a
 * FakeHost and change its values between calls, while the timer tests collect log lines through a
 * callback. The stack tests call small local functions, so that the frames under inspection are
 * known.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Base.Tests.Logging;

public sealed class TracerTests
{
    [Fact]
    public void Objects_are_traced_as_long_as_they_live() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        // Sets the limit to 2 and must come before the first TryAdd. The limit applies to living
        // objects: three adds succeed below, because the collected one has freed its place.
        File.WriteAllText(Path.Combine(host.ProjectRoot!, "_KXRuntimeOptions", "GCTracerCount.txt"), "2");
        var kept = new object();
        Assert.True(GCTracer.TryAdd("kept", kept));
        AddGarbage();
        GC.Collect();
        Assert.Equal("总(2)尚未GC(1:kept)", GCTracer.GetInfo());
        Assert.True(GCTracer.TryAdd("more", host));
        Assert.False(GCTracer.TryAdd("too many", host));
        Assert.Equal(2, GCTracer.Alive);
        // Keeps the object reachable up to here; without it the JIT could let the collection above
        // take it, and the count of 1 would fail.
        GC.KeepAlive(kept);

        // Not inlined, so that no stack slot or register of the caller still holds the new object
        // when the collection runs.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void AddGarbage() => Assert.True(GCTracer.TryAdd("garbage", new object()));
    });

    [Fact]
    public void The_most_threads_at_once_are_kept()
    {
        var detector = new ParallelLevelDetector();
        using (detector.NewExec)
        using (detector.NewExec) { }
        // A single level after two nested ones must not lower the maximum of 2.
        using (detector.NewExec) { }
        Assert.Equal(2, detector.MaxParallel);
    }
}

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
            // The braces must come out unchanged, so a name isn't treated as a format string.
            var c = ExeTimer.GetFullIndent("c{0}", lines.Add);
            // The second DisposeEx returns the first result again and logs nothing: the expected
            // lines hold one end for c.
            Assert.Equal(c.DisposeEx(), c.DisposeEx());
            using (ExeTimer.GetFull("flat", lines.Add)) { }
        }
        // Each level is four spaces wide: b ends at one level and c sits at three, though four
        // blocks are open around it. GetFull ignores the depth, and the silent and the unnamed
        // block write no line.
        string[] begins = ["⏁⏁ [a]", new string(' ', 12) + "⏁⏁ [c{0}]", new string(' ', 12) + "⏂⏂ [c{0}]", "⏁⏁ [flat]", "⏂⏂ [flat]", "    ⏂⏂ [b]", "⏂⏂ [a]"];
        // Cuts each line after its first bracket, as the elapsed time behind it differs from run
        // to run.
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
        // Ending the timer on the worker doesn't lower the count read on this thread.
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
        // The watch stands still between blocks and goes on from its old value, so two sleeps of 2
        // ms add up to at least 4.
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
        // Comes after Stop, so it must not count: the cost stays 10 - 7 = 3.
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
        // The times 10, 30 and 35 give gaps of 20 and 5, of which 20 is kept.
        Assert.Equal((3, 20L), (record.Count, record.MaxDelta));
        record.Reset();
        now = 50;
        record.Touch();
        // Reset clears count and maximum but keeps the last time, hence 50 - 35 = 15.
        Assert.Equal((1, 15L), (record.Count, record.MaxDelta));
    }
}

public sealed class CallerTests
{
    private static readonly string here = typeof(CallerTests).FullName!;

    [Fact]
    public async Task Code_is_named_as_its_developer_wrote_it()
    {
        Assert.Equal(here, Caller());
        await Task.Yield();
        // After the yield the method is resumed from the thread pool, inside a nested state
        // machine type; the name must still be that of the outer class.
        Assert.Equal(here, Caller());
        Func<Task<string>> lambda = async () =>
        {
            await Task.Yield();
            return Caller();
        };
        Assert.Equal(here, await lambda());
        Assert.Equal(here, new[] { 1 }.Select(_ => Caller()).Single());

        [MethodImpl(MethodImplOptions.NoInlining)]
        static string Caller() => StackTraceUsageUtils.GetClassFullName();
    }

    [Fact]
    public async Task Methods_are_named_so_too()
    {
        // In an async method the current frame is the MoveNext of its state machine, which has to
        // be led back to the written name.
        Assert.Equal(nameof(Methods_are_named_so_too), Name(new StackFrame(0)));
        await Task.Yield();
        Assert.Equal(nameof(Methods_are_named_so_too), Name(new StackFrame(0)));
        Func<Task<string?>> lambda = async () =>
        {
            await Task.Yield();
            return Name(new StackFrame(0));
        };
        Assert.Equal(nameof(Methods_are_named_so_too), await lambda());

        static string? Name(StackFrame frame) => StackTraceUsageUtils.GetStackFrameMethodName(frame.GetMethod(), false, true, true);
    }

    [Fact]
    public void Libraries_call_nobody()
    {
        Assert.Equal("", StackTraceUsageUtils.LookupClassNameFromStackFrame(FrameOf(typeof(List<int>))));
        Assert.Equal("", StackTraceUsageUtils.LookupClassNameFromStackFrame(FrameOf(typeof(Mini))));

        // The frame below the call that a library makes.
        static StackFrame FrameOf(Type library)
        {
            // Filled by the callback, which both libraries run before they return. Frames are
            // listed from the innermost outwards, so the first match is the library method nearest
            // to the callback.
            StackTrace? seen = null;
            if (library == typeof(Mini))
                Mini.EatException(() => seen = new StackTrace());
            else
                new List<int> { 1 }.ForEach(_ => seen = new StackTrace());
            return seen!.GetFrames().First(one => one.GetMethod()!.DeclaringType!.Assembly == library.Assembly);
        }
    }

    [Fact]
    public void A_trace_begins_where_it_gets_interesting()
    {
        Assert.StartsWith("at " + here, Within(one => one.Name == nameof(A_trace_begins_where_it_gets_interesting)).TrimStart());
        // If no frame matches, the trace isn't cut down to nothing but still shows the helper
        // itself.
        Assert.Contains(nameof(Within), Within(_ => false));

        [MethodImpl(MethodImplOptions.NoInlining)]
        static string Within(Func<System.Reflection.MethodBase, bool> stop) => StackTraceUsageUtils.SmartStackTrace(stop);
    }
}
