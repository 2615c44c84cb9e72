using KXFrameWork.EG.Concurrency.Core;
using KXFrameWork.EG.Concurrency.Fibers;
using KXFrameWork.EG.Threading;

namespace Rpc.Tests.Runtime.Concurrency;

public sealed class FiberTests : IDisposable
{
    private readonly Timers timers = new();
    private readonly Pool pool = new();
    private readonly List<string> ran = [];
    private readonly KXPoolFiber fiber;

    public FiberTests()
    {
        TimeActionConfig.TimerFactoryUserDefined = timers;
        fiber = new(pool, new FailSafeBatchExecutor(), "test");
    }

    public void Dispose()
    {
        fiber.Stop();
        TimeActionConfig.TimerFactoryUserDefined = null;
    }

    [Fact]
    public void Actions_wait_for_the_start_and_run_in_batches()
    {
        Assert.False(fiber.Enqueue(() => ran.Add("before")));
        Assert.Empty(pool.Queued);

        fiber.Start();
        Assert.False(fiber.Enqueue("first", text =>
        {
            ran.Add(text);
            fiber.Enqueue(() => ran.Add("third"));
        }));
        fiber.Enqueue(() => throw new FormatException());
        fiber.Enqueue(() => ran.Add("second"));
        Assert.Single(pool.Queued);
        pool.RunOne();
        Assert.Equal(["before", "first", "second"], ran);

        pool.RunAll();
        Assert.Equal("third", ran[^1]);
        Assert.True(fiber.Enqueue(() => ran.Add("woken")));
        Assert.Throws<ThreadStateException>(fiber.Start);
    }

    [Fact]
    public void Many_threads_add_and_nothing_overlaps_or_is_lost()
    {
        var real = KXPoolFiber.StartNew("many");
        var (inside, together, count) = (0, 0, 0);
        var last = new int[8];
        var inOrder = true;

        Parallel.For(0, last.Length, thread =>
        {
            for (var i = 1; i <= 2000; i++)
                real.Enqueue(thread, i, (from, number) =>
                {
                    if (Interlocked.Increment(ref inside) != 1)
                        together++;
                    inOrder &= last[from] == number - 1;
                    last[from] = number;
                    count++;
                    Interlocked.Decrement(ref inside);
                });
        });
        using var end = new ManualResetEventSlim();
        real.Enqueue(end.Set);

        Assert.True(end.Wait(10_000));
        Assert.Equal((16_000, 0, true), (count, together, inOrder));
        real.Stop();
    }

    [Fact]
    public void A_batch_that_fails_does_not_stop_the_next()
    {
        var strict = new KXPoolFiber(pool, new DefaultExecutor(), null);
        strict.Start();
        strict.Enqueue(() =>
        {
            strict.Enqueue(() => ran.Add("next"));
            throw new FormatException();
        });
        strict.Enqueue(() => ran.Add("same batch"));
        var flushing = KXPoolFiber.CurrentFlushing;

        Assert.Throws<FormatException>(pool.RunOne);
        pool.RunAll();
        Assert.Equal(["next"], ran);
        Assert.Equal(flushing, KXPoolFiber.CurrentFlushing);
    }

    [Fact]
    public void Timers_hand_their_actions_to_the_fiber()
    {
        fiber.Start();
        fiber.Schedule(() => ran.Add("now"), 0);
        fiber.Schedule(() => ran.Add("called off"), 0).Dispose();
        fiber.Schedule(() => ran.Add("once"), 50);
        var repeated = fiber.ScheduleOnInterval(() => ran.Add("again"), 10, 20);
        pool.RunAll();
        Assert.Equal(["now"], ran);
        Assert.Equal([(50, -1), (10, 20)], timers.Created.Select(timer => (timer.First, timer.Interval)));

        timers.Fire();
        timers.Fire();
        pool.RunAll();
        Assert.Equal(["now", "once", "again", "again"], ran);
        Assert.Equal(1, fiber.Scheduler.PendingCount);

        // What is on its way when the timer is cancelled doesn't run either.
        timers.Fire();
        repeated.Dispose();
        repeated.Dispose();
        pool.RunAll();
        Assert.Equal(4, ran.Count);
        Assert.Equal(0, fiber.Scheduler.PendingCount);
        Assert.All(timers.Created, timer => Assert.Equal(1, timer.Disposed));
    }

    [Fact]
    public void A_timer_that_fires_while_it_is_made_is_disposed()
    {
        timers.FireAtOnce = true;
        fiber.Start();
        fiber.Schedule(() => ran.Add("once"), 1);
        pool.RunAll();

        Assert.Equal(["once"], ran);
        Assert.Equal(1, timers.Created[0].Disposed);
        Assert.Equal(0, fiber.Scheduler.PendingCount);
    }

    [Fact]
    public void A_stopped_fiber_ends_timers_and_subscriptions_but_still_runs_actions()
    {
        var subscription = new Timers.Timer(() => { }, 0, 0);
        fiber.RegisterSubscription(subscription);
        fiber.Start();
        Assert.Equal(1, KXPoolFiber.InstanceDict["test"]);
        fiber.Schedule(() => ran.Add("never"), 50);
        pool.RunAll();

        fiber.Stop();
        fiber.Stop();
        fiber.Schedule(() => ran.Add("never"), 50);
        fiber.Enqueue(() => ran.Add("late"));
        pool.RunAll();
        timers.Fire();
        pool.RunAll();

        Assert.Equal(["late"], ran);
        Assert.Equal((1, 0), (subscription.Disposed, fiber.NumSubscriptions));
        Assert.Equal(0, KXPoolFiber.InstanceDict["test"]);
        Assert.Single(timers.Created);
    }

    private sealed class Pool : IThreadPool
    {
        public Queue<Action> Queued { get; } = [];

        public void Queue(Action callback) => Queued.Enqueue(callback);
        public void Queue(string? context, Action callback) => Queued.Enqueue(callback);
        public void RunOne() => Queued.Dequeue()();

        public void RunAll()
        {
            while (Queued.Count > 0)
                RunOne();
        }
    }

    private sealed class Timers : ITimerFactory
    {
        public List<Timer> Created { get; } = [];
        public bool FireAtOnce { get; set; }

        public IDisposable Create(string? context, Action action, long firstIntervalInMs, long intervalInMs)
        {
            Created.Add(new(action, firstIntervalInMs, intervalInMs));
            if (FireAtOnce)
                action();
            return Created[^1];
        }

        public void Fire()
        {
            foreach (var timer in Created.Where(timer => timer.Disposed == 0))
                timer.Action();
        }

        public sealed record Timer(Action Action, long First, long Interval) : IDisposable
        {
            public int Disposed { get; private set; }
            public void Dispose() => Disposed++;
        }
    }
}
