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
