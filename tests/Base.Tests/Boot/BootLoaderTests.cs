namespace Base.Tests.Boot;

public sealed class BootLoaderTests
{
    [Fact]
    public void The_programs_own_action_boots_once_and_the_end_is_announced() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        List<string> heard = [];
        ApplicationEventHub.BeforeBootCompleted += () => heard.Add("before");
        ApplicationEventHub.OnBooted += () => heard.Add("booted");
        BootLoaderConfig.ManulBootAction = () =>
        {
            heard.Add("action");
            BootLoader.Toucher.Do("from within");
        };
        BootLoader.Toucher.Do("first");
        BootLoader.Toucher.Do("second");
        Assert.Equal(["action", "before", "booted"], heard);
        Assert.Equal("from within", BootLoader.Toucher.TouchStatus);
    });

    [Fact]
    public void A_failure_reaches_who_booted_as_it_is() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var announced = false;
        ApplicationEventHub.OnBooted += () => announced = true;
        BootLoaderConfig.ManulBootAction = () => throw new TimeoutException();
        Assert.Throws<TimeoutException>(() => BootLoader.Toucher.Do("first"));
        BootLoader.Toucher.Do("second");
        Assert.True(announced && BootLoader.Toucher.Inited);
    });

    [Fact]
    public void A_step_may_wait_for_threads_that_use_the_framework() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        Container.AutoBoot = true;
        List<string> answers = [];
        void Ask()
        {
            var worker = new Thread(() =>
            {
                BootLoader.Toucher.Do("worker");
                try { answers.Add($"{Container.TryResolve<string>()}"); }
                catch (Exception e) { answers.Add(e.Message); }
            });
            worker.Start();
            answers.Add(worker.Join(10_000) ? "joined" : "hangs");
        }
        BootLoaderConfig.ManulBootAction = () =>
        {
            ContainerLink.Link();
            OrderedManualBootLoader.Add<BootLoaderTests>(127, "early", Ask);
            OrderedManualBootLoader.Add<BootLoaderTests>(129, "late", () =>
            {
                Container.Register(() => "service");
                Ask();
            });
            OrderedManualBootLoader.Do();
        };
        Assert.Equal("service", Container.Resolve<string>());
        Assert.Equal(["MW程序编写错误，BootLoader后无法找到Container", "joined", "service", "joined"], answers);
    });

    [Fact]
    public void Others_wait_for_the_boot() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        using var begun = new ManualResetEventSlim();
        var ready = false;
        BootLoaderConfig.ManulBootAction = () =>
        {
            begun.Set();
            Thread.Sleep(50);
            ready = true;
        };
        var other = new Thread(() =>
        {
            begun.Wait();
            BootLoader.Toucher.Do("other");
            Assert.True(ready);
        });
        other.Start();
        BootLoader.Toucher.Do("first");
        Assert.True(other.Join(10_000));
    });
}
