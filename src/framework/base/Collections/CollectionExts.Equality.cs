using System.Collections;

namespace MLib;

public static partial class CollectionExts
{
    public static bool EqualsG(this byte[]? a, byte[]? b) =>
        a is null || b is null ? a == b : a.AsSpan().SequenceEqual(b);

    /// <summary>Both have that many bytes, and the same ones.</summary>
    public static bool EqualsG(this byte[] a1, byte[] a2, int length) =>
        length <= 0 || (a1.Length >= length && a2.Length >= length && a1.AsSpan(0, length).SequenceEqual(a2.AsSpan(0, length)));

    /// <summary>Whether all of the first array stands at a place of the second.</summary>
    public static bool EqualsG(this byte[]? data1, byte[] data2, int offset, int size) =>
        size == data1.SafeCount() && data2.AsSpan(offset, size).SequenceEqual(data1);

    /// <summary>Whether both lists have the same items in the same order. As in calculations, what is not a number equals nothing.</summary>
    public static bool EqualsG<T>(this IList<T>? a, IList<T>? b)
    {
        if (a is null || b is null)
            return a == b;
        if (a.Count != b.Count)
            return false;
        for (var i = 0; i < a.Count; i++)
            if (!SameItem(a[i], b[i]))
                return false;
        return true;
    }

    /// <summary>Whether both lists have the same items in the same order, as they compare themselves.</summary>
    public static bool EqualsG0(this IList? a, IList? b) =>
        a is null || b is null ? a == b : a.Count == b.Count && a.Cast<object?>().SequenceEqual(b.Cast<object?>());

    /// <summary>Whether both have the same items, in any order and however often.</summary>
    public static bool SafeSetEquals(this ICollection? a, ICollection? b) =>
        a.SafeGetEnumG<object?>().ToHashSet().SetEquals(b.SafeGetEnumG<object?>());

    /// <summary>The runtime keeps one branch for each T, and no boxes.</summary>
    private static bool SameItem<T>(T a, T b) =>
        typeof(T) == typeof(double) ? (double)(object)a! == (double)(object)b!
        : typeof(T) == typeof(float) ? (float)(object)a! == (float)(object)b!
        : EqualityComparer<T>.Default.Equals(a, b);
}
