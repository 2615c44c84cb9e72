/*
 * Checks the small guards around booting: an action that runs once whoever asks, a flag that is
 * false at its first reading, and marker files that betray a phase which never ended.
 */
namespace Base.Tests.Boot;

public sealed class BootHelperTests
{
    [Fact]
    public void The_second_comer_waits_for_the_one_run()
    {
        var once = new OneTimeRunHelper();
        var done = false;
        var ran = 0;
        Parallel.For(0, 4, _ =>
        {
            if (once.TryRunOnce(() => { Thread.Sleep(20); done = true; }))
                Interlocked.Increment(ref ran);
            // Holds for winner and losers alike: a loser has to be kept waiting through the 20 ms,
            // not just be told false.
            Assert.True(done);
        });
        Assert.Equal(1, ran);
    }

    [Fact]
    public void A_failed_run_tells_its_caller_and_isn_t_repeated()
    {
        var once = new OneTimeRunHelper();
        var failure = new TimeoutException();
        Assert.Same(failure, Assert.Throws<TimeoutException>(() => { once.TryRunOnce(() => throw failure); }));
        // The failure is thrown to the first caller alone; a later one gets false and can look at
        // Exception.
        Assert.False(once.TryRunOnce(() => Assert.Fail("again")));
        Assert.Same(failure, once.Exception);
    }

    [Fact]
    public void A_run_may_ask_for_itself()
    {
        var once = new OneTimeRunHelper();
        // The inner call comes from the thread that is running the action, so waiting for the end
        // would hang; it returns false.
        Assert.True(once.TryRunOnce(() => Assert.False(once.TryRunOnce(() => Assert.Fail("again")))));
    }

    [Fact]
    public void Only_the_first_hears_that_it_is_booting()
    {
        Assert.False(BootOnly<BootHelperTests>.Booted);
        Assert.True(BootOnly<BootHelperTests>.Booted);
        Assert.False(BootOnly<OneTimeRunHelper>.Booted);
    }

    [Fact]
    public void A_phase_that_never_ended_is_reported_at_the_next_start() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        var left = Path.Combine(host.ProjectRoot!, "_KXTemp", "AppBootHaltTracer", "Loading");
        Directory.CreateDirectory(Path.GetDirectoryName(left)!);
        File.WriteAllText(left, "");
        // Five minutes of age become the 05分 in the message.
        File.SetLastWriteTimeUtc(left, DateTime.UtcNow.AddMinutes(-5));
        using (AppBootHaltTracer.Do("Linking"))
        {
            Assert.Single(host.Lines, one => one.StartsWithG("error Loading 无法启动 05分"));
            // The old marker is gone once reported, and the new one lasts until the using block
            // ends.
            Assert.Equal(["Linking"], Directory.GetFiles(Path.GetDirectoryName(left)!).Select(Path.GetFileName));
        }
        Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(left)!));
    });
}
