using System.Collections.Concurrent;

namespace MLib;

/// <summary>What has to be worked out once for each key, usually a type.</summary>
public sealed class KXConvertorCache<K, V> where K : notnull
{
    private readonly ConcurrentDictionary<K, V> values;

    public KXConvertorCache() => values = [];
    public KXConvertorCache(int cap) => values = new(-1, cap);

    public IReadOnlyDictionary<K, V> DictDbgOnly => values;

    /// <param name="factory">Runs once for a key, and again only after it threw.</param>
    public V GetOrAdd(K type, Func<K, V> factory)
    {
        if (values.TryGetValue(type, out var known))
            return known;
        lock (values)
            return values.GetOrAdd(type, factory);
    }
}
