namespace Corvane.ResourceManager.Impl;

/// <summary>Keys in their ordinal order: those that begin alike lie together. They are put in order when somebody first looks.</summary>
internal sealed class SortedKeys(IEnumerable<string> keys)
{
    private readonly Lazy<string[]> sorted = new(() =>
    {
        var all = keys.ToArray();
        Array.Sort(all, StringComparer.Ordinal);
        return all;
    });

    public ReadOnlySpan<string> All => sorted.Value;

    public ReadOnlySpan<string> In(string folder)
    {
        var from = All[First(All, key => string.CompareOrdinal(key, folder) >= 0)..];
        return from[..First(from, key => !key.StartsWith(folder, StringComparison.Ordinal))];
    }

    /// <summary>Where something begins to hold that holds until the end.</summary>
    private static int First(ReadOnlySpan<string> keys, Func<string, bool> holds)
    {
        var (low, high) = (0, keys.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (holds(keys[middle]))
                high = middle;
            else
                low = middle + 1;
        }
        return low;
    }
}
