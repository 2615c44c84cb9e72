/*
 * Tests the boot steps that are registered by hand with OrderedManualBootLoader. Steps are added
 * first, a single Do then runs them, and the outcome is read from files that the loader writes to
 * the temp folder. The first test checks order, counts and misuse, the second the comparison of
 * added steps with classes that carry KXInitOnBoot. Both reports depend on options passed to
 * FakeHost.Use before anything is added.
 */
using System.Text.Json;

namespace Base.Tests.Boot;

public sealed class OrderedBootTests
{
    /// <summary>
    /// Puts the action before the optional condition for shorter calls; a null condition lets the
    /// step run.
    /// </summary>
    private static void Add(int order, string name, Action action, Func<bool>? enable = null) =>
        OrderedManualBootLoader.Add<OrderedBootTests>(order, name, enable, action);

    [Fact]
    public void Steps_run_by_order_and_name_and_failures_are_counted() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Dump_BootHistory");
        List<string> ran = [];
        Add(1024, "b", () => ran.Add("b"));
        Add(1024, "B", () => ran.Add("B"));
        Add(16, "z", () => ran.Add("z"), () => true);
        Add(17, "off", () => ran.Add("off"), () => false);
        Add(18, "unsure", () => ran.Add("unsure"), () => throw new TimeoutException());
        // Adding a step while Do is running fails, so "later" never joins the seven steps and
        // "late" counts as an error.
        Add(19, "late", () => Add(20, "later", () => { }));
        // Calling Do from within a step fails as well and counts as the second of three errors.
        Add(20, "again", OrderedManualBootLoader.Do);
        OrderedManualBootLoader.Do();

        // Equal orders are settled by ordinal name: "B" (66) comes before "b" (98).
        Assert.Equal(["z", "B", "b"], ran);
        Assert.Contains(host.Lines, one => one.Contains("Boot过程出现异常[unsure]"));
        var history = File.ReadAllLines(PlatformAware.InTemp("BootHistory.txt"));
        // Number 002 is absent because "unsure" threw in its condition. "late" and "again" have
        // their lines although their actions failed.
        Assert.Equal(
            ["[000]√√#0016 z", "[001]××#0017 off", "[003]√√#0019 late", "[004]√√#0020 again", "[005]√√#1024 B", "[006]√√#1024 b"],
            history.Where(one => one.StartsWith('[')));
        // 7 steps = 3 run (z, B, b) + 1 skipped (off) + 3 errors (unsure, late, again).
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
        // With the check switched on, a second step for the same class is refused even under a new
        // name. The other test runs without it and adds many steps for one class.
        Assert.Throws<Exception>(() => OrderedManualBootLoader.Add<Unmarked>(6, "Other", () => { }));
        OrderedManualBootLoader.Do();
        using var found = JsonDocument.Parse(File.ReadAllText(PlatformAware.InTemp("ManualBootCheck.txt")));
        var lists = found.RootElement.EnumerateObject().ToDictionary(
            one => one.Name, one => one.Value.EnumerateArray().Select(name => name.GetString()!).ToList());
        Assert.Equal(["NoAttrs", "DiffOrders", "OmitTypes"], lists.Keys);
        Assert.Equal([typeof(Unmarked).FullName!], lists["NoAttrs"]);
        // The attribute on Marked says 5, but the step was added with 6.
        Assert.Equal(["Marked"], lists["DiffOrders"]);
        // MarkedBootTests carries the attribute and was not added here. Contains is used because
        // other marked classes may be listed too.
        Assert.Contains(typeof(MarkedBootTests).FullName!, lists["OmitTypes"]);
    });

    /// <summary>
    /// Bound before Do because the comparison is written as JSON. Only writing is supported, so a
    /// read would show up as an exception.
    /// </summary>
    private sealed class Json : IKXDefaultJson
    {
        public string ToJson<T>(T obj) => JsonSerializer.Serialize(obj);
        public T? FromJson<T>(string str) => throw new NotSupportedException();
    }
}
