/*
 * Checks how the hub tells its listeners of the boot, the main scene, the exit and the end of
 * authoring. Handlers write into a local list or counter, which is compared after the Invoke
 * calls. The hub is static, and the expected numbers start from zero, so each test runs inside
 * FreshBase.Run.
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
        Assert.Equal(["info **BOOT** ▶▶ InvokeWhenBooted #0", "info **BOOT** ◀◀ InvokeWhenBooted #0"], host.Lines);

        ApplicationEventHub.OnBooted -= count;
        ApplicationEventHub.OnBooted += () => throw new TimeoutException();
        ApplicationEventHub.OnBooted += count;
        Assert.Throws<TimeoutException>(ApplicationEventHub.InvokeWhenBooted);
        // The second round throws at its first handler: count is not reached and BootedSeq stays
        // at 1, as the first round left it.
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
        // A scene told with false does not use up the first time. The second exit is silent, and
        // IsQuiting is already true while the exit handlers run.
        Assert.Equal(["scene False", "scene True", "first scene", "scene True", "exit True"], heard);
        ApplicationEventHub.InvokeWhenStartPlay();
        Assert.False(ApplicationEventHub.IsQuiting);
    });

    [Fact]
    public void Time_since_the_app_began_starts_anew_when_authoring_ends() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        // Zero until authoring ends; from then on the app's own time runs behind the total.
        Assert.Equal(TimeSpan.Zero, SharedG.AppStartTS);
        Thread.Sleep(2);
        ApplicationEventHub.InvokeWhenExitEditMode();
        Assert.True(SharedG.AppStartTS > TimeSpan.Zero);
        Assert.True(SharedG.TotalSecondsFromAppStart < SharedG.TotalSeconds);
    });
}
