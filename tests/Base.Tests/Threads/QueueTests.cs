/*
 * Checks queues that hand items from many producers to one consumer, and the signals that wake it.
 * In the switch queue producers fill one side, and the consumer sees new items only after Switch,
 * so its loop is wait, switch, drain. The ring queue needs no switch but limits its size and binds
 * its consumer to one thread. The set and the one-shot signal are tested for which changes wake a
 * waiter and how many signals are kept.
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
        // The blocking flag decides which event the queue offers: EnqueueEventOld for a blocking
        // wait, EnqueueEvent for an awaited one.
        using var queue = new SwitchQueue<(int Producer, int Number)>(16, useEvent: true, forceUseOldEvent: blocking);
        var producers = Enumerable.Range(0, Producers).Select(producer => Task.Run(() =>
        {
            // Numbers 99, 199 and so on go through EnqueueList, so both ways of adding must share
            // one order per producer.
            for (var i = 0; i < Each; i++)
                if (i % 100 == 99)
                    queue.EnqueueList([(producer, i)], forceAsync);
                else
                    Assert.True(queue.Enqueue((producer, i), forceAsync));
        })).ToList();

        var next = new int[Producers];
        for (var left = Producers * Each; left > 0;)
        {
            // One signal may stand for many items, so the consumer drains the whole batch before
            // it waits again. The ten-second limit turns a lost wake-up into a failure.
            if (blocking)
                Assert.True(queue.EnqueueEventOld!.WaitOne(10_000));
            else
                await queue.EnqueueEvent!.WaitAsync().WaitAsync(TimeSpan.FromSeconds(10));
            queue.Switch();
            for (; !queue.Empty(); left--)
            {
                var (producer, number) = queue.Dequeue();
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
        // Empty looks only at the consumer's side, which has nothing before Switch, while Count
        // includes both sides.
        Assert.Equal((true, 2), (queue.Empty(), queue.Count));
        queue.Switch();
        Assert.Equal("a", queue.Dequeue());
        queue.Enqueue(null, false);
        // At this point "b" is still undelivered. The switch brings the null to the front side and
        // leaves "b" for the following switch, so the order is a, null, b.
        queue.Switch();
        Assert.Null(queue.Dequeue());
        Assert.Equal((true, 1), (queue.Empty(), queue.Count));
        // A failed Dequeue throws and must not change the count; "b" is still waiting on the other
        // side.
        Assert.Throws<InvalidOperationException>(() => queue.Dequeue());
        Assert.Equal(1, queue.Count);
        queue.Switch();
        Assert.Equal("b", queue.Dequeue());
    }

    /// <summary>
    /// After Dispose a single Enqueue reports false and EnqueueList drops its items silently, but
    /// the item 1 added earlier can still be switched in and read.
    /// </summary>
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
        // Two signals without a waiter are kept as one: the first wait completes at once, the next
        // does not.
        signal.Set(false);
        signal.Set(false);
        Assert.True(signal.WaitAsync().IsCompleted);
        var one = signal.WaitAsync();
        var other = signal.WaitAsync();
        Assert.False(one.IsCompleted);
        // Unlike the usual auto-reset event, one Set releases both waiters, and nothing is left
        // for the wait that follows.
        signal.Set(false);
        Assert.True(one.IsCompleted && other.IsCompleted);
        Assert.False(signal.WaitAsync().IsCompleted);

        var setter = Environment.CurrentManagedThreadId;
        using var mayGoOn = new ManualResetEventSlim();
        // ExecuteSynchronously would run this continuation on the setter's thread if Set completed
        // the wait inline. It would then block on mayGoOn, which is set only after Set returns,
        // and fail after ten seconds.
        var waiter = signal.WaitAsync().ContinueWith(_ =>
        {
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
        // This wait consumes the signal of the first add, so the pending wait below proves that
        // the duplicate add and the missing removal sent none.
        Assert.True(set.Changed.WaitAsync().IsCompleted);
        Assert.False(set.TryAdd("a"));
        Assert.False(set.TryRemove("b"));
        var change = set.Changed.WaitAsync();
        Assert.False(change.IsCompleted);
        Assert.True(set.TryRemove("a"));
        await change.WaitAsync(TimeSpan.FromSeconds(10));
        Assert.Equal((0, false), (set.Count, set.Has("a")));

        var map = new ConcurrentDictWithSignal<string, int>();
        map.TryAdd("a", 1);
        // The second add for the same key is ignored, and the first value, 1, stays.
        map.TryAdd("a", 2);
        Assert.True(map.TryGetValue("a", out var kept) && kept == 1);
    }
}

public sealed class CircularMsgQueueTests
{
    [Fact]
    public void Eight_producers_lose_nothing_around_the_end_of_the_ring()
    {
        const int producers = 8, each = 20_000;
        // Capacity is one less than the seven slots; MaxCount is checked against 6 below.
        var queue = new CircularMsgQueue<(int Producer, int Number)>(7, singleThreaded: false, "ring")
        {
            DequeueThreadId = Environment.CurrentManagedThreadId,
        };
        var threads = Enumerable.Range(0, producers).Select(producer => new Thread(() =>
        {
            var wait = new SpinWait();
            // There is no increment in the loop header: a full ring makes the producer spin and
            // offer the same number again.
            for (var i = 0; i < each;)
                if (queue.Enqueue((producer, i)))
                    i++;
                else
                    wait.SpinOnce(sleep1Threshold: -1);
        })).ToList();
        threads.ForEach(one => one.Start());

        var next = new int[producers];
        var lastOne = BirthCer.New();
        var patience = new SpinWait();
        for (var left = producers * each; left > 0;)
            if (queue.DequeueFromOneThread(out var item))
            {
                // Each producer has its own expected number, so a lost, doubled or swapped item
                // shows at once, whatever the mix of producers.
                Assert.Equal(next[item.Producer]++, item.Number);
                left--;
                lastOne = BirthCer.New();
            }
            else
            {
                // Fails only when nothing has arrived for 60 seconds; until then the consumer
                // keeps spinning.
                Assert.True(lastOne.AgeS < 60, "lost: " + queue.Status);
                patience.SpinOnce(sleep1Threshold: -1);
            }
        threads.ForEach(one => one.Join());
        Assert.False(queue.DequeueFromOneThread(out _));
        Assert.Equal((producers * each, 0), (queue.TotalOutCount, queue.Count));
        // Refused attempts are included in TotalInCount, so the retries have to be added to the
        // items taken.
        Assert.Equal(queue.TotalInCount, queue.TotalOutCount + queue.RejectedCount);
        Assert.InRange(queue.MaxCount, 1, 6);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_slot_stays_free_and_what_does_not_fit_is_counted(bool singleThreaded)
    {
        var queue = new CircularMsgQueue<string>(3, singleThreaded, "ring");
        Assert.Equal("当前0, 进入0, 没取到0, 总出0, 最大0, Squeeze:0, Rejected:0", queue.Status);
        bool Add(string text) => singleThreaded ? queue.EnqueueFromDequeueThread(text) : queue.Enqueue(text);
        Assert.Equal((true, true, false), (Add("a"), Add("b"), Add("c")));
        Assert.True(queue.Dirty);
        // Suspending makes the dequeue fail although "a" is there; the item stays first in line.
        queue.SuspendDequeue = true;
        Assert.False(queue.DequeueFromOneThread(out _));
        queue.SuspendDequeue = false;
        Assert.True(queue.DequeueFromOneThread(out var first) && first == "a");
        queue.Dispose();
        Assert.True(Add("d"));
        queue.Close();
        Assert.False(Add("e"));
        // Through this interface an empty queue answers Dequeue with null instead of an exception,
        // and no Switch is needed.
        ISwitchQueue<string> rest = queue;
        Assert.Equal(("b", "d", null), (rest.Dequeue(), rest.Dequeue(), rest.Dequeue()));
        Assert.True(rest.Empty() && rest.Closed);
        // "c" was refused for lack of room and "e" after closing; only "c" also counts as entered.
        Assert.Equal("当前0, 进入4, 没取到2, 总出3, 最大2, Squeeze:0, Rejected:2", queue.Status);
        Assert.False(new CircularMsgQueue<int>(1, false, "").Enqueue(1));
    }

    [Fact]
    public void Wrong_threads_and_modes_are_refused() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Log_KXLow_Green");
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        var many = new CircularMsgQueue<int>(4, singleThreaded: false, "many");
        var one = new CircularMsgQueue<int>(4, singleThreaded: true, "one");
        Assert.Contains("不是单线程模式", Assert.Throws<Exception>(() => many.EnqueueFromDequeueThread(1)).Message);
        Assert.Contains("不是多线程模式", Assert.Throws<Exception>(() => one.Enqueue(1)).Message);

        // Works from another thread only because no consumer thread is bound before the first
        // dequeue.
        OnOtherThread(() => Assert.True(one.EnqueueFromDequeueThread(1)));
        Assert.True(one.DequeueFromOneThread(out _));
        Assert.False(one.DequeueFromOneThread(out _));
        Assert.Single(host.Lines, line => line == "warn CircularMsgQueue[one]没有设置DequeueThreadId，自动设置为当前.");
        OnOtherThread(() =>
        {
            Assert.Equal("DequeueFromOneThread没有从指定的线程去执行 [one]",
                Assert.Throws<Exception>(() => one.DequeueFromOneThread(out _)).Message);
            Assert.Throws<Exception>(() => one.EnqueueFromDequeueThread(1));
        });
        Assert.Equal((1, 1), (one.TotalInCount, one.MissedCount));
    });

    /// <summary>
    /// Join comes before the check, so the recorded error is complete when the test thread reads
    /// it.
    /// </summary>
    private static void OnOtherThread(Action work)
    {
        Exception? error = null;
        var thread = new Thread(() => error = Record.Exception(work));
        thread.Start();
        thread.Join();
        Assert.Null(error);
    }
}
