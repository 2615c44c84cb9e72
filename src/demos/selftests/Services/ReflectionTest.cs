using System.Reflection;

namespace MLib;

/// <summary>What a call costs by reflection, through a delegate, and as it is.</summary>
public sealed class ReflectionTest
{
    private const int Times = 1_000_000;

    private int callCount;

    public static void Do()
    {
        var test = new ReflectionTest();
        string[] args = ["a", "b"];
        var method = typeof(ReflectionTest).GetMethod(nameof(DoInner), BindingFlags.Instance | BindingFlags.Public)!;
        var action = test.DoInner;
        object[] packed = [args];
        Measure("Invoke", () => method.Invoke(test, packed));
        Measure("Action", () => action(args));
        Measure("Call", () => test.DoInner(args));
        Check.Equal(3 * Times, test.callCount);
        Mini.Success("反射调用函数测试完成");
    }

    public void DoInner(string[] args) => callCount++;

    private static void Measure(string name, Action call)
    {
        using var timer = ExeTimer.GetEnd(name);
        for (var i = 0; i < Times; i++)
            call();
    }
}
