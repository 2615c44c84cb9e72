/*
 * Tests what happens when the base library is used for the first time: setup by several threads at
 * once, the banner, load hooks and the choice of a host. Bodies that need an unused library run
 * through FreshBase.Run, as static lambdas that capture nothing. In them a host must be given to
 * UseHost before the platform is first asked for something. The attribute here names LoadHook,
 * whose Work a test sets before it logs its first line.
 */
[assembly: KXHasEntryPoint(typeof(LoadHook))]

namespace Base.Tests;

public sealed class FirstUseTests
{
    [Fact]
    public void Eight_threads_that_come_first_at_once_all_find_everything_made()
    {
        // A race may be missed by luck in one round, so the first use is repeated 20 times.
        for (var round = 0; round < 20; round++)
            FreshBase.Run(static () =>
            {
                PlatformImpl.UseHost(new FakeHost { ProjectRoot = Path.GetTempPath() });
                Func<bool>[] uses =
                [
                    () => KXBasic.ProjectRoot is not null && KXBasic.KXVersion.Length > 0,
                    () => SharedG.TS >= 0 && SharedG.BirthDay.Year > 2000,
                    () => Mini.EmptyBytes is not null && Mini.CNNums.Length == 11 && "x".InfoToMini() == "x",
                    () => Solo<Service>.One is null && Solo<Service>.Bind(new Service()) == Solo<Service>.One,
                    () => Single.Instance.Made && Solo<Single>.One == Single.Instance,
                    () => !KXRuntimeOptions.Has("nothing") && KXRuntimeOptions.Folder2 is not null,
                    () => { DefaultLogger.One.Info("line {0}", 1); return KXLogManager.Touched; },
                    () => PlatformAware.MainThreadID > 0 && PlatformAware.InTemp("x").Length > 1,
                ];
                // The barrier opens when one thread for each use has arrived, so that the first
                // uses fall together. Thread i writes only answers[i], which needs no lock.
                using var gate = new Barrier(uses.Length);
                var answers = new bool[uses.Length];
                var threads = uses.Select((use, i) => new Thread(() =>
                {
                    gate.SignalAndWait();
                    answers[i] = use();
                })).ToList();
                threads.ForEach(one => one.Start());
                // Join waits ten seconds at most, so a deadlock is reported as a failure instead
                // of blocking the test here.
                Assert.All(threads, one => Assert.True(one.Join(10_000), "hangs"));
                Assert.All(answers, Assert.True);
            });
    }

    [Fact]
    public void The_banner_is_the_first_line_and_comes_once() => FreshBase.Run(static () =>
    {
        var host = new FakeHost { ProjectRoot = "/" };
        PlatformImpl.UseHost(host);
        Mini.Warn("a");
        Mini.Warn("b");
        Assert.Contains("@", host.Lines.First());
        Assert.Single(host.Lines, one => one.Contains('█'));
        Assert.Equal(["warn a", "warn b"], host.Lines.Where(one => one.StartsWithG("warn")));
    });

    [Fact]
    public void A_load_hook_may_wait_for_a_thread_that_logs() => FreshBase.Run(static () =>
    {
        // Stays null if the hook never runs and becomes false if the worker is still blocked after
        // ten seconds; Assert.True refuses both.
        bool? joined = null;
        LoadHook.Work = () =>
        {
            var thread = new Thread(() => Mini.Info("from a worker"));
            thread.Start();
            joined = thread.Join(10_000);
        };
        Mini.Info("first line");
        Assert.True(joined);
    });

    [Fact]
    public void A_host_that_comes_too_late_is_refused() => FreshBase.Run(static () =>
    {
        // Reading this property already settles the platform, so the host that follows comes too
        // late.
        Assert.True(PlatformAware.RunInMSConsole);
        Assert.Throws<AppCodeBugException>(() => PlatformImpl.UseHost(new FakeHost()));
    });

    [Theory]
    [InlineData(79, 79)]
    [InlineData(80, 79)]
    public void A_long_description_is_cut(int length, int shown) =>
        Assert.Contains(new string('d', shown) + " ", KXBasic.Banner(new string('d', length), "1秒"));

    private sealed class Service;

    private sealed class Single : KXSingleton<Single>
    {
        public bool Made { get; }
        public Single()
        {
            // Widens the moment in which another thread could get hold of the instance before Made
            // is true.
            Thread.Sleep(1);
            Made = true;
        }
    }
}

/// <summary>What console programs run when they load this assembly; a test says what that is.</summary>
public sealed class LoadHook : IRunWhenAsmLoaded
{
    /// <summary>
    /// Static, because the test does not make the hook object itself. While it is null the hook
    /// does nothing.
    /// </summary>
    public static Action? Work { get; set; }
    public void OnAsmLoaded() => Work?.Invoke();
}
