/*
 * Turns dictionaries and tables into other shapes: a ranking of counts, sorted dictionaries or
 * nested tables. The containers are built anew, but values that aren't converted are shared with
 * the source. ToHashtable and ToSortedStrDict call themselves for nested values, so a table that
 * contains itself would never end.
 */
using System.Collections;

namespace MLib;

public static partial class DictExts
{
    // Sorted dictionaries have the order of the current culture.

    /// <summary>The most frequent text first.</summary>
    public static List<StrCnt> ToListOrdered(this Dictionary<string, int> dict, Func<string, int, bool>? need = null) =>
    [
        .. dict.Where(one => need is null || need(one.Key, one.Value))
            .Select(static one => new StrCnt { Str = one.Key, Count = one.Value })
            .OrderByDescending(static one => one.Count),
    ];

    /// <summary>
    /// The inner dictionaries are sorted first, then the constructor sorts the outer one by key. A
    /// null inner dictionary throws.
    /// </summary>
    public static SortedDictionary<string, SortedDictionary<string, string>> ToSorted(
        this Dictionary<string, Dictionary<string, string>> dict) =>
        new(dict.ToDictionary(static one => one.Key, static one => new SortedDictionary<string, string>(one.Value)));

    /// <summary>Dictionaries among the values become tables, too.</summary>
    public static Hashtable ToHashtable(this IDictionary dict)
    {
        var table = new Hashtable(dict.Count);
        // A Hashtable is an IDictionary as well, so inner tables are copied, not shared.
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
        // Only a Hashtable is converted; other dictionaries stay as they are. Add throws when the
        // culture counts two keys as equal.
        foreach (DictionaryEntry one in ht)
            sorted.Add(KeyText(one), one.Value is Hashtable inner ? inner.ToSortedStrDict() : one.Value);
        return sorted;
    }

    /// <summary>
    /// A key that isn't a string gives null, which the dictionary being filled refuses with an
    /// exception.
    /// </summary>
    private static string KeyText(DictionaryEntry one) => (one.Key as string)!;
}
