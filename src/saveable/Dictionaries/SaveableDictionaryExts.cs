using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.SPojo;

/// <summary>Between saveable dictionaries and plain ones.</summary>
public static class SaveableDictionaryExts
{
    public static SaveableStrDictionary ToSaveable(this IReadOnlyDictionary<string, string?> source, SPojoDomain domain) =>
        (SaveableStrDictionary)new SaveableStrDictionary(domain).Fill(source);

    public static SaveableNumberDictionary<T> ToSaveable<T>(this IReadOnlyDictionary<string, T> source, SPojoDomain domain)
        where T : struct => (SaveableNumberDictionary<T>)new SaveableNumberDictionary<T>(domain).Fill(source);

    public static SaveableBeanDictionary<T> ToSaveableBeans<T>(this IReadOnlyDictionary<string, T?> source, SPojoDomain domain)
        where T : Saveable => (SaveableBeanDictionary<T>)new SaveableBeanDictionary<T>(domain).Fill(source);

    public static Dictionary<string, T> ToDict<T>(this AbstractSaveableDictionary<T> sd) => new(sd);

    /// <summary>For a dictionary that may be missing.</summary>
    public static bool SafeTryGetValue<T>(this AbstractSaveableDictionary<T>? THIS, string attr, [MaybeNullWhen(false)] out T t)
    {
        t = default;
        return THIS is not null && THIS.TryGetValue(attr, out t);
    }

    /// <summary>The same names stand for objects with the same ids.</summary>
    public static bool EqualsGById<TV>(this Dictionary<string, TV?>? dic1, Dictionary<string, TV?>? dic2) where TV : Saveable =>
        dic1.EqualsG(dic2, static (a, b) => Comparer<int?>.Default.Compare(a?.Id(), b?.Id()));
}
