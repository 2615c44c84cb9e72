using System.Runtime.InteropServices;

namespace MLib;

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
