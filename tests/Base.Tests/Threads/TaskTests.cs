/*
 * Checks helpers built around Task: continuations split by outcome, unwrapping of exceptions,
 * blocking for a result, polling with a limit, and waits that a version change ends. Most cases
 * use tasks that are already finished, so that outcomes can be asserted without timing. The shared
 * exception instance lets the tests compare by reference and so notice any wrapping or copying.
 */
namespace Base.Tests.Threads;

public sealed class TaskTests
{
    private static readonly TimeoutException late = new("late");

    [Fact]
    public void One_continuation_runs_or_none()
    {
        List<object?> heard = [];
        void Hear<T>(T what) => heard.Add(what);
        // SuccessG passes the outcome on, so ErrorG can be chained: the first line adds 5, the
        // second the bare exception, and the cancelled task reaches neither handler.
        Task.FromResult(5).SuccessG(Hear).ErrorG(Hear);
        Task.FromException<int>(late).SuccessG(Hear).ErrorG(Hear);
        Task.FromCanceled<int>(new(true)).OnEnd(Hear, Hear);
        Task.CompletedTask.OnEnd(() => heard.Add("done"), Hear);
        Assert.Equal([5, late, "done"], heard);
    }

    /// <summary>
    /// Keeps what is posted instead of running it, so the test decides when the "main thread" gets
    /// to work.
    /// </summary>
    private sealed class MainThread : SynchronizationContext
    {
        public readonly List<Action> Posted = [];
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
            Assert.Equal(0, heard);
            // Assert.Single returns the only posted action and the second pair of brackets runs
            // it; until then heard stays 0.
            Assert.Single(main.Posted)();
            Assert.Equal(5, heard);
        }
        finally
        {
            // The context belongs to the thread, which other tests may use later; left in place,
            // their continuations would end up in a list that nobody runs.
            SynchronizationContext.SetSynchronizationContext(before);
        }
    }

    [Fact]
    public void Only_a_single_exception_is_unwrapped_once()
    {
        var one = new AggregateException(late);
        Assert.Same(late, one.UnwrapIfSingleExceptionG());
        // Only the outer layer comes off: the result is the inner aggregate, not the exception
        // within it.
        Assert.Same(one, new AggregateException(one).UnwrapIfSingleExceptionG());
        var two = new AggregateException(late, late);
        Assert.Same(two, two.UnwrapIfSingleExceptionG());
        Assert.Null(Task.CompletedTask.UnwrapIfSingleExceptionG());
    }

    [Fact]
    public void A_task_nobody_awaits_tells_its_failure() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        new TimeoutException("late").AsTaskExceptionG().CatchAndLog();
        // The braces come out unchanged in the log, so the text isn't used as a format.
        new TimeoutException("late").AsTaskExceptionG().CatchAndLogFatal("保存{0}失败");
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
        // An async Task may be a generic task with an internal result type at run time, yet it has
        // to give null; the cast hides the int from the compiler, so 5 must be found at run time.
        Assert.Equal([null, null, 5], [Nothing().GetResultG(), Task.CompletedTask.GetResultG(), ((Task)Five()).GetResultG()]);
        Assert.Equal((5, 5), (Five().GetResultG(), TaskExt.RunSyncG(Five)));
        Assert.Same(late, Assert.Throws<TimeoutException>(() => late.AsTaskExceptionG().GetResultG()));
        Assert.Same(late, Assert.Throws<TimeoutException>(() => TaskExt.RunSyncG(() => Task.FromException(late))));
        await Task.FromException(late).IgnoreG();
        await Task.FromCanceled(new(true)).EatError();
        Assert.Equal("func", ((ArgumentNullException)TaskG.ExecuteAsTask(null).UnwrapIfSingleExceptionG()!).ParamName);
        Assert.Same(late, TaskG.ExecuteAsTask(() => throw late).UnwrapIfSingleExceptionG());
        Assert.Equal("System.Threading.Tasks.Task`1[System.Int32]", TaskHelper.ConvertToAsyncStr(typeof(int)));
        Assert.Equal("System.Threading.Tasks.Task", TaskHelper.ConvertToAsyncStr(typeof(void)));
    }

    [Fact]
    public async Task A_condition_is_waited_for_until_the_time_is_over()
    {
        var asked = 0;
        // The condition is asked at 1, 2 and 3 and no further; the next wait goes on from there
        // and ends at 6.
        await TaskG.WaitUntilAsync(() => ++asked == 3, 1);
        Assert.Equal(3, asked);
        await TaskG.WaitWhileAsync(() => ++asked < 6, 1, 10_000);
        await Assert.ThrowsAsync<TimeoutException>(() => TaskG.WaitWhileAsync(() => true, 10_000, 20));
        using var cancelled = new CancellationTokenSource(20);
        // Cancelling ends these waits quietly, as an exception would fail the test at the await.
        await TaskG.WaitUntilAsync(cancelled.Token, () => false, 10_000, 10_000);
        await TaskG.WaitUntilAsync(cancelled.Token, () => false, 10_000);
    }

    [Fact]
    public void A_thread_blocks_until_work_elsewhere_is_done()
    {
        AsyncRunner.ICanEnd? kept = null;
        // Nobody calls Completed within the time, hence false; the late call afterwards must do no
        // harm.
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
        // Both helpers insist that the caller holds the owner's lock, so the same calls succeed
        // inside the lock below.
        Assert.Contains("必须在Lock", Assert.Throws<Exception>(any.AfterPush).Message);
        Assert.Throws<Exception>(newer.AfterPush);
        lock (owner)
        {
            var all = any.NextPushed();
            var old = newer.NextPushed();
            version = 5;
            // These two wait from version 5 on, so the push at 5 ends only the wait begun at 4,
            // and the push at 6 ends them. Each result is the version at its push: 5, 5, 6, 6.
            Task<int>[] later = [newer.NextPushed(), newer.NextPushed()];
            any.AfterPush();
            newer.AfterPush();
            Assert.Equal((true, true), (all.IsCompleted, old.IsCompleted));
            Assert.DoesNotContain(later, one => one.IsCompleted);
            version = 6;
            newer.AfterPush();
            Assert.Equal([5, 5, 6, 6], later.Prepend(old).Prepend(all).Select(one => one.GetResultG()));
        }
    }
}
