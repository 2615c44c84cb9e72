/*
 * Exercises a ring queue with many producers and one consuming thread, and also its
 * single-threaded mode. Producers retry when the ring is full, while the consumer checks the order
 * per producer and the counters at the end. The other tests pin the capacity rule, closing, and
 * which thread may call what. A failure on a helper thread is carried back to the test thread by
 * OnOtherThread.
 */
namespace Base.Tests.Threads;

public sealed class CircularMsgQueueTests
{
    [Fact]
    public void Eight_producers_lose_nothing_around_the_end_of_the_ring()
    {
        const int producers = 8, each = 20_000;
        // Seven slots hold at most six items, so the ring is often full and its end is passed many
        // times.
        var queue = new CircularMsgQueue<(int Producer, int Number)>(7, singleThreaded: false, "ring")
        {
            DequeueThreadId = Environment.CurrentManagedThreadId,
        };
        var threads = Enumerable.Range(0, producers).Select(producer => new Thread(() =>
        {
            var wait = new SpinWait();
            // The number advances only after a successful Enqueue; a refused item is tried again,
            // which keeps each producer's numbers in order.
            for (var i = 0; i < each;)
                if (queue.Enqueue((producer, i)))
                    i++;
                else
                    wait.SpinOnce(sleep1Threshold: -1);
        })).ToList();
        threads.ForEach(one => one.Start());

        var next = new int[producers];
        // Restarted with each item received, so the limit of 60 seconds applies to a standstill
        // and not to the whole run.
        var lastOne = BirthCer.New();
        var patience = new SpinWait();
        for (var left = producers * each; left > 0;)
            if (queue.DequeueFromOneThread(out var item))
            {
                Assert.Equal(next[item.Producer]++, item.Number);
                left--;
                lastOne = BirthCer.New();
            }
            else
            {
                Assert.True(lastOne.AgeS < 60, "lost: " + queue.Status);
                patience.SpinOnce(sleep1Threshold: -1);
            }
        threads.ForEach(one => one.Join());
        Assert.False(queue.DequeueFromOneThread(out _));
        Assert.Equal((producers * each, 0), (queue.TotalOutCount, queue.Count));
        // An attempt refused by a full ring counts as entered and as rejected, so entered equals
        // taken plus rejected.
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
        // With three slots "a" and "b" fit and "c" is refused.
        Assert.Equal((true, true, false), (Add("a"), Add("b"), Add("c")));
        Assert.True(queue.Dirty);
        queue.SuspendDequeue = true;
        Assert.False(queue.DequeueFromOneThread(out _));
        queue.SuspendDequeue = false;
        Assert.True(queue.DequeueFromOneThread(out var first) && first == "a");
        // Dispose does not close this queue: "d" is still accepted, and only Close makes it refuse
        // "e".
        queue.Dispose();
        Assert.True(Add("d"));
        queue.Close();
        Assert.False(Add("e"));
        ISwitchQueue<string> rest = queue;
        Assert.Equal(("b", "d", null), (rest.Dequeue(), rest.Dequeue(), rest.Dequeue()));
        Assert.True(rest.Empty() && rest.Closed);
        // Entered 4 are a, b, c and d; "e" came after closing and counts only as rejected,
        // together with "c". Missed 2 are the suspended attempt and the last Dequeue on the empty
        // queue.
        Assert.Equal("当前0, 进入4, 没取到2, 总出3, 最大2, Squeeze:0, Rejected:2", queue.Status);
        // A ring of one slot has no room at all, since one slot stays free.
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

        // No consumer thread is set yet, so another thread may still enqueue. The first dequeue
        // below binds the queue to the current thread and warns once; from then on other threads
        // are refused.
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
        // Refused calls leave the counters alone: one item entered, and one dequeue found nothing.
        Assert.Equal((1, 1), (one.TotalInCount, one.MissedCount));
    });

    /// <summary>
    /// An exception that escapes a raw thread would end the process, so it is recorded and asserted
    /// after Join.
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
