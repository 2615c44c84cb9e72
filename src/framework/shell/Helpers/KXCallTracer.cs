using System.Runtime.InteropServices;

namespace KXFrameWork.Common;

/// <summary>Counts calls by name while somebody looks for who calls too often. For one thread.</summary>
public static class KXCallTracer
{
    public static Dictionary<string, int>? Counts { get; private set; }

    public static void AddCount(string key) => CollectionsMarshal.GetValueRefOrAddDefault(Counts ??= [], key, out _)++;

    public static void Info(IKXLogger logger) => logger.Info(string.Join(Environment.NewLine,
        (Counts ??= []).OrderByDescending(one => one.Value).Select(one => $"[{one.Key}]:[{one.Value}]")));

    public static void Clear() => Counts?.Clear();
}
