/*
 * Checks the boot's helpers, from the events that announce it to the libraries linked for it. The
 * hub's tests raise events and compare what handlers heard; the helpers' tests race, fail and nest
 * a single run; the last one links libraries twice and reads the steps from the host's log. Hub,
 * log and link list are static, so tests that touch them run inside FreshBase.Run, while those
 * with a OneTimeRunHelper of their own need no such care.
 */
namespace Base.Tests.Boot;

public sealed class ApplicationEventHubTests
{
    [Fact]
    public void A_handler_that_fails_stops_the_rest_and_the_count() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Log_AdvBoot");
        var calls = 0;
        Action count = () => calls++;
        ApplicationEventHub.OnBooted += count;
        ApplicationEventHub.InvokeWhenBooted();
        // The number is BootedSeq before it is raised, so the first boot is #0 at both ends.
        Assert.Equal(["info **BOOT** ▶▶ InvokeWhenBooted #0", "info **BOOT** ◀◀ InvokeWhenBooted #0"], host.Lines);

        ApplicationEventHub.OnBooted -= count;
        ApplicationEventHub.OnBooted += () => throw new TimeoutException();
        // Added again behind the failing handler, since handlers are called in the order they were
        // added.
        ApplicationEventHub.OnBooted += count;
        Assert.Throws<TimeoutException>(ApplicationEventHub.InvokeWhenBooted);
        // Both values come from the first round; the exception cut the second short before either
        // could grow.
        Assert.Equal((1, 1), (calls, ApplicationEventHub.BootedSeq));
    });

    [Fact]
    public void The_exit_and_the_first_scene_are_told_once() => FreshBase.Run(static () =>
    {
        List<string> heard = [];
        ApplicationEventHub.OnMainSceneLoaded += first => heard.Add($"scene {first}");
        ApplicationEventHub.OnMainSceneLoadedFirstTime += () => heard.Add("first scene");
        ApplicationEventHub.OnExit += () => heard.Add($"exit {ApplicationEventHub.IsQuiting}");
        ApplicationEventHub.InvokeWhenMainSceneLoaded(false);
        ApplicationEventHub.InvokeWhenMainSceneLoaded(true);
        ApplicationEventHub.InvokeWhenMainSceneLoaded(true);
        ApplicationEventHub.InvokeWhenAppExit();
        ApplicationEventHub.InvokeWhenAppExit();
        // Three scenes are told but one is the first, and it is the first with true. Its own event
        // follows the general one.
        Assert.Equal(["scene False", "scene True", "first scene", "scene True", "exit True"], heard);
        ApplicationEventHub.InvokeWhenStartPlay();
        // A new start of play takes the quitting state back.
        Assert.False(ApplicationEventHub.IsQuiting);
    });

    [Fact]
    public void Time_since_the_app_began_starts_anew_when_authoring_ends() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        Assert.Equal(TimeSpan.Zero, SharedG.AppStartTS);
        Thread.Sleep(2);
        ApplicationEventHub.InvokeWhenExitEditMode();
        Assert.True(SharedG.AppStartTS > TimeSpan.Zero);
        // Both clocks go on, but the app's was started anew later and so shows less.
        Assert.True(SharedG.TotalSecondsFromAppStart < SharedG.TotalSeconds);
    });
}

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
            // Checked by all four, also by those whose call returned false: they may go on only
            // when the action is over.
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
        // The failed attempt uses up the one run, so this action is not called and nothing is
        // thrown.
        Assert.False(once.TryRunOnce(() => Assert.Fail("again")));
        Assert.Same(failure, once.Exception);
    }

    [Fact]
    public void A_run_may_ask_for_itself()
    {
        var once = new OneTimeRunHelper();
        // A nested call on the same thread gets false at once, while the outer one still reports
        // that it ran.
        Assert.True(once.TryRunOnce(() => Assert.False(once.TryRunOnce(() => Assert.Fail("again")))));
    }

    [Fact]
    public void Only_the_first_hears_that_it_is_booting()
    {
        Assert.False(BootOnly<BootHelperTests>.Booted);
        Assert.True(BootOnly<BootHelperTests>.Booted);
        // Each type argument has a flag of its own, so the two readings above don't touch this
        // one.
        Assert.False(BootOnly<OneTimeRunHelper>.Booted);
    }

    [Fact]
    public void A_phase_that_never_ended_is_reported_at_the_next_start() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        var left = Path.Combine(host.ProjectRoot!, "_KXTemp", "AppBootHaltTracer", "Loading");
        Directory.CreateDirectory(Path.GetDirectoryName(left)!);
        // An empty file named after the phase is what a start that broke off leaves behind; its
        // time of writing tells how long ago.
        File.WriteAllText(left, "");
        File.SetLastWriteTimeUtc(left, DateTime.UtcNow.AddMinutes(-5));
        using (AppBootHaltTracer.Do("Linking"))
        {
            Assert.Single(host.Lines, one => one.StartsWithG("error Loading 无法启动 05分"));
            Assert.Equal(["Linking"], Directory.GetFiles(Path.GetDirectoryName(left)!).Select(Path.GetFileName));
        }
        // Ending the phase removes its own marker, so the next start has nothing to report.
        Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(left)!));
    });
}

public sealed class LinkTests
{
    private sealed class Library : AbsDynamicLinkLibraryAutoBootable<Library>
    {
        public static int Times { get; private set; }

        public static void Link()
        {
            // Linked notes the name and says whether it was there already; what must happen once
            // belongs behind a false.
            if (!Linked("Library", Link))
                Times++;
        }
    }

    [Fact]
    public void A_library_is_linked_once_and_seen_in_the_boot() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Log_DynamicLink", "Log_BootLoader_Info");
        HighResolutionTimerDefaultConfig.Enable = true;
        // The second round must add neither a line to the log nor a step to the boot.
        for (var i = 0; i < 2; i++)
        {
            Library.Link();
            KXFrameWork.Dynamic.MLib.Link();
            ContainerLink.Link();
            KXFrameWork.Dynamic.FastJson.Link();
            KXFrameWork.Dynamic.MLib461.Link();
        }
        OrderedManualBootLoader.Do();
        Assert.Equal(1, Library.Times);
        Assert.Equal(
            ["info Linked#00: Library", "info Linked#01: MLib", "info Linked#02: Container", "info Linked#03: FastJson",
             "info Linked#04: MLib461"],
            host.Lines.Where(one => one.Contains("Linked")));
        Assert.Equal(
        [
            "√√#0016 Library", "√√#0016 MLib461", "√√#0128 ContainerImpl", "××#1024 FastJsonBooter",
            "√√#1024 GTimerHighResolutionImpl", "××#9999 ContanierDumper", "××#9999 SoloDumper",
        ], host.Lines.Where(one => one.Contains('#') && one.StartsWithG("info [")).Select(one => one[10..]));
        // The step is enabled because the timer's configuration was set before the boot.
        Assert.IsType<GTimerHighResolutionImpl>(GTimer.Instance);
    });
}
