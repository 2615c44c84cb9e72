using System.Collections;

namespace MLib;

public static partial class CollectionExts
{
    // What these return has to be released, or walked to its end where it is a snapshot.

    public static KXPooledListT<T> ToPooledList<T>(this IEnumerable<T>? items, string owner) =>
        items is List<T> list ? KXPooledList.CreateFromList(owner, list) : Copy(items, owner, 16).Cast<T>();

    public static KXPooledList ToPooledList(this IEnumerable? items, string owner) => Copy(items, owner, 128);

    /// <summary>Replaces what is in the pooled list.</summary>
    public static ref KXPooledListT<T> MirrorToPooled<T>(this List<T>? items, ref KXPooledListT<T> pooled)
    {
        pooled.TheList.Clear();
        pooled.TheList.AddRange(items);
        return ref pooled;
    }

    /// <summary>The items as they are now, for a loop that changes the collection.</summary>
    public static KXPooledListT<T>.EnumHelper EnumSnapshot<T>(this IEnumerable<T>? items, string owner) =>
        items.ToPooledList(owner).EnumAndDispose;

    /// <inheritdoc cref="EnumSnapshot"/>
    public static KXPooledList.EnumHelper EnumSnapshot2(this ICollection? items, string owner) =>
        items.ToPooledList(owner).EnumAndDispose;

    /// <summary>An item of another type is an invalid cast.</summary>
    public static IEnumerable<T> SafeGetEnumG<T>(this ICollection? items) => items?.Cast<T>() ?? [];

    /// <summary>Walks an untyped list without allocating; items added meanwhile are visited, too.</summary>
    public static ArrayListEnum EnumNoGC(this IList al) => new(al);

    private static KXPooledList Copy(IEnumerable? items, string owner, int cap)
    {
        var list = new KXPooledList(owner, items is null ? 0 : cap);
        try
        {
            list.AddRange(items);
            return list;
        }
        catch
        {
            list.Dispose();
            throw;
        }
    }
}
