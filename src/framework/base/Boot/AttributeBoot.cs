using System.Reflection;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The boot of a program that doesn't list its steps: finds the marked classes and runs their methods.</summary>
internal sealed class AttributeBoot
{
    private const string MainNamespace = "KXFrameWork.Common.User.";
    private const BindingFlags AnyStatic =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;

    private readonly IKXLogger logger = KXLogManager.GetLogger("BootLoader");
    private readonly List<string> skipped = [];
    private readonly List<(string Method, double Seconds)> costs = [];

    private static bool DoLog => BootLoaderConfig.EnableLog;

    public void Do()
    {
        BootLoader.GenCode.Delete();
        OfMain<IHasBeforeInitOnBoot>("HasBeforeInitOnBoot", out _)?.Do();
        BootLoader.Announce("BOOT START");
        var watch = ExeTimerS.Get();
        var steps = FindTypes()
            .Where(IsAllowed)
            .Select(type => (Type: type, Boot: type.GetAttrNear<KXInitOnBootAttribute>()!))
            .OrderBy(step => step.Boot.Order).ThenBy(step => step.Type.Name, StringComparer.CurrentCulture)
            .ToList();
        foreach (var (type, boot) in steps)
        {
            var methods = type.GetMethods(AnyStatic)
                .Where(one => one.SafeIsDefined(typeof(KXAutoInvokeMethodAttribute))).ToList();
            if (methods.Count == 0)
                Mini.Warn("[{0}] 里面找不到自动运行函数", type);
            foreach (var method in methods)
                Invoke(boot, type, method);
        }
        Report(steps.Count, watch.Seconds);
    }

    private static HashSet<Type> FindTypes()
    {
        HashSet<Type> types = [.. BootLoaderConfig.IncludeTypes];
        if (types.Count > 0)
        {
            Mini.Info(DoLog, "仅仅使用指定的类型 [{0}]个", types.Count);
            return types;
        }
        var watch = ExeTimerS.Get();
        var assemblies = AppDomain.CurrentDomain.GetAssemblies();
        Mini.Info(DoLog, "获取[{0}]个Assembly，耗时 {1}", assemblies.Length, watch.ElapsedStr);
        if (OfMain<IHasInitOnBootTypes>("HasInitOnBootTypes", out var missing) is { } list)
        {
            foreach (var type in list.Types ?? [])
            {
                Mini.ThrowIfFalse(CanBoot(type), "MW程序编写错误 [{0}]不应该是abstract", type);
                Mini.ThrowIfFalse(type.IsDefined(typeof(KXInitOnBootAttribute)), "MW程序编写错误 [{0}] 没有定义KXInitOnBoot", type);
                types.Add(type);
            }
            Mini.Info(DoLog, "从MainAssembly加载[HasInitOnBootTypes]成功，共 {0}个Type", list.Types?.Count);
            if (!list.SearchAssemblies)
                return types;
            Mini.Info(DoLog, "从MainAssembly加载[HasInitOnBootTypes]成功, 开始搜索Assemblies");
        }
        else
            Mini.Info(DoLog, "从MainAssembly加载[HasInitOnBootTypes]失败：[" + missing + "],开始搜索Assemblies");
        Search(assemblies, types);
        return types;
    }

    private static void Search(Assembly[] assemblies, HashSet<Type> types)
    {
        var watch = ExeTimerS.Get();
        var searched = assemblies.Where(one => BootLoaderConfig.NeedScan(one.FullName!)).ToList();
        var found = searched.SelectMany(one => one.SafeGetTypes())
            .Where(one => one.IsClass && CanBoot(one) && one.IsDefined(typeof(KXInitOnBootAttribute))
                && !one.SafeIsDefined(typeof(KXExcludeFromScanAttribute)))
            .ToList();
        var unlisted = found.Where(one => !types.Contains(one) && !one.SafeIsDefined(typeof(KXOptionalAttribute))).ToList();
        if (unlisted.Count > 0)
            Mini.Info(DoLog, "如下类型没有被手工定义：[" + string.Join(",", unlisted) + "]");
        types.UnionWith(found);
        Mini.Info(
            DoLog, "共搜索 [{0}个] Assembly, 找到可用Type [{1}个], 耗时 {2}. 总Type [{3}个]",
            searched.Count, found.Count, watch.ElapsedStr, types.Count);
    }

    private static bool CanBoot(Type type) => !type.IsAbstract || type.IsSealed;

    private static bool IsAllowed(Type type)
    {
        if (!KXRuntimeOptions.Has("boot_no_" + type.Name, false))
            return true;
        Mini.Info(type.Name + " 被配置禁用");
        return false;
    }

    private void Invoke(KXInitOnBootAttribute boot, Type type, MethodInfo method)
    {
        var name = $"{type.Name}.{method.Name}";
        Mini.ThrowIfTrue(method.GetParameters().Length > 0, "编程错误：[" + name + "] 不可以有参数");
        Mini.ThrowIfTrue(method.ReturnType != typeof(void), "编程错误：[" + name + "] 只可以返回 void : [" + method.ReturnType + "]");
        try
        {
            var enable = "Enable_" + method.Name;
            if (type.TryInvokeStaticPredictMethod(enable, defaultValue: true, out var hasEnable))
            {
                var step = boot.Name.Visible() ? $"{type.Name}({boot.Name}).{method.Name}" : name;
                Mini.Info(DoLog, ">>#{0:D4} {1}\t@[{2}.dll]", boot.Order, step, type.Assembly.GetName().Name);
                var watch = ExeTimerS.Get();
                method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
                costs.Add((name, watch.Seconds));
            }
            else
                skipped.Add(type.Name);
            if (BootLoader.GenCode is { } code)
                File.AppendAllLines(
                    code.CreateDirForFile(), [hasEnable ? $"if ({type.Name}.{enable}()) {name}();" : $"{name}();"]);
        }
        catch (Exception e)
        {
            KXLogManager.NoTouch(logger).Fatal(e, "Boot过程出现异常[{0}]", type);
        }
    }

    private void Report(int classes, double total)
    {
        var working = costs.Sum(one => one.Seconds);
        Mini.Success(
            "BootLoader 自动注册结束, 跳过{0}, 执行{1} 总共用时 {2:n3} = 实际 {3:n3} + 损耗 {4:n3}",
            skipped.Count, classes - skipped.Count, total, working, total - working);
        if (skipped.Count > 0)
            Mini.Info(DoLog, "跳过列表: \r\n" + string.Join(",", skipped.Order(StringComparer.CurrentCulture)));
        var slow = costs.Where(one => one.Seconds >= 0.001).OrderBy(one => one.Method, StringComparer.Ordinal)
            .Select(one => "{0:n3} {1}".f(one.Seconds, one.Method));
        Mini.Warn(BootLoaderConfig.EnableWarnLog, "BootLoader耗时排序：\r\n" + string.Join("\r\n", slow));
    }

    private static T? OfMain<T>(string name, out string msg) where T : class =>
        ReflectionHelpers.LoadByNameFromMainAssembly<T>(MainNamespace + name, out msg);
}

/// <summary>
/// Compares the steps that libraries added with the classes that say by their attributes that they boot, so that both
/// ways to boot do the same.
/// </summary>
internal static class BootStepCheck
{
    private sealed record Differences(List<string> NoAttrs, List<string> DiffOrders, List<string> OmitTypes);

    public static void Do(IReadOnlyCollection<BootActionRecord> steps)
    {
        var found = new Differences(
            NoAttrs: Sorted(steps
                .Where(one => !one.BootType.SafeIsDefined(typeof(KXInitOnBootAttribute)))
                .Select(one => one.BootType.ToString())),
            DiffOrders: Sorted(steps
                .Where(one => one.BootType.TryGetAttrNear<KXInitOnBootAttribute>(out var boot) && boot.Order != one.Order)
                .Select(one => one.Name)),
            OmitTypes: Sorted(steps
                .Select(one => one.BootType.Assembly).Distinct()
                .SelectMany(one => one.SafeGetTypes())
                .Where(one => one.SafeIsDefined(typeof(KXInitOnBootAttribute))
                    && !one.SafeIsDefined(typeof(KXExcludeFromScanAttribute)))
                .Except(steps.Select(one => one.BootType))
                .Select(one => one.ToString())));
        if (found is { NoAttrs: [], DiffOrders: [], OmitTypes: [] })
        {
            Mini.Success("手工Boot完整√");
            return;
        }
        Solo<IKXDefaultJson>.CheckAndThrow("程序编写错误：没有绑定[{0}]");
        var file = PlatformAware.InTemp("ManualBootCheck.txt").CreateDirForFile();
        File.WriteAllText(file, Solo<IKXDefaultJson>.One!.ToJson(found).IndentJsonG());
        Mini.Error("手工Boot不完整，存入[" + file + "]");
    }

    private static List<string> Sorted(IEnumerable<string> names) => [.. names.Order(StringComparer.Ordinal)];
}
