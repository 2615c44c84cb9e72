namespace Base.Tests.Threads;

public sealed class WorkerTests
{
    [Fact]
    public void Work_that_throws_is_logged_and_leaves_the_counts_as_they_were() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        Assert.Equal("NA", KXThreadCounter.DumpRunningThread("后台线程", ",", "NA"));

        KXThreadPool.QueueAction("Pool", () => throw new TimeoutException());
        var thread = new KXThread("Own", background: true, () => throw new TimeoutException());
        thread.Start();
        thread.Thread.Join();
        Eventually(() => KXThreadCounter.DumpRunningThread("后台线程", ",", "NA") is "后台线程[Pool]:0,[Own]:0" or "后台线程[Own]:0,[Pool]:0");

        Assert.Equal((0, 0, 0, 1), (KXThreadCounter.WorkItemAlive, KXThreadCounter.WorkItemBooting, KXThreadCounter.WorkItemExecuting, KXThreadCounter.WorkItemExecuted));
        Assert.Single(host.Lines, line => line.StartsWithG("error 未捕获异常 [Pool]\r\nSystem.TimeoutException"));
        Assert.Single(host.Lines, line => line.StartsWithG("error 未捕获异常 [Own]\r\nSystem.TimeoutException"));
        Assert.Matches(@"^次数.*\r\n   1\t.*\tPool", KXThreadCounter.GetWorkItemCostAndReset().Replace("Own", "Pool"));
        Assert.Equal("", KXThreadCounter.GetWorkItemCostAndReset());
    });

    [Fact]
    public void Each_form_hands_its_arguments_over()
    {
        using var done = new CountdownEvent(7);
        var sum = 0;
        void Add(int number)
        {
            Interlocked.Add(ref sum, number);
            done.Signal();
        }
        KXThreadPool.QueueAction("Test", () => Add(1));
        KXThreadPool.QueueAction("Test", 2, Add);
        KXThreadPool.QueueAction("Test", 3, 4, (a, b) => Add(a * b));
        KXThreadPool.QueueAction("Test", 5, 6, 7, (a, b, c) => Add(a * b * c));
        KXThreadPool.QueueCallable("Test", KXCallable.Create(1, 2, 3, 4, (a, b, c, d) => Add(a * b * c * d)));
        KXThreadPool.QueueUserWorkItem("Test", state => Add(state is null ? 1000 : 0));
        KXThreadPool.QueueUserWorkItem("Test", 2000, state => Add((int)state!));
        Assert.True(done.Wait(10_000));
        Assert.Equal(1 + 2 + 12 + 210 + 24 + 3000, sum);

        Assert.Equal("QueueAction.memo", Assert.Throws<ArgumentNullException>(() => KXThreadPool.QueueAction(null!, () => { })).ParamName);
        Assert.Equal("KXThread(name)", Assert.Throws<ArgumentNullException>(() => new KXThread(null!, () => { })).ParamName);
        Assert.Equal("WrapThreadStart.memo", Assert.Throws<ArgumentNullException>(() => KXThreadWrapper.Wrap(() => { }, null!)).ParamName);
    }

    [Fact]
    public void Bound_work_can_run_again()
    {
        var calls = new List<string?>();
        KXCallable.Create(state => calls.Add(state?.ToString())).Call();
        var twice = KXCallable.Create("a", 1, (text, number) => calls.Add(text + number));
        twice.Call();
        twice.Call();
        Assert.Equal([null, "a1", "a1"], calls);
        var product = KXExecuable.Create(2, 3, 7, (a, b, c) => a * b * c);
        Assert.Equal((42, 42), (product.Exec(), product.Exec()));
    }

    [Fact]
    public void A_period_is_summed_up_and_the_next_starts_from_nothing() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        KXThreadCounter.ItemWaited(500_000);
        Assert.Equal(0, KXThreadCounter.WorkItemSlowlyBooted);
        KXThreadCounter.ItemWaited(500_001);
        KXThreadCounter.ItemQueued("A");
        KXThreadCounter.ItemStarted();
        KXThreadCounter.ItemTook("A", 120_000);
        KXThreadCounter.ItemQueued("B");
        KXThreadCounter.ItemEnded("A", 120_000, named: true);
        Assert.Matches(
            @"^线程快\[ 0正\| 1将\| *\d+系\|\d+底 峰\( 2忙\| 1正\| 1将\| *\d+系\|\d+底\) \( 50毫最延   1延\)      1次总  1实例 \(  12毫最长 A\) \]$",
            KXThreadCounter.GetWorkItemInfoAndReset(includeExecCost: true));
        Assert.Matches(
            @"峰\( 1忙\| 0正\| 1将\|.*\) \(  0毫最延   0延\)      0次总  0实例\]$",
            KXThreadCounter.GetWorkItemInfoAndReset(includeExecCost: false));
        Assert.Equal("[B]:1\r\n[A]:0", KXThreadCounter.RunningThreads);
        Assert.Equal(["快", "懒", "慢", "满"], new[] { 100, 500, 1000, 1001 }.Select(KXThreadCounter.GetPoolShortDesc));
    });

    /// <summary>Counting by name begins while work runs, and somebody throws what can't even be written down.</summary>
    [Fact]
    public void Work_never_ends_the_process() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        KXThreadCounterConfig.LockerDisabled = true;
        using var started = new SemaphoreSlim(0);
        using var go = new SemaphoreSlim(0);
        void Work()
        {
            started.Release();
            go.Wait();
            throw new Unspeakable();
        }
        var thread = new KXThread("late", Work);
        thread.Start();
        KXThreadPool.QueueAction("late", Work);
        started.Wait();
        started.Wait();
        KXThreadCounterConfig.LockerDisabled = false;
        go.Release(2);
        thread.Thread.Join();
        Assert.True(SpinWait.SpinUntil(static () => KXThreadCounter.WorkItemAlive == 0, 30_000));
        Assert.Equal("", KXThreadCounter.RunningThreads);
    });

    private sealed class Unspeakable : Exception
    {
        public override string Message => throw new InvalidOperationException();
    }

    /// <summary>As a boot step does that waits for the pool, while the work there asks whether the boot has run.</summary>
    [Fact]
    public void Work_of_a_run_doesnt_wait_for_its_end()
    {
        var boot = new OneTimeRunHelper();
        using var done = new ManualResetEventSlim();
        Assert.True(boot.TryRunOnce(() =>
        {
            KXThreadPool.QueueAction("boot", () =>
            {
                boot.TryRunOnce(static () => { });
                done.Set();
            });
            Assert.True(done.Wait(30_000));
        }));
    }

    [Fact]
    public void Whoever_leaves_without_having_come_hears_it() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        Assert.Equal("MW编程错误，TimerDict中找不到[A]", Assert.Throws<Exception>(() => KXThreadCounter.TimerDispose("A")).Message);
        KXThreadCounter.ThreadEnter("A");
        KXThreadCounter.ThreadExit("A", 0);
        Assert.Equal("MW编程错误，ThreadExit[A]<0", Assert.Throws<Exception>(() => KXThreadCounter.ThreadExit("A", 0)).Message);
    });

    [Fact]
    public void Counts_can_be_left_out() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        KXThreadCounterConfig.LockerDisabled = KXThreadCounterConfig.CounterDisabled = true;
        using var timer = new KXTimer("A", _ => { }, null, -1, -1);
        using var done = new ManualResetEventSlim();
        KXThreadPool.QueueAction("A", done.Set);
        Assert.True(done.Wait(10_000));
        Assert.Equal((0, 0, 1), (KXThreadCounter.MaxWorkItemAlive, KXThreadCounter.WorkingThreadMay, KXThreadCounter.TimerCount));
        Assert.Equal("Disabled", KXThreadCounter.DumpTimer("", "", ""));
        Assert.Equal("Disabled", KXThreadCounter.RunningThreads);
    });

    private static void Eventually(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, 10_000));
}
