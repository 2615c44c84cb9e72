/*
 * Checks the wrappers for pool work and threads together with their counters, then Task helpers,
 * locks, and flags that let one caller through. Work passes from a queueing call through the
 * counters to the callback, and a throwing callback must still be logged and counted off. The
 * counters are static, so the tests that read them run through FreshBase.Run. Elsewhere, results
 * of other threads are awaited through events, joins or polling with a limit.
 */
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
        // Join covers the thread's own work only; a pool item offers nothing to join, which is why
        // the counts are polled next.
        thread.Thread.Join();
        // Finished names stay listed with 0, and either may come first, as the two pieces of work
        // race.
        Eventually(() => KXThreadCounter.DumpRunningThread("后台线程", ",", "NA") is "后台线程[Pool]:0,[Own]:0" or "后台线程[Own]:0,[Pool]:0");

        // The last number is 1 and not 2: work on a thread of its own isn't counted as a work
        // item.
        Assert.Equal((0, 0, 0, 1), (KXThreadCounter.WorkItemAlive, KXThreadCounter.WorkItemBooting, KXThreadCounter.WorkItemExecuting, KXThreadCounter.WorkItemExecuted));
        Assert.Single(host.Lines, line => line.StartsWithG("error 未捕获异常 [Pool]\r\nSystem.TimeoutException"));
        Assert.Single(host.Lines, line => line.StartsWithG("error 未捕获异常 [Own]\r\nSystem.TimeoutException"));
        // Replacing one name by the other lets a single pattern accept whichever row comes first.
        // Reading also clears, so the second call gives an empty text.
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
            // Add runs on several pool threads, hence the atomic addition. Signal comes last, so
            // that a finished wait means a complete sum.
            Interlocked.Add(ref sum, number);
            done.Signal();
        }
        KXThreadPool.QueueAction("Test", () => Add(1));
        KXThreadPool.QueueAction("Test", 2, Add);
        KXThreadPool.QueueAction("Test", 3, 4, (a, b) => Add(a * b));
        KXThreadPool.QueueAction("Test", 5, 6, 7, (a, b, c) => Add(a * b * c));
        KXThreadPool.QueueCallable("Test", KXCallable.Create(1, 2, 3, 4, (a, b, c, d) => Add(a * b * c * d)));
        // Without a state the callback must get null and adds 1000; with the 2000 of the next call
        // this makes the 3000 in the expected sum. A swapped or missing argument would change the
        // total.
        KXThreadPool.QueueUserWorkItem("Test", state => Add(state is null ? 1000 : 0));
        KXThreadPool.QueueUserWorkItem("Test", 2000, state => Add((int)state!));
        Assert.True(done.Wait(10_000));
        Assert.Equal(1 + 2 + 12 + 210 + 24 + 3000, sum);

        // ParamName carries the place as well as the argument, so these exact texts are part of
        // what callers see.
        Assert.Equal("QueueAction.memo", Assert.Throws<ArgumentNullException>(() => KXThreadPool.QueueAction(null!, () => { })).ParamName);
        Assert.Equal("KXThread(name)", Assert.Throws<ArgumentNullException>(() => new KXThread(null!, () => { })).ParamName);
        Assert.Equal("WrapThreadStart.memo", Assert.Throws<ArgumentNullException>(() => KXThreadWrapper.Wrap(() => { }, null!)).ParamName);
    }

    [Fact]
    public void Bound_work_can_run_again()
    {
        var calls = new List<string?>();
        // A callback that wants a state but was bound to none is given null.
        KXCallable.Create(state => calls.Add(state?.ToString())).Call();
        var twice = KXCallable.Create("a", 1, (text, number) => calls.Add(text + number));
        twice.Call();
        twice.Call();
        Assert.Equal([null, "a1", "a1"], calls);
        // Arguments stay bound after a run, so 2 * 3 * 7 gives 42 both times.
        var product = KXExecuable.Create(2, 3, 7, (a, b, c) => a * b * c);
        Assert.Equal((42, 42), (product.Exec(), product.Exec()));
    }

    [Fact]
    public void A_period_is_summed_up_and_the_next_starts_from_nothing() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        // Exactly 500,000 doesn't count as slow, one more does. The report below shows 500,001 as
        // 50 ms, so the unit is a ten-thousandth of a millisecond, and the 120,000 of A become 12
        // ms.
        KXThreadCounter.ItemWaited(500_000);
        Assert.Equal(0, KXThreadCounter.WorkItemSlowlyBooted);
        KXThreadCounter.ItemWaited(500_001);
        KXThreadCounter.ItemQueued("A");
        KXThreadCounter.ItemStarted();
        KXThreadCounter.ItemTook("A", 120_000);
        // B is queued after A has started and before it ends. This makes the peaks 2 alive, 1
        // executing and 1 booting; queued any earlier, B would raise the booting peak to 2.
        KXThreadCounter.ItemQueued("B");
        KXThreadCounter.ItemEnded("A", 120_000, named: true);
        Assert.Matches(
            @"^线程快\[ 0正\| 1将\| *\d+系\|\d+底 峰\( 2忙\| 1正\| 1将\| *\d+系\|\d+底\) \( 50毫最延   1延\)      1次总  1实例 \(  12毫最长 A\) \]$",
            KXThreadCounter.GetWorkItemInfoAndReset(includeExecCost: true));
        // Totals and delays are back at 0, but the peaks restart from what is present: B is still
        // alive and booting, hence 1, 0 and 1.
        Assert.Matches(
            @"峰\( 1忙\| 0正\| 1将\|.*\) \(  0毫最延   0延\)      0次总  0实例\]$",
            KXThreadCounter.GetWorkItemInfoAndReset(includeExecCost: false));
        Assert.Equal("[B]:1\r\n[A]:0", KXThreadCounter.RunningThreads);
        // 1000 is the last value of its step and 1001 the first of the next.
        Assert.Equal(["快", "懒", "慢", "满"], new[] { 100, 500, 1000, 1001 }.Select(KXThreadCounter.GetPoolShortDesc));
    });

    /// <summary>Counting by name begins while work runs, and somebody throws what can't even be written down.</summary>
    [Fact]
    public void Work_never_ends_the_process() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        // With this set, both pieces of work enter without being counted by name. It is cleared
        // while they are held, so they leave without a matching entry, which must neither throw
        // nor leave a name behind.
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
        // One wait for each piece of work: both have to be inside before the setting changes, or
        // one might enter counted.
        started.Wait();
        started.Wait();
        KXThreadCounterConfig.LockerDisabled = false;
        go.Release(2);
        thread.Thread.Join();
        Assert.True(SpinWait.SpinUntil(static () => KXThreadCounter.WorkItemAlive == 0, 30_000));
        Assert.Equal("", KXThreadCounter.RunningThreads);
    });

    /// <summary>
    /// Exception.ToString reads Message, so even an attempt to log this exception throws.
    /// </summary>
    private sealed class Unspeakable : Exception
    {
        public override string Message => throw new InvalidOperationException();
    }

    /// <summary>As a boot step does that waits for the pool, while the work there asks whether the boot has run.</summary>
    [Fact]
    public void Work_of_a_run_doesnt_wait_for_its_end()
    {
        // The pool's call has to return while the first run is still going on. If it waited for
        // that run to end, each side would wait for the other, and done would stay unset until the
        // 30 seconds are over.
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
        // This exit uses up the one entry; the next would take the count to -1 and is refused.
        KXThreadCounter.ThreadExit("A", 0);
        Assert.Equal("MW编程错误，ThreadExit[A]<0", Assert.Throws<Exception>(() => KXThreadCounter.ThreadExit("A", 0)).Message);
    });

    [Fact]
    public void Counts_can_be_left_out() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        // The expected values show what remains: the timer is still counted, while work item peaks
        // stay 0 and both dumps answer "Disabled".
        KXThreadCounterConfig.LockerDisabled = KXThreadCounterConfig.CounterDisabled = true;
        using var timer = new KXTimer("A", _ => { }, null, -1, -1);
        using var done = new ManualResetEventSlim();
        KXThreadPool.QueueAction("A", done.Set);
        Assert.True(done.Wait(10_000));
        Assert.Equal((0, 0, 1), (KXThreadCounter.MaxWorkItemAlive, KXThreadCounter.WorkingThreadMay, KXThreadCounter.TimerCount));
        Assert.Equal("Disabled", KXThreadCounter.DumpTimer("", "", ""));
        Assert.Equal("Disabled", KXThreadCounter.RunningThreads);
    });

    /// <summary>
    /// For counts that change shortly after the work itself is over, on a thread that can't be
    /// joined.
    /// </summary>
    private static void Eventually(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, 10_000));
}

/// <summary>
/// Shared so that Assert.Same can tell the very exception from a wrapped one.
/// </summary>
public sealed class TaskTests
{
    private static readonly TimeoutException late = new("late");

    [Fact]
    public void One_continuation_runs_or_none()
    {
        List<object?> heard = [];
        void Hear<T>(T what) => heard.Add(what);
        Task.FromResult(5).SuccessG(Hear).ErrorG(Hear);
        Task.FromException<int>(late).SuccessG(Hear).ErrorG(Hear);
        // A cancelled task counts neither as success nor as error, so this line adds nothing and
        // the list ends up with three entries.
        Task.FromCanceled<int>(new(true)).OnEnd(Hear, Hear);
        Task.CompletedTask.OnEnd(() => heard.Add("done"), Hear);
        Assert.Equal([5, late, "done"], heard);
    }

    private sealed class MainThread : SynchronizationContext
    {
        public readonly List<Action> Posted = [];
        /// <summary>
        /// Keeps d and state together for later and runs nothing itself.
        /// </summary>
        public override void Post(SendOrPostCallback d, object? state) => Posted.Add(() => d(state));
    }

    [Fact]
    public void Continuations_can_wait_for_the_main_thread()
    {
        var before = SynchronizationContext.Current;
        var main = new MainThread();
        SynchronizationContext.SetSynchronizationContext(main);
        try
        {
            var heard = 0;
            Task.FromResult(5).OnEndInUI(number => heard = number, _ => Assert.Fail());
            // Even a task that is already finished must go through Post; a direct call would have
            // set 5 by now.
            Assert.Equal(0, heard);
            Assert.Single(main.Posted)();
            Assert.Equal(5, heard);
        }
        finally
        {
            // Undone even when an assertion fails, since the thread and its context outlive the
            // test.
            SynchronizationContext.SetSynchronizationContext(before);
        }
    }

    [Fact]
    public void Only_a_single_exception_is_unwrapped_once()
    {
        var one = new AggregateException(late);
        Assert.Same(late, one.UnwrapIfSingleExceptionG());
        Assert.Same(one, new AggregateException(one).UnwrapIfSingleExceptionG());
        var two = new AggregateException(late, late);
        // With two inner exceptions there is no single one to pick, so the aggregate itself comes
        // back.
        Assert.Same(two, two.UnwrapIfSingleExceptionG());
        Assert.Null(Task.CompletedTask.UnwrapIfSingleExceptionG());
    }

    [Fact]
    public void A_task_nobody_awaits_tells_its_failure() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        new TimeoutException("late").AsTaskExceptionG().CatchAndLog();
        new TimeoutException("late").AsTaskExceptionG().CatchAndLogFatal("保存{0}失败");
        // A task that succeeds writes no error, so the log holds just the two lines from before.
        TaskG.RunAndLogError(() => Task.CompletedTask);
        Assert.Equal(
            ["error 后台Task运行异常\r\nSystem.TimeoutException: late", "error 保存{0}失败\r\nSystem.TimeoutException: late"],
            host.Lines.Where(line => line.StartsWithG("error")));
    });

    [Fact]
    public async Task Results_come_from_any_task()
    {
        static async Task Nothing() => await Task.Yield();
        static async Task<int> Five()
        {
            await Task.Yield();
            return 5;
        }
        // Tasks without a result give null, finished or not; the cast makes the third one look
        // like them to the compiler, and its 5 must still come out.
        Assert.Equal([null, null, 5], [Nothing().GetResultG(), Task.CompletedTask.GetResultG(), ((Task)Five()).GetResultG()]);
        Assert.Equal((5, 5), (Five().GetResultG(), TaskExt.RunSyncG(Five)));
        // Being the same instance shows that blocking for a result brings out the original
        // exception and no AggregateException.
        Assert.Same(late, Assert.Throws<TimeoutException>(() => late.AsTaskExceptionG().GetResultG()));
        Assert.Same(late, Assert.Throws<TimeoutException>(() => TaskExt.RunSyncG(() => Task.FromException(late))));
        // Awaiting either task directly would throw; these two calls pass only if the failure or
        // cancellation is swallowed.
        await Task.FromException(late).IgnoreG();
        await Task.FromCanceled(new(true)).EatError();
        // A missing function isn't thrown at the caller but comes back as a failed task.
        Assert.Equal("func", ((ArgumentNullException)TaskG.ExecuteAsTask(null).UnwrapIfSingleExceptionG()!).ParamName);
        Assert.Same(late, TaskG.ExecuteAsTask(() => throw late).UnwrapIfSingleExceptionG());
        Assert.Equal("System.Threading.Tasks.Task`1[System.Int32]", TaskHelper.ConvertToAsyncStr(typeof(int)));
        Assert.Equal("System.Threading.Tasks.Task", TaskHelper.ConvertToAsyncStr(typeof(void)));
    }

    [Fact]
    public async Task A_condition_is_waited_for_until_the_time_is_over()
    {
        var asked = 0;
        await TaskG.WaitUntilAsync(() => ++asked == 3, 1);
        Assert.Equal(3, asked);
        await TaskG.WaitWhileAsync(() => ++asked < 6, 1, 10_000);
        // The condition never changes, so the limit of 20 has to end this wait, long before a
        // second poll at 10,000 would.
        await Assert.ThrowsAsync<TimeoutException>(() => TaskG.WaitWhileAsync(() => true, 10_000, 20));
        using var cancelled = new CancellationTokenSource(20);
        await TaskG.WaitUntilAsync(cancelled.Token, () => false, 10_000, 10_000);
        await TaskG.WaitUntilAsync(cancelled.Token, () => false, 10_000);
    }

    [Fact]
    public void A_thread_blocks_until_work_elsewhere_is_done()
    {
        AsyncRunner.ICanEnd? kept = null;
        // The callback only stores end, so the 10 run out and Do gives false; in the second call a
        // pool thread completes it in time.
        Assert.False(AsyncRunner.Do(10, end => kept = end));
        kept!.Completed();
        Assert.True(AsyncRunner.Do(10_000, end => KXThreadPool.QueueAction("Test", end.Completed)));
        var source = new TaskCompleteSourceVoid();
        Assert.Equal((true, false), (source.TrySetResult(), source.TrySetResult()));
        Assert.True(source.Task.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_push_wakes_those_it_concerns()
    {
        var version = 4;
        var owner = new object();
        var any = new NextPushHelper(owner, () => version);
        var newer = new NextPushHelper0(owner, () => version);
        Assert.Contains("必须在Lock", Assert.Throws<Exception>(any.AfterPush).Message);
        Assert.Throws<Exception>(newer.AfterPush);
        lock (owner)
        {
            var all = any.NextPushed();
            var old = newer.NextPushed();
            // Raised between the waits on purpose: old began at 4 and the later two at 5. The push
            // at 5 therefore ends old but not them, while the other helper ends its wait
            // regardless.
            version = 5;
            Task<int>[] later = [newer.NextPushed(), newer.NextPushed()];
            any.AfterPush();
            newer.AfterPush();
            Assert.Equal((true, true), (all.IsCompleted, old.IsCompleted));
            Assert.DoesNotContain(later, one => one.IsCompleted);
            version = 6;
            newer.AfterPush();
            // The second Prepend puts all in front of old, so the values read all, old and the
            // later two.
            Assert.Equal([5, 5, 6, 6], later.Prepend(old).Prepend(all).Select(one => one.GetResultG()));
        }
    }
}

public sealed class LockTests
{
    [Fact]
    public void Scopes_hold_a_lock_and_let_it_go()
    {
        using var gate = new ReaderWriterLockSlim();
        using (new ReadGuard(gate))
            Assert.True(gate.IsReadLockHeld);
        // The write lock is taken on top of the upgradeable one, which ReaderWriterLockSlim allows
        // for the same thread; the scopes close in reverse order.
        using (new UpgradeableGuard(gate))
        using (new WriteGuard(gate))
            Assert.True(gate.IsWriteLockHeld);
        using (ReadLock.Get(gate))
            Assert.True(gate.IsReadLockHeld);
        using (WriteLock.Get(gate))
            Assert.True(gate.IsWriteLockHeld);
        Assert.False(gate.IsReadLockHeld || gate.IsWriteLockHeld || gate.IsUpgradeableReadLockHeld);

        // This one locks the object's monitor and leaves the reader and writer state alone.
        using (new DisposableLock(gate))
            Assert.True(Monitor.IsEntered(gate));
        Assert.False(Monitor.IsEntered(gate));
        // A default value holds no object, and disposing it must do nothing.
        default(DisposableLock).Dispose();
    }

    [Fact]
    public void A_spin_lock_keeps_others_out()
    {
        var gate = new SimpleSpinLock();
        var count = 0;
        Parallel.For(0, 10_000, _ =>
        {
            // The increment isn't atomic, so two threads inside at once could lose a step and the
            // sum would fall short of 10,000.
            using (gate.SpinLock())
                count++;
        });
        Assert.Equal(10_000, count);
        // The first success shows that the last scope let go; the second call fails though the
        // same thread holds the lock, so it can't be entered twice.
        Assert.Equal((true, false), (gate.TryLock(), gate.TryLock()));
    }
}

public sealed class FlagTests
{
    [Fact]
    public void One_of_many_gets_in()
    {
        var flag = new KXInterlockedBool();
        var once = new InterlockedFlag();
        var passed = 0;
        // Neither flag is given back inside the loop, so each lets one of the 100 calls pass,
        // which makes 2.
        Parallel.For(0, 100, _ =>
        {
            if (flag.TryEnter())
                Interlocked.Increment(ref passed);
            if (once.TrySetFlag())
                Interlocked.Increment(ref passed);
        });
        Assert.Equal(2, passed);
        flag.Exit();
        // Leaving a flag that is already free must do no harm.
        flag.Exit();
        // The callback runs only when the flag is taken: the outer one would fail the test, the
        // inner one's exception reaches the caller.
        using (flag.Strict(() => Assert.Fail()))
            Assert.Throws<TimeoutException>(() => flag.Strict(() => throw new TimeoutException()));
        Assert.True(flag.TryEnter());
    }

    [Fact]
    public void Each_type_has_its_own()
    {
        // The state is static for each type argument and outlives the test, so other tests need
        // type arguments of their own.
        Assert.True(KXInterlockedBool<FlagTests>.TryEnter());
        Assert.True(KXInterlockedBool<KXInterlockedBool>.TryEnter());
        KXInterlockedBool<FlagTests>.Exit();
        Assert.False(KXInterlockedBool<KXInterlockedBool>.TryEnter());
        Assert.True(KXInterlockedBool<FlagTests>.TryEnter());
        Assert.Equal((true, false), (InterlockedFlag<FlagTests>.TrySetFlag(), InterlockedFlag<FlagTests>.TrySetFlag()));
    }

    [Fact]
    public void Holds_are_counted_down_to_nothing()
    {
        var holds = new KXInterlockedInt();
        Assert.Equal((1, 2), (holds.LockOne(), holds.LockOne()));
        // AutoRelease takes a hold when read, 2 to 3, and gives it back at the end of the scope,
        // so the next release returns 1.
        using (holds.AutoRelease)
            Assert.Equal(3, holds.Value);
        Assert.Equal((1, true), (holds.ReleaseOne(), holds.Locked));
        Assert.Equal((0, true), (holds.ReleaseOne(), holds.Free));
        Assert.Equal("MW编程错误，KXInterlockedInt释放过多", Assert.Throws<Exception>(() => holds.ReleaseOne()).Message);
    }

    [Fact]
    public void A_thing_starts_once_and_stops_once()
    {
        var thing = new StartStopHelper();
        Assert.Equal("early", Assert.Throws<Exception>(() => thing.Stop_ExceptionIfNotStarted("early")).Message);
        Assert.Throws<Exception>(() => thing.ExceptionIfNotStarted("early"));
        thing.Start_ExceptionIfStarted("twice");
        thing.ExceptionIfNotStarted("early");
        // Stop tells whether it had been stopped before: false the first time, then true.
        Assert.Equal((false, true), (thing.Stop_ExceptionIfNotStarted("early"), thing.Stop_ExceptionIfNotStarted("early")));
        Assert.Equal((true, true), (thing.Started, thing.Stopped));
        // Started stays true after a stop, so there is no second start.
        Assert.Equal("twice", Assert.Throws<Exception>(() => thing.Start_ExceptionIfStarted("twice")).Message);
    }

    [Fact]
    public void One_caller_passes_per_interval()
    {
        var hour = new IntervalCtrl(TimeSpan.FromHours(1), doFirst: true);
        var passed = 0;
        // doFirst lets one call through at once; the other 999 fall within the hour.
        Parallel.For(0, 1000, _ => Interlocked.Add(ref passed, hour.CanDo ? 1 : 0));
        Assert.Equal(1, passed);
        // Without doFirst the interval counts from construction, so even the first call has to
        // wait.
        Assert.False(new IntervalCtrl(TimeSpan.FromHours(1), doFirst: false).CanDo);
        var often = new IntervalCtrl(TimeSpan.FromMilliseconds(5), doFirst: false);
        Thread.Sleep(6);
        Assert.True(often.CanDo);
    }
}
