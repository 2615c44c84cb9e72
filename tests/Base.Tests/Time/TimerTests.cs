/*
 * Runs timers, a debouncer and a heartbeat against the real clock and checks what their callbacks
 * did. Callbacks may arrive on other threads, so the tests wait on events, tasks or polled
 * conditions for up to ten seconds. Captured counters and lists carry the results from callback to
 * assertion. The tests that read the log run inside FreshBase.Run and install their fake host
 * first.
 */
namespace Base.Tests.Time;

public sealed class TimerTests
{
    [Fact]
    public void A_callback_that_throws_is_logged_and_the_timer_goes_on() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        using var twice = new CountdownEvent(2);
        var timer = new KXTimer("A", state =>
        {
            // Signal throws once the count is zero, and the timer keeps calling after the second
            // tick.
            if (!twice.IsSet)
                twice.Signal();
            throw new TimeoutException(state!.ToString());
        }, "late", 0, 1);
        Assert.True(twice.Wait(10_000));
        Assert.Equal((1, "[A]:1"), (KXThreadCounter.TimerCount, KXThreadCounter.DumpTimer("", "", "")));
        timer.Dispose();
        Assert.Equal("MW编程错误，TimerDict[A]<0", Assert.Throws<Exception>(timer.Dispose).Message);
        // A callback may still be running after Dispose, so the log is read once the count is back
        // at 0.
        Assert.True(SpinWait.SpinUntil(() => KXThreadCounter.RunningThreads == "[A]:0", 10_000));
        Assert.Contains(host.Lines, line => line.StartsWithG("error TimerCallback[A]执行异常\r\nSystem.TimeoutException: late"));
    });

    [Fact]
    public void A_fine_timer_ticks_until_it_is_stopped()
    {
        using var ticks = new CountdownEvent(3);
        var timer = new HighResolutionTimerDefault("test", 1, ticks, state =>
        {
            if (!((CountdownEvent)state!).IsSet)
                ((CountdownEvent)state).Signal();
        });
        Assert.Same(timer, timer.Start());
        Assert.Contains("已经Start", Assert.Throws<Exception>(timer.Start).Message);
        Assert.True(ticks.Wait(10_000));
        timer.Dispose();
        timer.Dispose();

        var ticked = 0;
        var later = new HighResolutionTimerDefault("test", 60_000, null, _ => ticked++);
        later.Start().Dispose();
        Assert.Equal(0, ticked);
    }

    [Fact]
    public void A_tick_may_end_its_timer_by_throwing_or_disposing() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var ticks = 0;
        var timer = new HighResolutionTimerDefault("A", 1, null, _ => throw new TimeoutException($"{++ticks}"));
        timer.Start();
        Assert.True(SpinWait.SpinUntil(() => host.Lines.Any(line => line.StartsWithG("error 程序编写错误：HighResolutionTimerDefault[A]异常")), 10_000));
        timer.Dispose();

        HighResolutionTimerDefault? own = null;
        own = new HighResolutionTimerDefault("B", 1, null, _ => { ticks++; own!.Dispose(); });
        own.Start();
        // Timer A added exactly one tick before its exception ended it, so B's first tick makes 2.
        // A timer that went on would overshoot.
        Assert.True(SpinWait.SpinUntil(() => ticks == 2, 10_000));
        own.Dispose();
        Assert.Equal(2, ticks);
    });

    [Fact]
    public async Task Only_the_last_of_a_burst_runs()
    {
        using var debouncer = new Debouncer(TimeSpan.FromMilliseconds(300));
        var ran = new TaskCompletionSource<int>();
        for (var i = 0; i < 5; i++)
        {
            // A for loop has one variable for all its closures; without the copy they would read
            // its value at run time.
            var call = i;
            debouncer.Execute(() => ran.SetResult(call));
        }
        Assert.Equal(4, await ran.Task.WaitAsync(TimeSpan.FromSeconds(10)));
        var late = false;
        debouncer.Execute(() => late = true);
        debouncer.Dispose();
        await Task.Delay(400);
        Assert.False(late);
    }

    [Fact]
    public async Task Heartbeats_tell_the_first_failure_and_the_recovery()
    {
        List<string> heard = [];
        var sent = 0;
        HeartBeatHelper? heart = null;
        heart = new HeartBeatHelper(TimeSpan.FromHours(1), async () =>
        {
            // The interval is an hour, so only this request brings the next beat within the time
            // limit.
            heart!.Trigger();
            var number = ++sent;
            if (number == 6)
                heart.Stop();
            await Task.Yield();
            if (number is 2 or 3)
                throw new TimeoutException($"{number}");
            if (number == 4)
                throw new Exception("4");
        }, () => heard.Add("ok"), e => heard.Add(e.Message), () => heard.Add("stopped"));
        await heart.StartAsync().WaitAsync(TimeSpan.FromSeconds(10));
        // Beat 3 is silent as a repeated failure. Beat 4 throws a plain Exception, and its message
        // is not reported.
        Assert.Equal(["2", "ok", "stopped"], heard);
    }
}
