/*
 * Checks the boot from its entry, BootLoader.Toucher.Do, down to single steps. What runs is either
 * the program's own ManulBootAction, or methods found by their KXInitOnBoot and KXAutoInvokeMethod
 * marks, or steps added by hand to OrderedManualBootLoader. Tests set these up first and then
 * boot, as configuration has to be there before the first Do. Boot state is static, so each test
 * runs inside FreshBase.Run and compares what the steps left in a list, the host's log or a file.
 */
using System.Text.Json;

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
            // A call from inside the boot returns at once instead of starting the action again or
            // waiting for itself.
            BootLoader.Toucher.Do("from within");
        };
        BootLoader.Toucher.Do("first");
        BootLoader.Toucher.Do("second");
        Assert.Equal(["action", "before", "booted"], heard);
        // The nested call replaced the status of the first, while the one after the boot left it
        // alone.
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
        // A boot that failed still counts as done: the end is announced, and the second Do neither
        // throws nor tries again.
        Assert.True(announced && BootLoader.Toucher.Inited);
    });

    [Fact]
    public void A_step_may_wait_for_threads_that_use_the_framework() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        // Nobody calls Do on this thread; the Resolve at the end sets the boot going.
        Container.AutoBoot = true;
        List<string> answers = [];
        void Ask()
        {
            var worker = new Thread(() =>
            {
                // The booting thread sits in Join below, so this has to return before the boot is
                // over. If it waited for the end, both would stand still until the ten seconds are
                // up and the answer would be "hangs".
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
            // The container's own step has order 128, so 127 asks before there is a container and
            // 129 after.
            OrderedManualBootLoader.Add<BootLoaderTests>(127, "early", Ask);
            OrderedManualBootLoader.Add<BootLoaderTests>(129, "late", () =>
            {
                Container.Register(() => "service");
                Ask();
            });
            OrderedManualBootLoader.Do();
        };
        Assert.Equal("service", Container.Resolve<string>());
        // Each worker adds its answer before Join returns, which fixes the order: the early one
        // gets the error text, the late one the service registered just before.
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
            // Makes sure that the boot is under way on the first thread before this one asks;
            // otherwise this one might do the booting itself.
            begun.Wait();
            BootLoader.Toucher.Do("other");
            Assert.True(ready);
        });
        other.Start();
        BootLoader.Toucher.Do("first");
        Assert.True(other.Join(10_000));
    });
}

[KXInitOnBoot(1)]
public sealed class MarkedBootTests
{
    /// <summary>
    /// Filled by the marked methods below. The tests compare it whole, so it has to be empty when a
    /// run starts.
    /// </summary>
    private static readonly List<string> ran = [];

    [KXInitOnBoot(20, "second")]
    private static class Alpha
    {
        [KXAutoInvokeMethod]
        private static void Do() => ran.Add("Alpha");
    }

    [KXInitOnBoot(10)]
    private static class Beta
    {
        [KXAutoInvokeMethod]
        public static void Do() => ran.Add("Beta");

        /// <summary>
        /// Its exception is logged with the name Beta, and the boot goes on to Alpha.
        /// </summary>
        [KXAutoInvokeMethod]
        public static void Fail() => throw new TimeoutException();
        public static void Unmarked() => ran.Add("Unmarked");
    }

    [KXInitOnBoot(5)]
    private static class Reluctant
    {
        /// <summary>
        /// Found by its name, Enable_ and the method's name; false keeps Do from running.
        /// </summary>
        private static bool Enable_Do() => false;

        [KXAutoInvokeMethod]
        private static void Do() => ran.Add("Reluctant");
    }

    /// <summary>
    /// Kept out by the host's option boot_no_Forbidden, which ends in the name of this class.
    /// </summary>
    [KXInitOnBoot(5)]
    private static class Forbidden
    {
        [KXAutoInvokeMethod]
        private static void Do() => ran.Add("Forbidden");
    }

    [KXInitOnBoot(30)]
    private static class Wrong
    {
        [KXAutoInvokeMethod]
        private static void Do(int number) => ran.Add($"{number}");
    }

    [Fact]
    public void Marked_methods_run_by_order_as_far_as_they_are_enabled() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("boot_no_Forbidden", "GenBootCode");
        BootLoaderConfig.AddIncludeTypes([typeof(Alpha), typeof(Beta), typeof(Reluctant), typeof(Forbidden)]);
        BootLoader.Toucher.Do("test");
        // Order 10 goes before 20, although Alpha was listed first.
        Assert.Equal(["Beta", "Alpha"], ran);
        Assert.Contains(host.Lines, one => one.Contains("Boot过程出现异常") && one.Contains("Beta"));
        Assert.Contains(host.Lines, one => one.StartsWithG("success BootLoader 自动注册结束, 跳过1, 执行2 "));
        // Reluctant keeps its line, with the condition in front, since the answer may differ at
        // another start. Forbidden and the failing method have none.
        Assert.Equal(
            ["if (Reluctant.Enable_Do()) Reluctant.Do();", "Beta.Do();", "Alpha.Do();"], File.ReadAllLines(BootLoader.GenCode!));
    });

    [Fact]
    public void A_method_that_wants_arguments_ends_the_boot() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var announced = false;
        ApplicationEventHub.OnBooted += () => announced = true;
        BootLoaderConfig.AddIncludeTypes([typeof(Wrong), typeof(Alpha)]);
        Assert.Contains("不可以有参数", Assert.Throws<Exception>(() => BootLoader.Toucher.Do("test")).Message);
        Assert.True(announced);
        // Alpha has order 20 and runs before Wrong with 30 is refused. Unlike an exception thrown
        // inside a marked method, this one reaches the caller.
        Assert.Equal(["Alpha"], ran);
    });

    [Fact]
    public void Without_a_list_the_loaded_modules_are_searched() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        BootLoaderConfig.AddNameBegin("Base.Tests");
        BootLoader.Toucher.Do("test");
        Assert.NotNull(Container.Locator);
        // A search by module name sets up the container's locator but runs none of the private
        // nested classes above.
        Assert.Empty(ran);
    });
}

public sealed class OrderedBootTests
{
    private static void Add(int order, string name, Action action, Func<bool>? enable = null) =>
        OrderedManualBootLoader.Add<OrderedBootTests>(order, name, enable, action);

    [Fact]
    public void Steps_run_by_order_and_name_and_failures_are_counted() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Dump_BootHistory");
        List<string> ran = [];
        // Equal orders are settled by name in ordinal comparison, so B comes before b whatever was
        // added first.
        Add(1024, "b", () => ran.Add("b"));
        Add(1024, "B", () => ran.Add("B"));
        Add(16, "z", () => ran.Add("z"), () => true);
        Add(17, "off", () => ran.Add("off"), () => false);
        Add(18, "unsure", () => ran.Add("unsure"), () => throw new TimeoutException());
        // Steps can't be added while the steps run, nor can the run be started from within; both
        // attempts become errors of the step that made them.
        Add(19, "late", () => Add(20, "later", () => { }));
        Add(20, "again", OrderedManualBootLoader.Do);
        OrderedManualBootLoader.Do();

        Assert.Equal(["z", "B", "b"], ran);
        Assert.Contains(host.Lines, one => one.Contains("Boot过程出现异常[unsure]"));
        var history = File.ReadAllLines(PlatformAware.InTemp("BootHistory.txt"));
        // The marks tell whether a step was enabled, not whether it went well: late and again
        // failed and still have √√. Number 002 is missing because the condition of unsure threw.
        Assert.Equal(
            ["[000]√√#0016 z", "[001]××#0017 off", "[003]√√#0019 late", "[004]√√#0020 again", "[005]√√#1024 B", "[006]√√#1024 b"],
            history.Where(one => one.StartsWith('[')));
        // Seven steps in all: z, B and b ran, off was skipped, and unsure, late and again failed.
        Assert.Equal("手动Booter结束[ 7总/ 3执行/ 1跳过/ 3错误]", history[^1]);
        Assert.Throws<MWCodeBugException>(OrderedManualBootLoader.Do);
        Assert.Throws<Exception>(() => Add(1, "late", () => { }));
    });

    [KXInitOnBoot(5)]
    private class Marked;

    private class Unmarked;

    [Fact]
    public void Steps_are_compared_with_the_marked_classes() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Boot_CheckOrderedManual");
        Solo<IKXDefaultJson>.Bind(new Json());
        OrderedManualBootLoader.Add<Marked>(6, "Marked", () => { });
        OrderedManualBootLoader.Add<Unmarked>(6, "Unmarked", () => { });
        // With the check switched on, a class can be added once; without it, the test above adds
        // many steps for one class.
        Assert.Throws<Exception>(() => OrderedManualBootLoader.Add<Unmarked>(6, "Other", () => { }));
        OrderedManualBootLoader.Do();
        using var found = JsonDocument.Parse(File.ReadAllText(PlatformAware.InTemp("ManualBootCheck.txt")));
        var lists = found.RootElement.EnumerateObject().ToDictionary(
            one => one.Name, one => one.Value.EnumerateArray().Select(name => name.GetString()!).ToList());
        Assert.Equal(["NoAttrs", "DiffOrders", "OmitTypes"], lists.Keys);
        Assert.Equal([typeof(Unmarked).FullName!], lists["NoAttrs"]);
        // The attribute of Marked says 5 and the step was added with 6.
        Assert.Equal(["Marked"], lists["DiffOrders"]);
        // Marked for the boot, but no step was added for it.
        Assert.Contains(typeof(MarkedBootTests).FullName!, lists["OmitTypes"]);
    });

    private sealed class Json : IKXDefaultJson
    {
        public string ToJson<T>(T obj) => JsonSerializer.Serialize(obj);
        public T? FromJson<T>(string str) => throw new NotSupportedException();
    }
}
