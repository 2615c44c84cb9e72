/*
 * Drives a tick scheduler by hand: each OnTickCWrapped call is one round, run on the test's own
 * thread. Tasks made by Start write their names to ran, so the list shows who ran in which order.
 * The test framework makes a new instance for each test, so the scheduler and the list start out
 * fresh.
 */
namespace Rpc.Tests.Runtime.Concurrency;

public class TickedTaskTests
{
    private readonly Ticker scheduler = new(maxProcessor: 4);
    private readonly List<string> ran = [];

    [Fact]
    public void Tasks_run_when_their_time_has_come_or_they_are_dirty()
    {
        var dirty = new Flag();
        // Time 0 is due in every round, long.MaxValue never again. Both tasks run in the first
        // round, as neither has set its time yet, and only "often" runs in the second.
        Start("often", null, 0);
        Start("later", dirty, long.MaxValue);
        scheduler.OnTickCWrapped();
        scheduler.OnTickCWrapped();
        Assert.Equal(["often", "later", "often"], ran);

        ran.Clear();
        // A dirty task runs although its time hasn't come.
        dirty.Dirty = true;
        scheduler.OnTickCWrapped();
        Assert.Equal(["often", "later"], ran);
    }

    [Fact]
    public async Task Tasks_leave_when_they_end_or_fail_and_the_others_keep_their_order()
    {
        // Round one gives "1", the failure and "stays". Round two gives "2", where the routine
        // ends, and "stays". Round three has only "stays" left.
        var ends = new TickedTaskByCoroutine("ends", null, Ends).StartAsync(scheduler);
        var fails = new WrappedTickedTask("fails", null, (ref long _) => throw new FormatException()).StartAsync(scheduler);
        Start("stays", null, 0);
        for (var i = 0; i < 3; i++)
            scheduler.OnTickCWrapped();

        Assert.Equal(["1", "stays", "2", "stays", "stays"], ran);
        // The task of StartAsync gives false for a routine that came to its end, and passes on the
        // exception of one that failed.
        Assert.False(await ends.WaitAsync(TimeSpan.FromSeconds(10)));
        await Assert.ThrowsAsync<FormatException>(() => fails.WaitAsync(TimeSpan.FromSeconds(10)));

        IEnumerator<long> Ends()
        {
            ran.Add("1");
            yield return 0;
            ran.Add("2");
        }
    }

    [Fact]
    public async Task What_finds_no_room_waits_or_is_refused_but_never_lost()
    {
        var busy = 4;
        // These take three of the four places and keep them while busy is above 0.
        for (var i = 0; i < 3; i++)
            Start("first", null, 0, () => busy > 0);
        scheduler.OnTickCWrapped();
        for (var i = 0; i < 3; i++)
            Start("second", null, 0, () => false);
        // Three registrations are already waiting when this one comes, so it is turned away and
        // its task fails.
        var refused = new WrappedTickedTask("refused", null, (ref long _) => false).StartAsync(scheduler);

        // One place is left; the others come in when tasks leave.
        scheduler.OnTickCWrapped();
        Assert.Single(ran, "second");
        busy = 0;
        // With busy at 0 the first three return false and leave, which makes room for the two that
        // still wait.
        scheduler.OnTickCWrapped();
        scheduler.OnTickCWrapped();
        Assert.Equal(3, ran.Count(one => one == "second"));

        var status = new TickedTaskSchedulerStatus();
        Start("still here", null, 0);
        // The round must come between this call and the await, as nothing else ticks this
        // scheduler.
        var filled = scheduler.FillSum(status);
        scheduler.OnTickCWrapped();

        await Assert.ThrowsAnyAsync<Exception>(() => refused.WaitAsync(TimeSpan.FromSeconds(10)));
        await filled;
        // The total of 8 is 3 "first", 3 "second", "refused" and "still here", so a refused task
        // is counted too.
        Assert.Equal((1, 4, 8L, 1L), (status.TaskNow, status.TaskMax, status.TaskTotal, status.RegisterQueueRejected));
        Assert.Equal(1, status.Tasks["still here"]);
    }

    [Fact]
    public async Task Posted_actions_run_after_the_tasks()
    {
        // This failure may stop neither the round nor the action posted after it.
        scheduler.Post(null, _ => throw new FormatException());
        scheduler.PostEx("posted", ran.Add);
        Start("task", null, 0);
        scheduler.OnTickCWrapped();
        Assert.Equal(["task", "posted"], ran);

        // Posts until the queue takes no more. FillSum then throws.
        while (scheduler.Post(null, _ => { })) { }
        await Assert.ThrowsAnyAsync<Exception>(() => scheduler.FillSum(new()));
    }

    [Fact]
    public void A_traced_scheduler_tells_of_its_latest_rounds()
    {
        Assert.Equal("", scheduler.Last100RunLog);
        scheduler.OnTickCWrapped();
        Assert.Equal("<p>\r\n</p>\r\n", scheduler.Last100RunLog);
        Assert.Equal(Environment.CurrentManagedThreadId, scheduler.ThreadId);

        // The sleep makes this round last at least about 5 ms, which the maximum below relies on.
        scheduler.Post(null, _ => Thread.Sleep(5));
        scheduler.OnTickCWrapped();
        Assert.EndsWith(" C4\r\n</p>\r\n", scheduler.Last100RunLog);

        for (var i = 0; i < 5000; i++)
            scheduler.OnTickCWrapped();
        // The log keeps only the latest rounds: 2999 lines of them, and one line each for the
        // opening and closing tag.
        Assert.Equal(2999 + 2, scheduler.Last100RunLog.Count(one => one == '\n'));
        // A tick is 100 ns, so 50,000 ticks are the 5 ms slept above. The quick rounds since then
        // haven't lowered the maximum.
        Assert.True(scheduler.MaxLoopTicks >= 50_000);

        // After a reset, a single round is both the last and the longest.
        scheduler.ResetMax();
        scheduler.OnTickCWrapped();
        Assert.Equal(
            (scheduler.LastLoopTicks, scheduler.LastLoopDelay, scheduler.LastUDPSendCost),
            (scheduler.MaxLoopTicks, scheduler.MaxLoopDelay, scheduler.MaxUDPSendCost));
        scheduler.EnableTrace = false;
        Assert.Equal("TraceDisabled", scheduler.Last100RunLog);
    }

    /// <summary>
    /// The result of the delegate tells whether the task stays, and without a stays function it
    /// does. The ref value sets when it is next due.
    /// </summary>
    private void Start(string name, ICanBeDirty? dirty, long next, Func<bool>? stays = null) =>
        new WrappedTickedTask(name, dirty, (ref long nextLoopTS) =>
        {
            ran.Add(name);
            nextLoopTS = next;
            return stays?.Invoke() ?? true;
        }).Start(scheduler);

    /// <summary>
    /// TryTrigger does nothing, so rounds happen only when a test calls for them.
    /// </summary>
    private sealed class Ticker(int maxProcessor) : TickedTaskScedulerTraced("test", maxProcessor, 64)
    {
        public override void TryTrigger(long ticksNow) { }
        public override void Dispose() { }
    }

    private sealed class Flag : ICanBeDirty
    {
        public bool Dirty { get; set; }
    }
}
