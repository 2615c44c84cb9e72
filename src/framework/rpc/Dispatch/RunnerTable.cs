using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>The runners of a context by their addresses. It belongs to whoever holds the context's lock.</summary>
internal sealed class RunnerTable
{
    private readonly Dictionary<string, ITolvarServiceRunner> byAddress = new(StringComparer.Ordinal);

    /// <summary>Null for a key that several methods share: calling one of them at random would be worse than none.</summary>
    private readonly Dictionary<string, ITolvarServiceRunner?> byKey = new(StringComparer.Ordinal);

    public IEnumerable<string> Keys => byAddress.Keys.Concat(byKey.Keys);

    public IEnumerable<(string Key, ITolvarServiceRunner Runner)> Runners =>
        byAddress.Select(static one => (one.Key, one.Value))
            .Concat(byKey.Where(static one => one.Value is not null).Select(static one => (one.Key, one.Value!)));

    /// <summary>The number of new keys; 0 when the method is known.</summary>
    public int Add(ITolvarServiceRunner runner)
    {
        var address = runner.Method.MethodAddressFormal!;
        if (!byAddress.TryAdd(address, runner))
        {
            var known = byAddress[address];
            return known.TheMethodInfo == runner.TheMethodInfo ? 0 : throw new AppCodeBugException(
                "上层程序编写错误：KXSMethod[{0}] 重复 [{1}] [{2}]".f(
                    address, known.Method.Class.GetSourceName(), runner.Method.Class.GetSourceName()));
        }
        var key = runner.Method.MethodAddressExtra!;
        if (byKey.TryAdd(key, runner))
            return 2;
        if (byKey[key] is not null)
        {
            byKey[key] = null;
            TolvarCenterDefault.Logger.NoTouch().WarnOrInfo(key != "Any", "KXSMethod简单KEY[{0}]重复，全部禁用", key);
        }
        return 1;
    }

    public ITolvarServiceRunner? Find(ReadOnlySpan<char> key) =>
        byAddress.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(key, out var runner) ? runner
        : byKey.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(key, out runner) ? runner
        : null;

    /// <summary>Keys that methods shared stay disabled.</summary>
    public int RemoveOf(Assembly library) =>
        Remove(byAddress, runner => runner.Method.Class.Assembly == library)
        + Remove(byKey, runner => runner?.Method.Class.Assembly == library);

    private static int Remove<T>(Dictionary<string, T> runners, Func<T, bool> gone)
    {
        var before = runners.Count;
        foreach (var (key, runner) in runners)
            if (gone(runner))
                runners.Remove(key);
        return before - runners.Count;
    }
}

/// <summary>The formal address of the method that a call means, in rented characters: calls are many.</summary>
internal readonly ref struct MethodKey
{
    private readonly StringBuilderByAP text;

    public MethodKey(string method, ReadOnlySpan<string> types, bool isAsync)
    {
        text = StringBuilderByAP.Create("MethodKey");
        text.Append(method);
        text.Append('(');
        for (var i = 1; i < types.Length; i++)
        {
            if (i > 1)
                text.Append(", ");
            text.Append(types[i]);
        }
        text.Append("):");
        if (!isAsync)
            text.Append(types[0]);
        else if (types[0] == "System.Void")
            text.Append("System.Threading.Tasks.Task");
        else
        {
            text.Append("System.Threading.Tasks.Task`1[");
            text.Append(types[0]);
            text.Append(']');
        }
    }

    public ReadOnlySpan<char> Span => text.Buffer.AsSpan(0, text.Length);

    public static string Text(string method, ReadOnlySpan<string> types)
    {
        using var key = new MethodKey(method, types, isAsync: false);
        return key.Span.ToString();
    }

    public void Dispose()
    {
        var rented = text;
        rented.Dispose();
    }
}

/// <summary>What the program's settings say about services. A program without settings has none of them.</summary>
internal static class ServiceSettings
{
    private const string DisableUpload = "Basalt.DisableKXMethodStringRegister";

    private static readonly string enabled = Read("Tolvar.EnabledTypes");
    private static readonly string excluded = Read("Tolvar.ExcludedTypes");
    private static readonly InterlockedFlag told = new();

    public static bool UploadDisabled =>
        TolvarConfig.DisableKXMethodStringRegister || KXRuntimeOptions.Has(DisableUpload, false)
        || (bool.TryParse(Read(DisableUpload), out var disabled) && disabled);

    /// <summary>Whether a service that is disabled by default is named among those to be enabled.</summary>
    public static bool IsEnabled(Type type)
    {
        if (enabled.Visible() && told.TrySetFlag())
            TolvarCenterDefault.Logger.Info("强制启用的Service: [{0}]", enabled);
        return enabled.Contains(type.GetSourceName(), StringComparison.Ordinal);
    }

    public static bool IsExcluded(Type type) => excluded.Contains(type.GetSourceName(), StringComparison.Ordinal);

    private static string Read(string key) => Mini.DefaultOnException("", () => AppConfigLoader.SafeLoadAppConfig(key, ""));
}
