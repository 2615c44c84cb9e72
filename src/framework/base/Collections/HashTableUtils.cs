using System.Collections;
using System.Globalization;

namespace MLib;

/// <summary>Compares nested data by content.</summary>
public static class HashTableUtils
{
    /// <summary>
    /// Loosely: what reads the same is equal, so 1 equals 1.0 and "1", and an enumeration's value equals its number. Lists and
    /// dictionaries are compared by their items.
    /// </summary>
    public static bool EqualsObject(this object? a, object? b)
    {
        if (a is null || b is null)
            return a == b;
        a = NumberOfEnum(a);
        b = NumberOfEnum(b);
        if (a is IDictionary table)
            return b is IDictionary other && table.EqualHashTable(other);
        if (a is IList l1 && b is IList l2)
            return l1.EqualsIList(l2);
        return a.Equals(b) || a.ToString() == b.ToString();
    }

    public static bool EqualsIList(this IList l1, IList l2) =>
        l1.Count == l2.Count && l1.Cast<object?>().Zip(l2.Cast<object?>(), EqualsObject).All(static same => same);

    /// <summary>A key that one side lacks counts as null there.</summary>
    public static bool EqualHashTableInner(this IDictionary? t1, IDictionary? t2) =>
        (t1 is null && t2 is null)
        || (t1!.Count == t2!.Count && t1.Keys.Cast<object>().All(key => t1[key].EqualsObject(t2[key])));

    /// <summary>What can't be compared is not equal.</summary>
    public static bool EqualHashTable(this IDictionary? t1, IDictionary? t2) =>
        Mini.DefaultOnException(false, () => t1.EqualHashTableInner(t2));

    /// <summary>For a breakpoint where a comparison fails.</summary>
    public static bool FalseBreak() => false;

    /// <summary>A repeated item in the collection makes a difference.</summary>
    public static bool EqualsG<T>(this HashSet<T>? h1, ICollection<T>? h2) =>
        h1 is null || h2 is null ? h1 == h2 : h1.Count == h2.Count && h1.SetEquals(h2);

    public static bool EqualsG<T>(this HashSet<T>? h1, IEnumerable<T>? h2) =>
        h1 is null || h2 is null ? h1 == h2 : h1.SetEquals(h2);

    public static bool EqualsG<TKey, TValue>(this Dictionary<TKey, TValue>? dic1, Dictionary<TKey, TValue>? dic2)
        where TKey : notnull => dic1.EqualsG(dic2, static (v1, v2) => v1!.Equals(v2) ? 0 : 1);

    /// <param name="comparer">Returns 0 for equal values.</param>
    public static bool EqualsG<TKey, TValue>(
        this Dictionary<TKey, TValue>? dic1, Dictionary<TKey, TValue>? dic2, Comparison<TValue> comparer) where TKey : notnull =>
        dic1 is null || dic2 is null
            ? dic1 == dic2
            : dic1.Count == dic2.Count
                && dic1.All(one => dic2.TryGetValue(one.Key, out var value) && comparer(one.Value, value) == 0);

    private static object NumberOfEnum(object value) =>
        value is Enum ? Convert.ToInt64(value, CultureInfo.InvariantCulture) : value;
}
