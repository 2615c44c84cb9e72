using MLib.Files;

namespace KXFrameWork.Common;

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
