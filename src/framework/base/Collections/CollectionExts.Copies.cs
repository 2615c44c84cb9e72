using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

public static partial class CollectionExts
{
    public static HashSet<T> ToHashSetG<T>(this IEnumerable<T> items) => [.. items];
    public static List<T> ToListG<T>(this T[] items) => [.. items];

    /// <summary>An item of another type is an invalid cast.</summary>
    public static List<T> ToListG<T>(this IList items) => new List<T>(items.Count).AddRangeG(items);

    [return: NotNullIfNotNull(nameof(items))]
    public static T[]? ToArrayG<T>(this IEnumerable<T>? items) => items?.ToArray();

    /// <summary>An array of this length, whose end stays empty when there are fewer items; more are an error.</summary>
    public static T[] ToArrayG<T>(this IEnumerable<T> values, int count)
    {
        var array = new T[count];
        var at = 0;
        foreach (var one in values)
            array[at < count ? at++ : throw new Exception("MW编程错误：ToArrayG的count过小")] = one;
        return array;
    }

    /// <summary>Cuts the fractions off.</summary>
    [return: NotNullIfNotNull(nameof(items))]
    public static List<int>? ToIntList(this List<double>? items) => items?.ConvertAll(static one => (int)one);

    [return: NotNullIfNotNull(nameof(items))]
    public static List<T>? Clone<T>(this List<T>? items) => items.CloneToList();

    [return: NotNullIfNotNull(nameof(items))]
    public static List<T>? CloneToList<T>(this IList<T>? items) => items is null ? null : [.. items];

    /// <summary>The copy compares keys as usual, whatever the original did.</summary>
    [return: NotNullIfNotNull(nameof(dict))]
    public static Dictionary<TKey, TValue>? CloneG<TKey, TValue>(this Dictionary<TKey, TValue>? dict) where TKey : notnull =>
        dict is null ? null : new(dict);

    public static T[] AppendG<T>(this T[]? items, T item) => [.. items ?? [], item];
    public static T[] AppendG<T>(this T[]? items, T[]? others) => [.. items ?? [], .. others ?? []];

    /// <summary>Keeps what both have twice. No extension: it would take the place of the Union that doesn't.</summary>
    public static T[] Union<T>(T[]? items, T[]? others) => items.AppendG(others);
}
