using System.Reflection;

namespace MLib;

/// <summary>What a call costs by reflection, through a delegate, and as it is.</summary>
public sealed class ReflectionTest
{
    private const int Times = 1_000_000;

    private static readonly Dictionary<string, MethodInfo> cases = typeof(ReflectionTest).GetMethods(BindingFlags.Instance | BindingFlags.Public)
        .Where(static one => one.IsDefined(typeof(KXCaseAttribute))).ToDictionary(static one => one.Name);

    private int callCount;

    public static void Do()
    {
        var test = new ReflectionTest();
        string[] args = ["a", "b"];
        var method = cases[nameof(DoInner)];
        var action = test.DoInner;
        object[] packed = [args];
        Measure("Invoke", () => method.Invoke(test, packed));
        Measure("Action", () => action(args));
        Measure("Call", () => test.DoInner(args));
        test.DoStory(nameof(DoInner), args);
        Check.Equal(3 * Times + 1, test.callCount);
        Mini.Success("反射调用函数测试完成");
    }

    /// <summary>Runs the case of that name.</summary>
    public void DoStory(string command, string[] args) => cases[command].Invoke(this, [args]);

    [KXCase] public void DoInner(string[] args) => callCount++;

    private static void Measure(string name, Action call)
    {
        using var timer = ExeTimer.GetEnd(name);
        for (var i = 0; i < Times; i++)
            call();
    }

    [AttributeUsage(AttributeTargets.Method)]
    private sealed class KXCaseAttribute : Attribute;
}
