/*
 * Checks how code gets onto the main thread and back: MT and MainThreadAsyncRunner for calls,
 * KXThreadSwitcher for async code, and KXCoroutine for routines. Test bodies start on a worker
 * thread and use PostAsync when they need to act from the main thread. The MainThread behind them
 * is shared by the whole process, so an action that blocks it holds up whatever is posted later.
 */
using KXFrameWork.Component;

namespace Rpc.Tests.Runtime.Concurrency;

public class MainThreadTests
{
    private readonly MainThread main = MainThread.One;

    [Fact]
    public async Task Run_or_post_runs_at_once_on_the_main_thread_and_post_never()
    {
        List<string> order = [];
        await main.PostAsync(() =>
        {
            // Called first but expected last: the queue gets to it only when the whole outer
            // action has returned.
            MT.Post(() => order.Add("posted"));
            MT.RunOrPost(() => order.Add("run"));
            MT.RunOrPostNoWait(() => order.Add("run, no wait"));
            Assert.Equal(7, MT.RunOrPost(() => 7));
        });
        // This empty action stands behind "posted" in the queue, so once it's done the list is
        // complete.
        await main.PostAsync(() => { });

        Assert.Equal(["run", "run, no wait", "posted"], order);
    }

    [Fact]
    public void A_worker_thread_gets_results_and_failures()
    {
        Assert.True(MT.RunOrPost(() => PlatformAware.IsInMainThread));
        Assert.True(MT.RunOrPost(10_000, out var there, () => PlatformAware.IsInMainThread));
        Assert.True(there);
        Assert.Equal("text", MainThreadAsyncRunner.Do("memo", 10_000, DefaultLogger.One, () => "text"));

        // Failures arrive in three ways: RunOrPost throws the exception itself, DoNew wraps it in
        // an AggregateException, and Do with a text result returns a text that contains the
        // message.
        Assert.Throws<FormatException>(() => MT.RunOrPost(() => throw new FormatException()));
        var wrapped = Assert.Throws<AggregateException>(
            () => MainThreadAsyncRunner.DoNew<int>(10_000, out _, () => throw new FormatException()));
        Assert.IsType<FormatException>(wrapped.InnerException);
        Assert.Contains("nobody home", MainThreadAsyncRunner.Do(
            "memo", 10_000, DefaultLogger.One, () => throw new FormatException("nobody home")));
    }

    [Fact]
    public void A_worker_thread_stops_waiting_when_the_main_thread_is_busy()
    {
        // The main thread may come to it after this test.
        var free = new ManualResetEventSlim();
        // Keeps the main thread in Wait until Set is called below, so both calls must run out of
        // time.
        main.Post(free.Wait);

        // On a timeout Do returns the text "unknown", while DoNew returns false and leaves null in
        // the out value.
        Assert.Equal("unknown", MainThreadAsyncRunner.Do("memo", 1, DefaultLogger.One, () => "late"));
        Assert.False(MainThreadAsyncRunner.DoNew(1, out string? none, () => "late"));
        Assert.Null(none);
        free.Set();
    }

    /// <summary>
    /// The inner action could run only after the outer one returns, and the outer one would be
    /// waiting for it. An exception must break this circle, and it reaches the test through the
    /// task of PostAsync.
    /// </summary>
    [Fact]
    public async Task The_main_thread_may_not_wait_for_itself() =>
        await Assert.ThrowsAnyAsync<Exception>(() => main.PostAsync(
            () => MainThreadAsyncRunner.Do(1000, DefaultLogger.One, () => { }, _ => { })));

    [Fact]
    public async Task Code_switches_to_the_main_thread_and_back()
    {
        await KXThreadSwitcher.SwitchToMainOrPool();
        Assert.True(PlatformAware.IsInMainThread);

        await KXThreadSwitcher.SwitchToThreadPool();
        Assert.True(Thread.CurrentThread.IsThreadPoolThread);
    }

    [Fact]
    public void A_routine_runs_to_its_end_at_once()
    {
        List<string> steps = [];
        // Start returns when the routine has ended. Yields of 0, null and ForceNextFrame don't
        // hold it up, and a yielded routine runs to its end before the outer one goes on.
        KXCoroutine.Start(Outer());
        Assert.Equal(["start", "nested", "end"], steps);

        steps.Clear();
        // A yielded text is refused. The routine is still disposed, so its finally block runs
        // although "never" isn't reached.
        Assert.Throws<AppCodeBugException>(() => KXCoroutine.Start(WaitsForTheEngine()));
        Assert.Equal(["start", "cleaned up"], steps);

        System.Collections.IEnumerator Outer()
        {
            steps.Add("start");
            yield return 0;
            yield return null;
            yield return Nested();
            yield return KXCoroutine.ForceNextFrame;
            steps.Add("end");
        }

        System.Collections.IEnumerator Nested()
        {
            yield return 7;
            steps.Add("nested");
        }

        System.Collections.IEnumerator WaitsForTheEngine()
        {
            try
            {
                steps.Add("start");
                yield return "a frame";
                steps.Add("never");
            }
            finally
            {
                steps.Add("cleaned up");
            }
        }
    }
}
