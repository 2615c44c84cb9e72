/*
 * Checks delays that complete only when a tick finds them due. The first test runs the real timer
 * from registration to shutdown; the others call Tick themselves on a table of their own, which
 * makes the moment of completion theirs to choose. Loops that repeat a setup guard against the
 * clock moving on between two calls.
 */
namespace Base.Tests.Time;

public sealed class DelayTests
{
    [Fact]
    public void Delays_need_the_tick_and_end_by_it() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var error = Assert.Throws<ArgumentNullException>(TaskUtils.InitIf);
        Assert.StartsWith("GTimer必须由派生类来初始化。", error.Message);
        // Registration fails until a timer factory is bound, so the order of these steps matters.
        Assert.False(GTimerHighResolutionImpl.Enable_Register());
        Solo<IHighResolutionTimerFac, HighResolutionTimerFacDefault>.Bind();
        Assert.True(GTimerHighResolutionImpl.Enable_Register());
        GTimerHighResolutionImpl.Register();
        GTimerHighResolutionImpl.Register();

        Assert.True(TaskUtils.Delay(-5).IsCompleted && TaskUtils.DelayUntil(0).IsCompleted);
        var agent = new TaskUtils.DelayAgent();
        Task withdrawn, last;
        long began;
        // The second delay has to replace the first before that is due; if the thread was held up
        // for 300 ms, the pair proves nothing and is made again.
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
            // Run by the completing thread, so the time is taken at once and an early end isn't
            // hidden by scheduling.
            return delay.ContinueWith(_ => SharedG.LClock - start >= ms, TaskContinuationOptions.ExecuteSynchronously);
        }).ToArray();
        Assert.All(delays, one => Assert.True(one.Wait(10_000) && one.Result));
        Assert.True(last.Wait(10_000));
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
        // Only calls within the same millisecond share a task, so the pair is repeated until the
        // clock stood still around it.
        do
        {
            before = SharedG.LClock;
            (one, other) = (table.Delay(10), table.Delay(10));
        }
        while (before != SharedG.LClock);
        Assert.Same(one, other);

        List<Task> delays = [];
        for (var watch = KXStopWatch.StartNew(); watch.Elapsed < TimeSpan.FromMilliseconds(200);)
            for (var ms = 1; ms <= TaskUtilsG6.MAX_DELAY_MS; ms++)
                delays.Add(table.Delay(ms));
        Thread.Sleep(TaskUtilsG6.MAX_DELAY_MS + 1);
        // A single late tick has to end all that piled up over the 200 ms.
        table.Tick();
        Assert.All(delays, delay => Assert.True(delay.IsCompleted));
    }

    [Fact]
    public void Whatever_is_due_ends_at_one_tick()
    {
        var table = new TaskUtilsSorted();
        // Delays from 0 down to -2999 are due already, and one tick must take all 3000.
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
        // Withdraws one of two holders; the other still waits, so the task must end, unlike the
        // delay below whose only holder leaves.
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
