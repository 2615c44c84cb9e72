using System.Runtime.InteropServices;

namespace KXFrameWork.Common;

/// <summary>Counts what is alive under each memo. A memo stays listed when its count is back at 0.</summary>
/// <param name="name">Names the table in complaints about what was never counted in.</param>
internal sealed class MemoTable(string name)
{
    private readonly Dictionary<string, int> counts = [];

    /// <returns>False when there are no counts by name now.</returns>
    public bool Enter(string memo)
    {
        if (KXThreadCounterConfig.LockerDisabled)
            return false;
        lock (counts)
            CollectionsMarshal.GetValueRefOrAddDefault(counts, memo, out _)++;
        return true;
    }

    public void Exit(string memo)
    {
        lock (counts)
        {
            Mini.ThrowIfFalse(counts.TryGetValue(memo, out var count), "MW编程错误，{0}中找不到[{1}]", name, memo);
            Mini.ThrowIfFalse(count > 0, "MW编程错误，{0}[{1}]<0", name, memo);
            counts[memo] = count - 1;
        }
    }

    /// <summary>The highest count first, as "[memo]:count".</summary>
    public string Dump(string? pre, string? pin, string defaultValue)
    {
        if (KXThreadCounterConfig.LockerDisabled)
            return "Disabled";
        lock (counts)
            return counts.Count == 0
                ? defaultValue
                : pre + string.Join(pin, counts.OrderByDescending(one => one.Value).Select(one => $"[{one.Key}]:{one.Value}"));
    }
}
