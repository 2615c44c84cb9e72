using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.SPojo;

/// <summary>Between saveable dictionaries and plain ones.</summary>
public static class AbstractSaveableDictionaryExts
{
    public static SaveableStrDictionary ToSaveable(this IReadOnlyDictionary<string, string?> source, SPojoDomain domain) =>
        new SaveableStrDictionary(domain).Fill(source);

    public static SaveableBeanDictionary<T> ToSaveable<T>(this IReadOnlyDictionary<string, T?> source, SPojoDomain domain)
        where T : Saveable => new SaveableBeanDictionary<T>(domain).Fill(source);

    /// <summary>Takes over all entries of a plain dictionary and returns the saveable one.</summary>
    public static TDict Fill<TDict, T>(this TDict sd, IEnumerable<KeyValuePair<string, T>> source) where TDict : AbstractSaveableDictionary<T>
    {
        foreach (var (key, value) in source)
            sd.Add(key, value);
        return sd;
    }

    public static Dictionary<string, T> ToDict<T>(this AbstractSaveableDictionary<T> sd) => new(sd);

    /// <summary>For a dictionary that may be missing.</summary>
    public static bool SafeTryGetValue<T>(this AbstractSaveableDictionary<T>? THIS, string attr, [MaybeNullWhen(false)] out T t)
    {
        t = default;
        return THIS is not null && THIS.TryGetValue(attr, out t);
    }

    /// <summary>Whether the same names stand for objects with the same ids.</summary>
    public static bool EqualsGById<TV>(this Dictionary<string, TV?>? dic1, Dictionary<string, TV?>? dic2) where TV : Saveable =>
        dic1.EqualsG(dic2, static (a, b) => Comparer<int?>.Default.Compare(a?.Id(), b?.Id()));
}
