/*
 * Checks that KXTaskQueue runs each item to its end before the next, that KXTaskQueueV2 lets
 * others in while an item awaits, and that KXTaskCounter follows items through their states. The
 * counters are static and shared by the tests, so each test ends by waiting in CountedOut until
 * they are back to zero.
 */
namespace Rpc.Tests.Runtime.Concurrency;

public class TaskQueueTests
{
    /// <summary>
    /// A limit for waits that should end quickly, so that a stuck queue fails the test and doesn't
    /// hang it.
    /// </summary>
    private static readonly TimeSpan Soon = TimeSpan.FromSeconds(10);

    [Fact]
    public async Task Items_run_one_after_the_other_whatever_becomes_of_them()
    {
        var queue = new KXTaskQueue();
        var first = new TaskCompletionSource();
        var end = new TaskCompletionSource();
        List<string> order = [];

        // Enqueue returns true for the item that finds the queue idle and false for those that
        // line up behind it. This one stays open on first.Task until the others are queued.
        Assert.True(queue.Enqueue("waits", async name =>
        {
            order.Add(name);
            await first.Task;
            order.Add(name + " no more");
        }));
        // Three ways to fail follow: a throw before there is a task, a throw after an await, and a
        // cancelled task. None may keep "ends" from running.
        Assert.False(queue.Enqueue("fails at once", name => { order.Add(name); throw new FormatException(); }));
        Assert.False(queue.Enqueue("fails", async name => { order.Add(name); await Task.Yield(); throw new FormatException(); }));
        Assert.False(queue.Enqueue("is cancelled", name => { order.Add(name); return Task.FromCanceled(new(true)); }));
        Assert.False(queue.Enqueue("ends", name => { order.Add(name); end.SetResult(); return Task.CompletedTask; }));
        first.SetResult();
        await end.Task.WaitAsync(Soon);

        Assert.Equal(["waits", "waits no more", "fails at once", "fails", "is cancelled", "ends"], order);
        await CountedOut();
    }

    [Fact]
    public async Task Items_take_turns_where_they_await()
    {
        var queue = new KXTaskQueueV2();
        var letGo = new TaskCompletionSource();
        var ended = new CountdownEvent(20);
        var inside = 0;
        var together = 0;

        // Items can pile up at letGo and be released together, which is when two of them would
        // most likely overlap.
        for (var i = 0; i < 20; i++)
            Assert.Equal(i == 0, queue.Enqueue(i, async _ =>
            {
                Work();
                await letGo.Task;
                Work();
                ended.Signal();
            }));
        letGo.SetResult();

        Assert.True(ended.Wait(Soon));
        Assert.Equal(0, together);
        await CountedOut();

        void Work()
        {
            // A count above 1 means that another item is inside Work at the same moment. The spin
            // makes such an overlap easier to catch.
            if (Interlocked.Increment(ref inside) > 1)
                together++;
            Thread.SpinWait(1000);
            Interlocked.Decrement(ref inside);
        }
    }

    [Fact]
    public async Task An_item_that_waits_for_others_counts_as_pausing()
    {
        // Items of an earlier test would spoil the exact counts below.
        await CountedOut();
        var others = new TaskCompletionSource<int>();
        // The first await only gets the item started and yields its task. The item itself is still
        // waiting for others, hence 0 executing, 1 pausing and 1 alive.
        var item = await KXTaskManager.Start(others, async task => await KXTaskManager.MarkExternal(task.Task));
        Assert.Equal((0, 1, 1), (KXTaskCounter.WorkItemExecuting, KXTaskCounter.WorkItemPausing, KXTaskCounter.WorkItemAlive));

        others.SetResult(1);
        await item;
        await CountedOut();
        // Reading the text also resets the totals, so the executed count and the maximum are 0
        // afterwards.
        Assert.StartsWith("任务[ 0运| 0启| 0眠|", KXTaskCounter.GetWorkItemInfoAndReset());
        Assert.Equal((0, 0), (KXTaskCounter.WorkItemExecuted, KXTaskCounter.MaxWorkItemAlive));
    }

    /// <summary>
    /// Polling is needed because an item signals its end from inside its own body, when the
    /// counters may not have dropped yet.
    /// </summary>
    private static Task CountedOut() => TaskG.WaitUntilAsync(
        () => KXTaskCounter.CurrentWorkItemStatus is { WorkItemAlive: 0, WorkItemExecuting: 0, WorkItemPausing: 0, WorkItemBooting: 0 },
        pollDelay: 1, timeout: 10_000);
}
