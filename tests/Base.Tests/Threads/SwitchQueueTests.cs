/*
 * Drives a queue with two sides: producers add to one, the consumer reads the other, and Switch
 * moves what has arrived across. The first test races eight producers against one consumer that
 * sleeps on the queue's event, while the next two go step by step on one thread to pin down order,
 * counts and closing. The last two check the signal on its own and the collections that raise it.
 */
namespace Base.Tests.Threads;

public sealed class SwitchQueueTests
{
    private const int Producers = 8;
    private const int Each = 20_000;

    /// <summary>Also proves that no wake-up is lost: the consumer would wait for ever.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public async Task Everything_arrives_once_and_in_the_order_of_its_producer(bool blocking, bool forceAsync)
    {
        using var queue = new SwitchQueue<(int Producer, int Number)>(16, useEvent: true, forceUseOldEvent: blocking);
        var producers = Enumerable.Range(0, Producers).Select(producer => Task.Run(() =>
        {
            // Numbers 99, 199 and so on go through EnqueueList, so both ways in are mixed within
            // one producer's sequence.
            for (var i = 0; i < Each; i++)
                if (i % 100 == 99)
                    queue.EnqueueList([(producer, i)], forceAsync);
                else
                    Assert.True(queue.Enqueue((producer, i), forceAsync));
        })).ToList();

        var next = new int[Producers];
        // Counts items and not wake-ups, since one signal may stand for many items.
        for (var left = Producers * Each; left > 0;)
        {
            if (blocking)
                Assert.True(queue.EnqueueEventOld!.WaitOne(10_000));
            else
                await queue.EnqueueEvent!.WaitAsync().WaitAsync(TimeSpan.FromSeconds(10));
            queue.Switch();
            for (; !queue.Empty(); left--)
            {
                var (producer, number) = queue.Dequeue();
                // A lost, doubled or overtaken item breaks this at once; the order between
                // different producers is left open.
                Assert.Equal(next[producer]++, number);
            }
        }
        await Task.WhenAll(producers);
        Assert.Equal(0, queue.Count);
    }

    [Fact]
    public void What_is_left_of_a_batch_comes_after_the_next()
    {
        var queue = new SwitchQueue<string?>();
        queue.Enqueue("a", false);
        queue.Enqueue("b", false);
        // Empty speaks of the reading side alone, Count of both: two items are in, but none has
        // been switched over.
        Assert.Equal((true, 2), (queue.Empty(), queue.Count));
        queue.Switch();
        Assert.Equal("a", queue.Dequeue());
        queue.Enqueue(null, false);
        // "b" is still unread here, so this Switch puts the null before it, and "b" needs one more
        // Switch to become readable.
        queue.Switch();
        Assert.Null(queue.Dequeue());
        Assert.Equal((true, 1), (queue.Empty(), queue.Count));
        Assert.Throws<InvalidOperationException>(() => queue.Dequeue());
        Assert.Equal(1, queue.Count);
        queue.Switch();
        Assert.Equal("b", queue.Dequeue());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_closed_queue_takes_nothing_more_but_gives_what_it_has(bool blocking)
    {
        var queue = new SwitchQueue<int>(4, useEvent: true, forceUseOldEvent: blocking);
        queue.Enqueue(1, false);
        queue.Dispose();
        Assert.True(queue.Closed);
        Assert.False(queue.Enqueue(2, false));
        queue.EnqueueList([3], false);
        queue.Switch();
        Assert.Equal((1, true, 0), (queue.Dequeue(), queue.Empty(), queue.Count));
    }

    [Fact]
    public async Task Signals_wake_all_who_wait_and_one_is_kept()
    {
        var signal = new AsyncAutoResetEvent(false);
        // Two signals with nobody waiting leave one behind: the first wait ends at once and the
        // next one stays open.
        signal.Set(false);
        signal.Set(false);
        Assert.True(signal.WaitAsync().IsCompleted);
        var one = signal.WaitAsync();
        var other = signal.WaitAsync();
        Assert.False(one.IsCompleted);
        signal.Set(false);
        Assert.True(one.IsCompleted && other.IsCompleted);
        Assert.False(signal.WaitAsync().IsCompleted);

        var setter = Environment.CurrentManagedThreadId;
        using var mayGoOn = new ManualResetEventSlim();
        var waiter = signal.WaitAsync().ContinueWith(_ =>
        {
            // mayGoOn is set only after Set has returned, so a continuation run inside Set would
            // block here until the ten seconds are over.
            Assert.True(mayGoOn.Wait(10_000), "runs inside Set");
            return Environment.CurrentManagedThreadId;
        }, TaskContinuationOptions.ExecuteSynchronously);
        signal.Set(forceContinueAsync: true);
        mayGoOn.Set();
        Assert.NotEqual(setter, await waiter);
    }

    [Fact]
    public async Task Maps_and_sets_signal_real_changes_only()
    {
        var set = new ConcurrentSetWithSignal<string>();
        Assert.True(set.TryAdd("a"));
        Assert.True(set.Changed.WaitAsync().IsCompleted);
        Assert.False(set.TryAdd("a"));
        Assert.False(set.TryRemove("b"));
        // Still being open shows that the repeated add and the vain removal raised nothing; the
        // signal of the real add was used up before.
        var change = set.Changed.WaitAsync();
        Assert.False(change.IsCompleted);
        Assert.True(set.TryRemove("a"));
        await change.WaitAsync(TimeSpan.FromSeconds(10));
        Assert.Equal((0, false), (set.Count, set.Has("a")));

        var map = new ConcurrentDictWithSignal<string, int>();
        map.TryAdd("a", 1);
        map.TryAdd("a", 2);
        Assert.True(map.TryGetValue("a", out var kept) && kept == 1);
    }
}
