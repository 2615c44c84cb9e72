using KXProtoBuf;

namespace Corvane.ResourceManager.Impl;

/// <summary>Which bundle holds what. Any thread may read it.</summary>
internal sealed class ResourceIndex
{
    private readonly Dictionary<string, Place> places;
    private readonly SortedKeys keys;

    /// <param name="plainKeys">Assets that lie in no bundle.</param>
    public ResourceIndex(Dictionary<string, ResourceABPair> pairs, IEnumerable<string> plainKeys)
    {
        places = new(pairs.Count, StringComparer.Ordinal);
        foreach (var (key, pair) in pairs)
            places.Add(key, new(pair));
        keys = new(pairs.Keys.Concat(plainKeys).Where(static key => !key.EndsWith('/')));
    }

    public IEnumerable<string> Keys => keys.All.ToArray();

    public ReadOnlySpan<string> In(string folder) => keys.In(folder);

    /// <summary>A folder is where the first of its assets is.</summary>
    public Place? Find(string key) =>
        places.GetValueOrDefault(key) ?? (key.EndsWith('/') && keys.In(key) is [var first, ..] ? places.GetValueOrDefault(first) : null);

    public void ForgetBundles()
    {
        foreach (var place in places.Values)
            place.Bundle = null;
    }

    internal sealed class Place(ResourceABPair pair)
    {
        public ResourceABPair Pair { get; } = pair;

        /// <summary>Once it is open, with all that it needs.</summary>
        public volatile Bundle? Bundle;
    }
}

/// <summary>Where an asset is: a row of the resource index.</summary>
[ProtoContract]
public sealed record ResourceABPair
{
    /// <summary>The sum of the asset, if whoever made the index knew it.</summary>
    [ProtoMember(1)] public uint Crc { get; set; }

    [ProtoMember(2)] public string? ABName { get; set; }

    /// <summary>The bundles that have to be open before, those first on which others depend.</summary>
    [ProtoMember(3)] public string[]? DepdentABNames { get; set; }

    [ProtoMember(4)] public string? PathKey { get; set; }

    /// <summary>All bundles that the asset needs, its own last.</summary>
    public IEnumerable<string> AllABNames => (DepdentABNames ?? []).Append(ABName).Where(static name => name.Visible())!;

    public static bool Equals(IReadOnlyList<ResourceABPair>? a, IReadOnlyList<ResourceABPair>? b) =>
        a is null || b is null ? a == b : a.SequenceEqual(b);

    public bool Equals(ResourceABPair? other) =>
        other is not null && Crc == other.Crc && ABName == other.ABName && PathKey == other.PathKey
        && (DepdentABNames is null ? other.DepdentABNames is null : other.DepdentABNames is not null && DepdentABNames.AsSpan().SequenceEqual(other.DepdentABNames));

    public override int GetHashCode() => HashCode.Combine(Crc, ABName, PathKey);

    /// <summary>As <see cref="AllABNames"/>, in a list that is used again.</summary>
    public List<string> GetAllABNames(List<string> list)
    {
        list.Clear();
        list.AddRange(AllABNames);
        return list;
    }
}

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
