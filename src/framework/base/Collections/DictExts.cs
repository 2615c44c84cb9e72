using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace MLib;

/// <summary>What dictionaries can do besides. Threads that share one lock it around these calls.</summary>
public static partial class DictExts
{
    public static TValue GetOrAdd<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key)
        where TKey : notnull where TValue : new() => dict.GetOrAdd(key, static () => new TValue());

    public static TValue GetOrAddN<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key)
        where TKey : notnull where TValue : new() => dict.GetOrAdd(key);

    public static TValue GetOrAdd<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key, Func<TValue> aTFactory)
        where TKey : notnull => dict.GetOrAdd(key, aTFactory, static factory => factory());

    public static TValue GetOrAdd<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key, Func<TKey, TValue> aTFactory)
        where TKey : notnull => dict.GetOrAdd(key, key, aTFactory);

    /// <param name="state">What the factory gets instead of the key.</param>
    public static TValue GetOrAdd<TKey, TValue, TState>(
        this Dictionary<TKey, TValue> dict, TKey key, TState state, Func<TState, TValue> aTFactory) where TKey : notnull =>
        dict.TryGetValue(key, out var known) ? known : dict[key] = aTFactory(state);

    public static TValue? GetOrDefault<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey k) where TKey : notnull =>
        dict.GetValueOrDefault(k);

    public static bool SafeGet<TKey, TValue>(
        this Dictionary<TKey, TValue>? dict, TKey k, [MaybeNullWhen(false)] out TValue v) where TKey : notnull
    {
        v = default;
        return dict is not null && dict.TryGetValue(k, out v);
    }

    public static TValue? SafeGetOrDefault<TKey, TValue>(this Dictionary<TKey, TValue>? dict, TKey k) where TKey : notnull =>
        dict is null ? default : dict.GetValueOrDefault(k);

    /// <summary>Counts one more and returns how many there are now.</summary>
    public static int Inc<TKey>(this Dictionary<TKey, int> dict, TKey key) where TKey : notnull =>
        ++CollectionsMarshal.GetValueRefOrAddDefault(dict, key, out _);

    /// <summary>Counts one less and returns how many there are now. The key stays, also with 0.</summary>
    public static int Dec<TKey>(this Dictionary<TKey, int> dict, TKey key) where TKey : notnull =>
        dict.TryGetValue(key, out var count) ? dict[key] = count - 1 : throw new Exception($"当前字典没有[{key}]");

    public static void AddValue<TKey>(this Dictionary<TKey, int> THIS, TKey key, int value) where TKey : notnull =>
        CollectionsMarshal.GetValueRefOrAddDefault(THIS, key, out _) += value;

    public static bool ContainsNonDefault<TKey1, TKey2, TValue>(
        this Dictionary<TKey1, Dictionary<TKey2, TValue>> dict, TKey1 k1, TKey2 k2) where TKey1 : notnull where TKey2 : notnull =>
        dict.TryGetValue(k1, k2, out var value) && !EqualityComparer<TValue>.Default.Equals(value, default);

    public static bool TryGetValue<TKey1, TKey2, TValue>(
        this Dictionary<TKey1, Dictionary<TKey2, TValue>> dict, TKey1 k1, TKey2 k2, [MaybeNullWhen(false)] out TValue v)
        where TKey1 : notnull where TKey2 : notnull
    {
        v = default;
        return dict.TryGetValue(k1, out var inner) && inner.TryGetValue(k2, out v);
    }

    public static KeyValuePair<TKey, TValue> ToKV<TKey, TValue>(this KXTuple<TKey, TValue> pair) => new(pair.Item1, pair.Item2);

    /// <summary>Whether both have the same pairs, in any order. Values are compared as <see cref="HashTableUtils.EqualsObject"/> does.</summary>
    public static bool KVEqualsG<TKey, TValue>(
        this IEnumerable<KeyValuePair<TKey, TValue>> list1, IEnumerable<KeyValuePair<TKey, TValue>> list2) where TKey : notnull =>
        HashTableUtils.EqualHashTable(list1.ToDictionary(), list2.ToDictionary());
}
