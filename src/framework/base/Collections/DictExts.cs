/*
 * Looks up, creates, counts, compares and converts the entries of dictionaries. The GetOrAdd
 * overloads pass their work down to the one with a state, which runs the factory and stores its
 * result. Inc and AddValue write through a reference into the dictionary, and the lookups with two
 * keys go through an outer and an inner dictionary. The conversions build new containers, and
 * those that read text keys from a Hashtable share KeyText. No method here takes a lock itself, so
 * a lookup and the write after it are one step only under the caller's lock.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace MLib;

/// <summary>What dictionaries can do besides. Threads that share one lock it around these calls.</summary>
public static class DictExts
{
    /// <summary>
    /// The new value is made only when the key is missing, and it is stored, so later changes to a
    /// returned object show in the dictionary.
    /// </summary>
    public static TValue GetOrAdd<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key)
        where TKey : notnull where TValue : new() => dict.GetOrAdd(key, static () => new TValue());

    public static TValue GetOrAddN<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key)
        where TKey : notnull where TValue : new() => dict.GetOrAdd(key);

    /// <summary>
    /// The factory itself travels as the state, so the static lambda captures nothing and needs no
    /// closure per call.
    /// </summary>
    public static TValue GetOrAdd<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key, Func<TValue> aTFactory)
        where TKey : notnull => dict.GetOrAdd(key, aTFactory, static factory => factory());

    /// <summary>
    /// The key is passed twice, once to look up and once as the state, which is how the factory
    /// gets it.
    /// </summary>
    public static TValue GetOrAdd<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key, Func<TKey, TValue> aTFactory)
        where TKey : notnull => dict.GetOrAdd(key, key, aTFactory);

    /// <param name="state">What the factory gets instead of the key.</param>
    public static TValue GetOrAdd<TKey, TValue, TState>(
        this Dictionary<TKey, TValue> dict, TKey key, TState state, Func<TState, TValue> aTFactory) where TKey : notnull =>
        dict.TryGetValue(key, out var known) ? known : dict[key] = aTFactory(state);

    /// <summary>
    /// A missing key gives the default, which for numbers can't be told from a stored 0. Where that
    /// matters, use SafeGet.
    /// </summary>
    public static TValue? GetOrDefault<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey k) where TKey : notnull =>
        dict.GetValueOrDefault(k);

    public static bool SafeGet<TKey, TValue>(
        this Dictionary<TKey, TValue>? dict, TKey k, [MaybeNullWhen(false)] out TValue v) where TKey : notnull
    {
        // Set first, because a null dictionary ends the next line before TryGetValue could set it.
        v = default;
        return dict is not null && dict.TryGetValue(k, out v);
    }

    /// <summary>
    /// A null dictionary counts as one without the key.
    /// </summary>
    public static TValue? SafeGetOrDefault<TKey, TValue>(this Dictionary<TKey, TValue>? dict, TKey k) where TKey : notnull =>
        dict is null ? default : dict.GetValueOrDefault(k);

    /// <summary>Counts one more and returns how many there are now.</summary>
    public static int Inc<TKey>(this Dictionary<TKey, int> dict, TKey key) where TKey : notnull =>
        ++CollectionsMarshal.GetValueRefOrAddDefault(dict, key, out _);

    /// <summary>Counts one less and returns how many there are now. The key stays, also with 0.</summary>
    public static int Dec<TKey>(this Dictionary<TKey, int> dict, TKey key) where TKey : notnull =>
        dict.TryGetValue(key, out var count) ? dict[key] = count - 1 : throw new Exception($"当前字典没有[{key}]");

    /// <summary>
    /// A missing key is added with 0 first, so adding 5 gives 5, and adding -5 after that gives 0
    /// with the key still there. The reference spares a second lookup for the write.
    /// </summary>
    public static void AddValue<TKey>(this Dictionary<TKey, int> THIS, TKey key, int value) where TKey : notnull =>
        CollectionsMarshal.GetValueRefOrAddDefault(THIS, key, out _) += value;

    /// <summary>
    /// A stored default counts as absent: with 0 under k1 and k2 this is false, although
    /// TryGetValue finds the pair.
    /// </summary>
    public static bool ContainsNonDefault<TKey1, TKey2, TValue>(
        this Dictionary<TKey1, Dictionary<TKey2, TValue>> dict, TKey1 k1, TKey2 k2) where TKey1 : notnull where TKey2 : notnull =>
        dict.TryGetValue(k1, k2, out var value) && !EqualityComparer<TValue>.Default.Equals(value, default);

    public static bool TryGetValue<TKey1, TKey2, TValue>(
        this Dictionary<TKey1, Dictionary<TKey2, TValue>> dict, TKey1 k1, TKey2 k2, [MaybeNullWhen(false)] out TValue v)
        where TKey1 : notnull where TKey2 : notnull
    {
        // Needs a value here, as the inner lookup is skipped when k1 is missing.
        v = default;
        // Only reads: no inner dictionary is made for a missing k1.
        return dict.TryGetValue(k1, out var inner) && inner.TryGetValue(k2, out v);
    }

    public static KeyValuePair<TKey, TValue> ToKV<TKey, TValue>(this KXTuple<TKey, TValue> pair) => new(pair.Item1, pair.Item2);

    /// <summary>Whether both have the same pairs, in any order. Values are compared as <see cref="HashTableUtils.EqualsObject"/> does.</summary>
    public static bool KVEqualsG<TKey, TValue>(
        this IEnumerable<KeyValuePair<TKey, TValue>> list1, IEnumerable<KeyValuePair<TKey, TValue>> list2) where TKey : notnull =>
        HashTableUtils.EqualHashTable(list1.ToDictionary(), list2.ToDictionary());

    // Sorted dictionaries have the order of the current culture.

    /// <summary>The most frequent text first.</summary>
    public static List<StrCnt> ToListOrdered(this Dictionary<string, int> dict, Func<string, int, bool>? need = null) =>
    [
        .. dict.Where(one => need is null || need(one.Key, one.Value))
            .Select(static one => new StrCnt { Str = one.Key, Count = one.Value })
            .OrderByDescending(static one => one.Count),
    ];

    /// <summary>
    /// Both levels are copies, so later changes to the source don't show here. A null inner
    /// dictionary throws.
    /// </summary>
    public static SortedDictionary<string, SortedDictionary<string, string>> ToSorted(
        this Dictionary<string, Dictionary<string, string>> dict) =>
        new(dict.ToDictionary(static one => one.Key, static one => new SortedDictionary<string, string>(one.Value)));

    /// <summary>Dictionaries among the values become tables, too.</summary>
    public static Hashtable ToHashtable(this IDictionary dict)
    {
        var table = new Hashtable(dict.Count);
        // Nested dictionaries are converted to any depth, and an inner Hashtable is copied, too.
        // Other values are the same objects as in the source.
        foreach (DictionaryEntry one in dict)
            table[one.Key] = one.Value is IDictionary inner ? inner.ToHashtable() : one.Value;
        return table;
    }

    /// <summary>For a table of tables, keyed by texts.</summary>
    public static Dictionary<string, Dictionary<string, string>> ToStrDictDict(this Hashtable ht) =>
        ht.Cast<DictionaryEntry>().ToDictionary(KeyText, static one => (one.Value as Hashtable)!.Cast<DictionaryEntry>()
            .ToDictionary(KeyText, static inner => inner.Value!.ToString()!));

    /// <summary>Tables among the values become sorted dictionaries, too.</summary>
    public static SortedDictionary<string, object?> ToSortedStrDict(this Hashtable ht)
    {
        var sorted = new SortedDictionary<string, object?>();
        // Add, unlike the indexer, throws on a second equal key, which can happen when the
        // culture's comparison ignores a difference between two texts.
        foreach (DictionaryEntry one in ht)
            sorted.Add(KeyText(one), one.Value is Hashtable inner ? inner.ToSortedStrDict() : one.Value);
        return sorted;
    }

    /// <summary>
    /// The cast gives null for a key of another type, and the dictionaries built from it throw on a
    /// null key.
    /// </summary>
    private static string KeyText(DictionaryEntry one) => (one.Key as string)!;
}

/// <summary>How often a text occurs.</summary>
public struct StrCnt
{
    public string Str;
    /// <summary>
    /// A copy from the time of the ranking; counting on in the dictionary doesn't change it.
    /// </summary>
    public int Count;
}
