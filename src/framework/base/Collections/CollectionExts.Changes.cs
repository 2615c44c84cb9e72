/*
 * Changes lists, sets, queues, arrays and dictionaries in place and mostly hands the same object
 * back, so that calls chain. AddG and the untyped AddRangeG end in the typed AddRangeG, which
 * skips null items. SafeAddRange takes the lock and leaves the adding to SafeAddRangeG, while
 * EnqueueOrPush leaves the way to the front to Push. Whoever else holds the collection sees the
 * change, too.
 */
using System.Collections;

namespace MLib;

public static partial class CollectionExts
{
    public static List<T> AddG<T>(this List<T> list, T[] items) => list.AddRangeG(items);

    public static List<T> AddRangeG<T>(this List<T> list, IEnumerable<T>? items)
    {
        if (items is not null)
            list.AddRange(items);
        return list;
    }

    /// <summary>An item of another type is an invalid cast.</summary>
    public static List<T> AddRangeG<T>(this List<T> list, IEnumerable? items) => list.AddRangeG(items?.Cast<T>());

    /// <summary>Makes the set when there is none.</summary>
    public static HashSet<T> AddrangeG<T>(this HashSet<T>? set, IEnumerable<T>? items)
    {
        // A set made here is reachable only through the return value, so a caller who may pass
        // null has to keep the result.
        set ??= [];
        set.UnionWith(items ?? []);
        return set;
    }

    /// <summary>Holds the lock of the collection meanwhile, which all who share it have to take.</summary>
    public static void SafeAddRange<T>(this ICollection<T>? collection, IEnumerable<T>? items)
    {
        if (collection is null || items is null)
            return;
        // The items are also enumerated under this lock, so a lazy sequence runs its own code
        // while others wait.
        lock (collection)
            collection.SafeAddRangeG(items);
    }

    /// <summary>Null-tolerant, but no safer between threads than any other.</summary>
    public static TCollection SafeAddRangeG<TCollection, T>(this TCollection collection, IEnumerable<T>? items)
        where TCollection : ICollection<T>?
    {
        // Adding goes through the collection's own Add, so a set drops duplicates where a list
        // keeps them.
        if (collection is not null)
            foreach (var one in items ?? [])
                collection.Add(one);
        return collection;
    }

    public static void AddToC<T>(this T item, ICollection<T> collection) => collection.Add(item);
    public static void FillListG<T>(this IEnumerable<T> items, List<T> list) => list.AddRange(items);

    public static List<T> RemoveC<T>(this List<T> list, T item)
    {
        // Takes out the first equal item only. When there is none, the list stays as it is and the
        // caller isn't told.
        list.Remove(item);
        return list;
    }

    public static List<T> RemoveAllG<T>(this List<T> list, Predicate<T> condition)
    {
        list.RemoveAll(condition);
        return list;
    }

    /// <summary>The condition sees all pairs as they were at first.</summary>
    public static Dictionary<TKey, TValue> RemoveAllG<TKey, TValue>(
        this Dictionary<TKey, TValue> dict, Predicate<KeyValuePair<TKey, TValue>> condition) where TKey : notnull
    {
        // The loop runs over an array copy, so it stays valid even if the condition itself adds to
        // the dictionary.
        foreach (var pair in dict.ToArray())
            if (condition(pair))
                dict.Remove(pair.Key);
        return dict;
    }

    public static List<T> ClearG<T>(this List<T> list)
    {
        list.Clear();
        return list;
    }

    /// <param name="enqueue">Or else the item jumps the queue.</param>
    public static Queue<T> EnqueueOrPush<T>(this Queue<T> queue, bool enqueue, T item)
    {
        if (!enqueue)
            return queue.Push(item);
        queue.Enqueue(item);
        return queue;
    }

    /// <summary>Puts an item in front. All others move, so this is for short queues.</summary>
    public static Queue<T> Push<T>(this Queue<T> queue, T t)
    {
        queue.Enqueue(t);
        // With A and B waiting and C just added, the count is 3, so two turns move A and then B
        // behind C: C, A, B. In a queue that was empty, nothing turns.
        for (var others = queue.Count - 1; others > 0; others--)
            queue.Enqueue(queue.Dequeue());
        return queue;
    }

    public static T[] SortC<T>(this T[] items, IComparer<T>? comparer = null)
    {
        // This sort isn't stable: items that compare as equal may change places. A null comparer
        // means the default order of T.
        Array.Sort(items, comparer);
        return items;
    }

    public static T[] SortC<T>(this T[] items, Comparison<T> comparison)
    {
        Array.Sort(items, comparison);
        return items;
    }

    public static List<T> SortC<T>(this List<T> items, IComparer<T>? comparer = null)
    {
        items.Sort(comparer);
        return items;
    }

    public static List<T> SortC<T>(this List<T> items, Comparison<T> comparison)
    {
        items.Sort(comparison);
        return items;
    }

    /// <summary>
    /// Compares the character codes, so the order is the same in every culture, and "B" comes
    /// before "a".
    /// </summary>
    public static List<string> SortByOrdinal(this List<string> items) => items.SortC(StringComparer.Ordinal);

    public static IList<T> Shuffle<T>(this IList<T> ts, Random random)
    {
        // Place i gets one of the items from i to the end, and earlier places are settled. The
        // last place has no choice left, hence Count - 1, and a list of 0 or 1 items draws no
        // number.
        for (var i = 0; i < ts.Count - 1; i++)
        {
            // The upper bound is exclusive, so j is a valid index. It may equal i, which leaves
            // the item where it is.
            var j = random.Next(i, ts.Count);
            (ts[i], ts[j]) = (ts[j], ts[i]);
        }
        return ts;
    }
}
