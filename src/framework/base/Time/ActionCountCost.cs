using System.Runtime.InteropServices;
using System.Text;
using Entry = System.Collections.Generic.KeyValuePair<string, MLib.ActionCountCost>;

namespace MLib;

/// <summary>How often something ran, and how many seconds that took in all.</summary>
public record struct ActionCountCost(int Count, double CostSecond)
{
    public readonly double Avg => Count < 1 ? 0 : CostSecond / Count;
}

/// <summary>Counts and times kinds of work by name, for any thread.</summary>
public sealed class ActionCountCostDict
{
    private readonly Dictionary<string, ActionCountCost> dict = [];

    public void AddItem(string? verbose, double costS)
    {
        if (verbose is null)
            return;
        lock (dict)
        {
            ref var entry = ref CollectionsMarshal.GetValueRefOrAddDefault(dict, verbose, out _);
            entry = new(entry.Count + 1, entry.CostSecond + costS);
        }
    }

    /// <summary>What ran since the last reset.</summary>
    public List<KeyValuePair<string, ActionCountCost>> GetNonZeroAndReset(bool reset)
    {
        lock (dict)
        {
            var ran = dict.Where(one => one.Value.Count > 0).ToList();
            if (reset)
                foreach (var (verbose, _) in ran)
                    dict[verbose] = default;
            return ran;
        }
    }

    /// <summary>A table of what ran since the last reset, see <see cref="ActionCountCostSorter"/>.</summary>
    public string GetInfo(bool reset, bool simple) => ActionCountCostSorter.GetSorted(GetNonZeroAndReset(reset), simple);
}

/// <summary>Sorts counts and costs, the highest first, and writes them as a table.</summary>
public static class ActionCountCostSorter
{
    private const int Top = 5;

    public static void SortByCount(List<Entry> list) => SortDown(list, static one => (one.Count, one.CostSecond, 0));
    public static void SortByCost(List<Entry> list) => SortDown(list, static one => (one.CostSecond, one.Avg, one.Count));
    public static void SortByAvg(List<Entry> list) => SortDown(list, static one => (one.Avg, one.CostSecond, 0));

    /// <param name="simple">Leaves out the longest in total and on average, which else come first.</param>
    public static string GetSorted(List<Entry>? items, bool simple)
    {
        if (items is not { Count: > 0 })
            return "";
        var table = new StringBuilder("次数\t总耗时\t\t平均\t\t操作");
        if (!simple)
        {
            SortByCost(items);
            AddRows(table, items.Take(Top)).Append("\r\n");
            SortByAvg(items);
            AddRows(table, items.Take(Top)).Append("\r\n");
        }
        SortByCount(items);
        AddRows(table, items);
        return table.Append("\r\n{0,4}\t{1,6:n3}\r\n".f(items.Sum(one => one.Value.Count), items.Sum(one => one.Value.CostSecond)))
            .ToString();
    }

    private static StringBuilder AddRows(StringBuilder table, IEnumerable<Entry> rows)
    {
        foreach (var (verbose, cost) in rows)
            table.Append("\r\n{0,4}\t{1,6:n3}\t\t{2,5:n3}\t\t{3}".f(cost.Count, cost.CostSecond, cost.Avg, verbose));
        return table;
    }

    private static void SortDown(List<Entry> list, Func<ActionCountCost, (double, double, double)> keys) =>
        list.Sort((a, b) => keys(b.Value).CompareTo(keys(a.Value)));
}
