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
