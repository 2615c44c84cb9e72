/*
 * Checks small thread helpers: enter-and-exit flags, one-time flags, a hold counter, a start-stop
 * guard and an interval gate. The racing tests let many parallel calls compete and count the
 * winners with Interlocked, so that the count itself cannot lose an update.
 */
namespace Base.Tests.Threads;

public sealed class FlagTests
{
    [Fact]
    public void One_of_many_gets_in()
    {
        var flag = new KXInterlockedBool();
        var once = new InterlockedFlag();
        var passed = 0;
        Parallel.For(0, 100, _ =>
        {
            if (flag.TryEnter())
                Interlocked.Increment(ref passed);
            if (once.TrySetFlag())
                Interlocked.Increment(ref passed);
        });
        // One winner for each of the two flags.
        Assert.Equal(2, passed);
        flag.Exit();
        flag.Exit();
        // The callback runs only if the flag is taken: the outer Strict must not call it, while
        // the inner one meets a held flag and throws. Leaving the scope frees the flag again.
        using (flag.Strict(() => Assert.Fail()))
            Assert.Throws<TimeoutException>(() => flag.Strict(() => throw new TimeoutException()));
        Assert.True(flag.TryEnter());
    }

    /// <summary>
    /// The state belongs to the type argument and stays set after the test, so another test should
    /// use a different type.
    /// </summary>
    [Fact]
    public void Each_type_has_its_own()
    {
        Assert.True(KXInterlockedBool<FlagTests>.TryEnter());
        Assert.True(KXInterlockedBool<KXInterlockedBool>.TryEnter());
        KXInterlockedBool<FlagTests>.Exit();
        Assert.False(KXInterlockedBool<KXInterlockedBool>.TryEnter());
        Assert.True(KXInterlockedBool<FlagTests>.TryEnter());
        Assert.Equal((true, false), (InterlockedFlag<FlagTests>.TrySetFlag(), InterlockedFlag<FlagTests>.TrySetFlag()));
    }

    [Fact]
    public void Holds_are_counted_down_to_nothing()
    {
        var holds = new KXInterlockedInt();
        Assert.Equal((1, 2), (holds.LockOne(), holds.LockOne()));
        // Reading AutoRelease takes a third hold, and the end of the scope gives it back; the next
        // release therefore goes from 2 to 1.
        using (holds.AutoRelease)
            Assert.Equal(3, holds.Value);
        Assert.Equal((1, true), (holds.ReleaseOne(), holds.Locked));
        Assert.Equal((0, true), (holds.ReleaseOne(), holds.Free));
        Assert.Equal("MW编程错误，KXInterlockedInt释放过多", Assert.Throws<Exception>(() => holds.ReleaseOne()).Message);
    }

    [Fact]
    public void A_thing_starts_once_and_stops_once()
    {
        var thing = new StartStopHelper();
        Assert.Equal("early", Assert.Throws<Exception>(() => thing.Stop_ExceptionIfNotStarted("early")).Message);
        Assert.Throws<Exception>(() => thing.ExceptionIfNotStarted("early"));
        thing.Start_ExceptionIfStarted("twice");
        thing.ExceptionIfNotStarted("early");
        // Stop returns whether it had already been stopped: false first, then true. Started stays
        // true afterwards, so a second start is refused.
        Assert.Equal((false, true), (thing.Stop_ExceptionIfNotStarted("early"), thing.Stop_ExceptionIfNotStarted("early")));
        Assert.Equal((true, true), (thing.Started, thing.Stopped));
        Assert.Equal("twice", Assert.Throws<Exception>(() => thing.Start_ExceptionIfStarted("twice")).Message);
    }

    [Fact]
    public void One_caller_passes_per_interval()
    {
        var hour = new IntervalCtrl(TimeSpan.FromHours(1), doFirst: true);
        var passed = 0;
        // Reading CanDo uses up the pass, so one read in a thousand succeeds.
        Parallel.For(0, 1000, _ => Interlocked.Add(ref passed, hour.CanDo ? 1 : 0));
        Assert.Equal(1, passed);
        Assert.False(new IntervalCtrl(TimeSpan.FromHours(1), doFirst: false).CanDo);
        var often = new IntervalCtrl(TimeSpan.FromMilliseconds(5), doFirst: false);
        Thread.Sleep(6);
        Assert.True(often.CanDo);
    }
}
