/*
 * Pins down the time helpers: text forms of durations and moments, clocks and stopwatches, timers,
 * delays and counted statistics. Formatting cases compare exact texts, while code that runs on the
 * real clock is checked with ranges, waits up to a limit, or loops that retry until two calls fell
 * close enough together. Delays are driven in two ways: some tests call Tick on a table of their
 * own, another registers the high resolution timer and lets it tick. Tests that read the log or
 * change the registered tick run inside FreshBase.Run.
 */
using System.Globalization;
using System.Text;

namespace Base.Tests.Time;

public sealed class ClockTests
{
    /// <summary>
    /// Fractions are cut, not rounded: 0.999 s becomes 0秒 without milliseconds. Zero minutes and
    /// seconds are left out, so two hours give 02小时 alone. A negative span is 0秒 in the short form
    /// but keeps its sign as a clock. The clock without milliseconds is empty for 0 and 0.999 s.
    /// </summary>
    [Theory]
    [InlineData("0:00:00", "0秒", "0秒", "", "")]
    [InlineData("0:00:00.999", "0.999秒", "0秒", "00.999", "")]
    [InlineData("0:00:05", "5.000秒", "5秒", "05.000", "05")]
    [InlineData("0:01:05.25", "01分5.250秒", "01分5秒", "01:05.250", "01:05")]
    [InlineData("2:00:00", "02小时", "02小时", "02:00:00.000", "02:00:00")]
    [InlineData("1.02:00:00", "1天02小时", "1天02小时", "1-02:00:00.000", "1-02:00:00")]
    [InlineData("-0:00:05", "0秒", "0秒", "-00:00:05.000", "-00:00:05")]
    public void Durations_are_written_short_or_as_a_clock(string span, string withMS, string without, string clockMS, string clock)
    {
        var time = TimeSpan.Parse(span);
        Assert.Equal((withMS, without), (time.FormatTimeSpanShort(), time.FormatTimeSpanShort(false)));
        Assert.Equal((clockMS, clock), (time.FormatTimeSpanFixed(true), time.FormatTimeSpanFixed(false)));
    }

    /// <summary>
    /// Clocks are padded on the left to seven characters, so 5 seconds stand behind six blanks.
    /// Hours are not carried into days: 1 day and 1:01:01 become 25:01:01, which is one character
    /// wider. A negative span gives seven blanks.
    /// </summary>
    [Theory]
    [InlineData("0:00:05", "      5")]
    [InlineData("0:00:35", "     35")]
    [InlineData("0:01:05", "   1:05")]
    [InlineData("0:59:59", "  59:59")]
    [InlineData("1:00:00", "1:00:00")]
    [InlineData("1.01:01:01", "25:01:01")]
    [InlineData("-2:00:00", "       ")]
    public void Durations_stand_below_each_other(string span, string clock)
    {
        Assert.Equal(clock, TimeSpan.Parse(span).FormatTimeSpanFixedLen());
    }

    [Fact]
    public void Clocks_in_Beijing_are_eight_hours_ahead()
    {
        var time = new DateTime(2024, 3, 15, 16, 30, 0, DateTimeKind.Utc);
        Assert.Equal(("2024-0316 00:30:00.000", "0316"), (time.ToBJString(), time.ToBJString("MMdd")));
        // default(DateTime) is not marked as UTC either, so this case has to be answered before
        // the check that throws below.
        Assert.Equal("NULL", default(DateTime).ToBJString());
        Assert.Equal("ToBJString只支持UTC", Assert.Throws<Exception>(() => time.ToLocalTime().ToBJString()).Message);
        // 26 hours are 1 day and 2 hours. Only the start is compared, as time passes between the
        // two readings of the clock.
        Assert.StartsWith("1天02小时", DateTime.Now.AddHours(-26).Age());
    }

    [Fact]
    public void A_stopwatch_counts_only_while_it_runs()
    {
        var watch = new KXStopWatch();
        Assert.Equal(0, watch.ElapsedTS);
        watch.Start();
        Thread.Sleep(2);
        // A second Start while running must not begin anew: the total below still holds the first
        // 2 ms of sleep, at least 10,000 ticks of 100 ns.
        watch.Start();
        watch.Stop();
        var total = watch.ElapsedTS;
        Thread.Sleep(2);
        watch.Stop();
        Assert.Equal(total, watch.ElapsedTS);
        Assert.True(total >= TimeSpan.TicksPerMillisecond);
        watch.Start();
        Thread.Sleep(2);
        Assert.True(watch.ElapsedTS > total);
        watch.Stop();
        watch.Reset();
        Assert.Equal(0, watch.ElapsedTS);
    }

    [Fact]
    public void Both_kinds_of_stamp_name_the_same_moment()
    {
        // The raw stamp is read first, so the other can only be later and the difference starts at
        // 0.
        var (raw, ts) = (SharedG.RawTS, SharedG.TS);
        Assert.InRange((SharedG.TS2DateTime(ts) - SharedG.RawTS2DateTime(raw)).TotalMilliseconds, 0, 50);
        Assert.InRange((DateTime.UtcNow - SharedG.TS2DateTime(SharedG.TS)).TotalMilliseconds, -1000, 1000);
    }

    [Fact]
    public void A_shared_clock_counts_from_its_moment()
    {
        Assert.InRange(new ClockFromSameDTUTC(DateTime.UtcNow.AddSeconds(-10)).LClock, 10_000, 11_000);
        // A start one hour ahead gives a clock near zero, not minus 3,600,000.
        Assert.InRange(new ClockFromSameDTUTC(DateTime.UtcNow.AddHours(1)).LClock, 0, 1_000);
    }
}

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
            if (!twice.IsSet)
                twice.Signal();
            throw new TimeoutException(state!.ToString());
        }, "late", 0, 1);
        Assert.True(twice.Wait(10_000));
        // The timer counts as one under its name until Dispose; a second Dispose takes the count
        // below zero and throws.
        Assert.Equal((1, "[A]:1"), (KXThreadCounter.TimerCount, KXThreadCounter.DumpTimer("", "", "")));
        timer.Dispose();
        Assert.Equal("MW编程错误，TimerDict[A]<0", Assert.Throws<Exception>(timer.Dispose).Message);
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
            var call = i;
            debouncer.Execute(() => ran.SetResult(call));
        }
        Assert.Equal(4, await ran.Task.WaitAsync(TimeSpan.FromSeconds(10)));
        var late = false;
        debouncer.Execute(() => late = true);
        debouncer.Dispose();
        // The pause of 400 ms outlasts the 300 ms delay, so an action that Dispose had not dropped
        // would have run.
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
            // The request is made while a beat is running and must be kept until it ends;
            // otherwise the next one is an hour away.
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
        // Beats 2 and 3 fail with a timeout and only the first is told. The recovery is told once,
        // and Stop in beat 6 lets the task of StartAsync end.
        Assert.Equal(["2", "ok", "stopped"], heard);
    }
}

public sealed class DelayTests
{
    [Fact]
    public void Delays_need_the_tick_and_end_by_it() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var error = Assert.Throws<ArgumentNullException>(TaskUtils.InitIf);
        Assert.StartsWith("GTimer必须由派生类来初始化。", error.Message);
        // Registering depends on a bound timer factory: refused before Bind, accepted after it.
        Assert.False(GTimerHighResolutionImpl.Enable_Register());
        Solo<IHighResolutionTimerFac, HighResolutionTimerFacDefault>.Bind();
        Assert.True(GTimerHighResolutionImpl.Enable_Register());
        GTimerHighResolutionImpl.Register();
        GTimerHighResolutionImpl.Register();

        Assert.True(TaskUtils.Delay(-5).IsCompleted && TaskUtils.DelayUntil(0).IsCompleted);
        var agent = new TaskUtils.DelayAgent();
        Task withdrawn, last;
        long began;
        // Repeats until both calls fell within 300 ms. Otherwise the first delay could have ended
        // before the second call withdrew it.
        do
        {
            began = SharedG.LClock;
            (withdrawn, last) = (agent.Delay(300), agent.Delay(301));
        }
        while (SharedG.LClock - began >= 300);
        var delays = new[] { 1, 30, 60, 61, 100 }.Select(ms =>
        {
            var start = SharedG.LClock;
            var delay = ms > 60 ? new TaskUtils.DelayAgent().Delay(ms) : TaskUtils.Delay(ms);
            // ExecuteSynchronously takes the time on the thread that ends the delay. A queued
            // continuation could start later and hide a delay that ended too early.
            return delay.ContinueWith(_ => SharedG.LClock - start >= ms, TaskContinuationOptions.ExecuteSynchronously);
        }).ToArray();
        Assert.All(delays, one => Assert.True(one.Wait(10_000) && one.Result));
        Assert.True(last.Wait(10_000));
        // The last delay was due 1 ms after the withdrawn one, so by now the first would have
        // ended too if it still counted.
        Assert.False(withdrawn.IsCompleted);

        ApplicationEventHub.InvokeWhenAppExit();
        TaskUtils.Dispose();
        // A tick may have been under way.
        Assert.True(SpinWait.SpinUntil(() => !TaskUtils.Delay(1).Wait(50), 10_000));
    });

    [Fact]
    public void Short_delays_share_a_task_and_outlive_a_tick_that_is_held_up()
    {
        var table = new TaskUtilsG6();
        Task one, other;
        long before;
        // The clock must show the same millisecond before and after, since only then is it certain
        // that both delays have the same due time.
        do
        {
            before = SharedG.LClock;
            (one, other) = (table.Delay(10), table.Delay(10));
        }
        while (before != SharedG.LClock);
        Assert.Same(one, other);

        List<Task> delays = [];
        // Fills the table for 200 ms without a Tick, so that entries pass their due time unserved.
        // One Tick after the longest delay must then end them all.
        for (var watch = KXStopWatch.StartNew(); watch.Elapsed < TimeSpan.FromMilliseconds(200);)
            for (var ms = 1; ms <= TaskUtilsG6.MAX_DELAY_MS; ms++)
                delays.Add(table.Delay(ms));
        Thread.Sleep(TaskUtilsG6.MAX_DELAY_MS + 1);
        table.Tick();
        Assert.All(delays, delay => Assert.True(delay.IsCompleted));
    }

    [Fact]
    public void Whatever_is_due_ends_at_one_tick()
    {
        var table = new TaskUtilsSorted();
        // Delays of zero or less are due at once. With 3,000 different times, a Tick that stopped
        // after a first batch would be noticed.
        var due = Enumerable.Range(0, 3000).Select(ms => table.Delay(-ms)).ToList();
        var later = table.Delay(100_000);
        table.Tick();
        Assert.All(due, delay => Assert.True(delay.Task.IsCompleted));
        Assert.False(later.Task.IsCompleted);
    }

    [Fact]
    public void A_shared_delay_stays_for_those_who_still_wait()
    {
        var table = new TaskUtilsSorted();
        TaskUtilsSorted.DelayTask one, other;
        do
            (one, other) = (table.Delay(5), table.Delay(5));
        while (one != other);
        // Remove withdraws one waiter, not the entry: two asked for it, so it still ends. Further
        // down the only waiter leaves, and the task stays open after its time.
        table.Remove(one);
        Thread.Sleep(6);
        table.Tick();
        Assert.True(other.Task.IsCompleted);

        var alone = table.Delay(1);
        table.Remove(alone);
        Thread.Sleep(2);
        table.Tick();
        Assert.False(alone.Task.IsCompleted);
    }
}

public sealed class StatisticsTests
{
    public StatisticsTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    [Fact]
    public void Costs_are_listed_with_the_dearest_on_top()
    {
        var costs = new ActionCountCostDict();
        costs.AddItem(null, 1);
        costs.AddItem("often", 0.5);
        costs.AddItem("often", 0.5);
        costs.AddItem("dear", 1234.5);
        const string head = "次数\t总耗时\t\t平均\t\t操作";
        const string often = "\r\n   2\t 1.000\t\t0.500\t\toften";
        const string dear = "\r\n   1\t1,234.500\t\t1,234.500\t\tdear";
        const string sum = "\r\n   3\t1,235.500\r\n";
        // With simple false the table comes three times: dear leads the first two, and often,
        // which has the higher count, leads the last. The sum stands once at the end.
        Assert.Equal(head + dear + often + "\r\n" + dear + often + "\r\n" + often + dear + sum, costs.GetInfo(reset: false, simple: false));
        Assert.Equal(head + often + dear + sum, costs.GetInfo(reset: true, simple: true));
        Assert.Equal("", costs.GetInfo(reset: true, simple: true));
        Assert.Equal(0, default(ActionCountCost).Avg);
    }

    [Fact]
    public void A_window_keeps_the_newest_but_one()
    {
        var window = new FixedCircularQueue<int>(4);
        for (var i = 1; i <= 6; i++)
            window.Enqueue(i);
        // A capacity of 4 keeps three items, so 1, 2 and 3 are gone after six.
        Assert.Equal([4, 5, 6], window);
        Assert.Equal((4, 6), (window.Dequeue(), window[1]));
        Assert.Throws<ArgumentOutOfRangeException>(() => window[2]);
        window.Clear();
        window.Enqueue(7);
        Assert.Equal([7], window);
    }

    [Fact]
    public void Samples_are_spread_over_ranges()
    {
        var whole = new IntRangeCounter(4096, stopOnOverFlow: false);
        Assert.Equal("延迟: Empty", whole.GetResult("延迟", [], 10));
        foreach (var sample in new[] { 5, 10, 2000, 9 })
            whole.NewData(sample);
        Assert.Equal("延迟AVG [506][<10 : 2], [<50 : 1], [>50 : 1], Maxs: 2,000, 10, 9, 5, ", whole.GetResult("延迟", [10, 50], 10));
        Assert.Equal("AVG [0][<10 : 0], [>10 : 0], Maxs: ", new IntRangeCounter(8, false).GetResult("", [10], 10));

        var parts = new FloatRangeCounter(8, stopOnOverFlow: false);
        parts.NewData(1.25f);
        parts.NewData(2.5f);
        // 2.5 is not below the limit 2.5. The average 1.875 and the sample 1.25 are rounded to one
        // decimal place.
        Assert.Equal("均值 [1.9][<1.5 : 1], [<2.5 : 0], [>2.5 : 1], 最大: 2.5, 1.3, ", parts.GetResult("", [1.5f, 2.5f], 10));
    }

    /// <summary>
    /// maxCount is one more than the number shown: 3 prints 3 and 2, while 1 prints nothing.
    /// </summary>
    [Theory]
    [InlineData(1, "")]
    [InlineData(3, "3, 2, ")]
    public void One_fewer_than_asked_of_the_largest_are_shown(int maxCount, string shown)
    {
        var text = new StringBuilder();
        SimpleRangeCounter.DoWork(text, [1, 2, 3], [10], maxCount);
        Assert.EndsWith("Maxs: " + shown, text.ToString());
    }
}
