/*
 * Tests how BootLoader finds and runs the methods marked for boot. The nested classes are the
 * sample steps: each carries an order, and their methods write names to the shared list ran. A
 * test activates a FakeHost, tells BootLoaderConfig which types or module names to use, and only
 * then calls BootLoader.Toucher.Do. The results are read from ran, the host's lines and the
 * generated code file.
 */
namespace Base.Tests.Boot;

[KXInitOnBoot(1)]
public sealed class MarkedBootTests
{
    /// <summary>
    /// The tests expect different contents, so each one relies on this static list being empty when
    /// its FreshBase.Run begins.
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
        /// Throws during the boot; the loader logs this under Beta and still goes on to Alpha,
        /// whose order is higher.
        /// </summary>
        [KXAutoInvokeMethod]
        public static void Fail() => throw new TimeoutException();
        public static void Unmarked() => ran.Add("Unmarked");
    }

    [KXInitOnBoot(5)]
    private static class Reluctant
    {
        /// <summary>
        /// Decides whether Do runs: the loader pairs it with the method by the prefix Enable_, as
        /// the generated line "if (Reluctant.Enable_Do()) Reluctant.Do();" shows.
        /// </summary>
        private static bool Enable_Do() => false;

        [KXAutoInvokeMethod]
        private static void Do() => ran.Add("Reluctant");
    }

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
        // Orders 10 and 20 put Beta before Alpha, although Alpha was included first.
        Assert.Equal(["Beta", "Alpha"], ran);
        Assert.Contains(host.Lines, one => one.Contains("Boot过程出现异常") && one.Contains("Beta"));
        Assert.Contains(host.Lines, one => one.StartsWithG("success BootLoader 自动注册结束, 跳过1, 执行2 "));
        // The generated code keeps Reluctant with its condition, but has no line for Forbidden or
        // for Beta.Fail.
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
        // Alpha (20) has run before Wrong (30) is reached. Unlike an exception from inside a step,
        // a wrong signature reaches the caller, yet OnBooted is still raised.
        Assert.Contains("不可以有参数", Assert.Throws<Exception>(() => BootLoader.Toucher.Do("test")).Message);
        Assert.True(announced);
        Assert.Equal(["Alpha"], ran);
    });

    [Fact]
    public void Without_a_list_the_loaded_modules_are_searched() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        BootLoaderConfig.AddNameBegin("Base.Tests");
        BootLoader.Toucher.Do("test");
        Assert.NotNull(Container.Locator);
        Assert.Empty(ran);
    });
}
