/*
 * Checks that a singleton comes out as one object whether it is asked for through its class or
 * through a Solo slot, also from two threads at once. The nested classes each provoke a case, such
 * as a slow constructor or one that asks for its own instance. The last tests cover the reset at
 * the start of play and the guard against a second construction.
 */
namespace Base.Tests.Services;

public sealed class SingletonTests
{
    private interface IClock;
    private sealed class Clock : SingletonI<Clock, IClock>, IClock;
    private sealed class Plain : KXSingleton<Plain>;

    [Fact]
    public void One_instance_fills_its_own_slot_and_that_of_its_interface() => FreshBase.Run(static () =>
    {
        Solo<IClock, Clock>.Bind();
        Solo<IClock, Clock>.Bind();
        // Binding has not made the instance yet. The next line does, and that also fills Clock's
        // own slot, so this check must come first.
        Assert.Null(Solo<Clock>.One);
        Assert.Same(Solo<IClock>.One, Clock.Instance);
        Assert.Same(Solo<IClock>.One, Solo<Clock>.One);
    });

    [Fact]
    public void Nobody_else_makes_one() => FreshBase.Run(static () =>
    {
        var error = Assert.Throws<Exception>(() => new Plain());
        Assert.Contains("KXSingleton<", error.Message);
        Assert.NotNull(Solo<Plain>.One);
        Assert.Throws<Exception>(() => new Plain());
        Assert.Throws<Exception>(() => new Clock());
    });

    private sealed class Narcissus : KXSingleton<Narcissus>
    {
        /// <summary>
        /// The initializer runs during construction, when Instance is still being made.
        /// </summary>
        public readonly object Self = Instance;
    }

    [Fact]
    public void A_constructor_that_asks_for_the_instance_fails_instead_of_hanging() =>
        Assert.Contains("引用了自己", Assert.Throws<Exception>(() => Narcissus.Instance).Message);

    private sealed class Slow : KXSingleton<Slow>
    {
        /// <summary>
        /// Lengthens the creation, so that the two threads are likely to overlap in it.
        /// </summary>
        public Slow() => Thread.Sleep(5);
    }

    [Fact]
    public void The_slot_and_the_class_can_be_asked_at_once()
    {
        for (var round = 0; round < 10; round++)
            FreshBase.Run(static () =>
            {
                Solo<Slow>.BindSingleton<Slow>();
                using var gate = new Barrier(2);
                Slow? one = null, other = null;
                var a = new Thread(() => { gate.SignalAndWait(); one = Solo<Slow>.One; });
                var b = new Thread(() => { gate.SignalAndWait(); other = Slow.Instance; });
                a.Start();
                b.Start();
                // The time limits turn a deadlock between the two ways in into a failed test.
                Assert.True(a.Join(10_000) && b.Join(10_000), "hangs");
                Assert.NotNull(one);
                Assert.Same(one, other);
            });
    }

    private sealed class Session : KXSingletonAutoResetWhenPlay<Session>;

    [Fact]
    public void Each_session_of_play_has_its_own() => FreshBase.Run(static () =>
    {
        var first = Session.Instance;
        Assert.Same(first, Session.I);
        ApplicationEventHub.InvokeWhenStartPlay();
        var second = Session.Instance;
        Assert.NotSame(first, second);
        ApplicationEventHub.InvokeWhenStartPlay();
        Assert.NotSame(second, Session.Instance);
    });

    [Fact]
    public void A_watcher_lets_one_through()
    {
        var passed = 0;
        Parallel.For(0, 8, _ =>
        {
            try
            {
                // Eight constructions race for one type argument. Only the expected message is
                // caught below, so another error fails the test.
                new SingletonWatcher<SingletonTests>();
                Interlocked.Increment(ref passed);
            }
            catch (Exception e) when (e.Message.Contains("只能创建一次")) { }
        });
        Assert.Equal(1, passed);
        // A different type argument is counted separately and may pass.
        _ = new SingletonWatcher<Plain>();
    }
}
