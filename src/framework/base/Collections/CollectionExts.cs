using System.Collections;
using System.Diagnostics.CodeAnalysis;
using MLib.Files;

namespace MLib;

/// <summary>
/// What lists, sets, queues and sequences can do besides. Null counts as empty where a parameter allows it. What changes a
/// container returns it, so that calls chain.
/// </summary>
public static class CollectionExts
{
    public static int SafeCount<T>(this ICollection<T>? items) => items?.Count ?? 0;
    public static int SafeLength<T>(this ICollection<T>? items) => items.SafeCount();

    public static bool IsNullOrEmptyG([NotNullWhen(false)] this ICollection? items) => items is not { Count: > 0 };
    public static bool NotEmpty([NotNullWhen(true)] this ICollection? items) => items is { Count: > 0 };
    public static bool NotEmpty<T>([NotNullWhen(true)] this HashSet<T>? items) => items is { Count: > 0 };

    public static bool InG<T>(this T item, [NotNullWhen(true)] ICollection<T>? items) => items is not null && items.Contains(item);
    public static bool NotInG<T>(this T item, [NotNullWhen(false)] ICollection<T>? items) => !item.InG(items);

    [return: NotNullIfNotNull(nameof(items))]
    public static List<T>? CountG<T>(this List<T>? items, out int count)
    {
        count = items.SafeCount();
        return items;
    }

    /// <summary>How many items meet the condition, which is asked from the last one to the first.</summary>
    public static int CountG<T>(this IList<T>? items, Func<T, bool> condition)
    {
        var count = 0;
        for (var i = items.SafeCount() - 1; i >= 0; i--)
            if (condition(items![i]))
                count++;
        return count;
    }

    /// <summary>The next item, which stays in the queue.</summary>
    public static T? SafePeek<T>(this Queue<T> queue) => queue.TryPeek(out var next) ? next : default;

    public static bool FirstG<T>(this IEnumerable<T> items, Func<T, bool> condition, [MaybeNullWhen(false)] out T item)
    {
        foreach (var one in items)
            if (condition(one))
            {
                item = one;
                return true;
            }
        item = default;
        return false;
    }

    /// <summary>What the function finds for the first item for which it finds something.</summary>
    public static TResult? FirstNotNull<T, TResult>(this IEnumerable<T> items, Func<T, TResult?> find) =>
        items.Select(find).FirstOrDefault(static found => found is not null);

    // Arrays and lists are walked by index: an action may add to the list, and what it adds isn't visited.

    [return: NotNullIfNotNull(nameof(items))]
    public static T[]? ForEachG<T>(this T[]? items, Action<T> action)
    {
        foreach (var one in items ?? [])
            action(one);
        return items;
    }

    [return: NotNullIfNotNull(nameof(items))]
    public static List<T>? ForEachG<T>(this List<T>? items, Action<T> action)
    {
        for (int i = 0, count = items.SafeCount(); i < count; i++)
            action(items![i]);
        return items;
    }

    [return: NotNullIfNotNull(nameof(items))]
    public static IEnumerable<T>? ForEachG<T>(this IEnumerable<T>? items, Action<T> action)
    {
        foreach (var one in items ?? [])
            action(one);
        return items;
    }

    [return: NotNullIfNotNull(nameof(items))]
    public static T[]? ForEachG<T, TResult>(this T[]? items, Func<T, TResult> func) => items.ForEachG(Drop(func));

    [return: NotNullIfNotNull(nameof(items))]
    public static List<T>? ForEachG<T, TResult>(this List<T>? items, Func<T, TResult> func) => items.ForEachG(Drop(func));

    [return: NotNullIfNotNull(nameof(items))]
    public static IEnumerable<T>? ForEachG<T, TResult>(this IEnumerable<T>? items, Func<T, TResult> func) =>
        items.ForEachG(Drop(func));

    [return: NotNullIfNotNull(nameof(items))]
    public static List<T>? ForEachG<T, TArg>(this List<T>? items, Action<T, TArg> action, TArg arg) =>
        items.ForEachG(one => action(one, arg));

    [return: NotNullIfNotNull(nameof(items))]
    public static IEnumerable<T>? ForEachG<T, TArg>(this IEnumerable<T>? items, Action<T, TArg> action, TArg arg) =>
        items.ForEachG(one => action(one, arg));

    private static Action<T> Drop<T, TResult>(Func<T, TResult> func) => one => func(one);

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
        set ??= [];
        set.UnionWith(items ?? []);
        return set;
    }

    /// <summary>Holds the lock of the collection meanwhile, which all who share it have to take.</summary>
    public static void SafeAddRange<T>(this ICollection<T>? collection, IEnumerable<T>? items)
    {
        if (collection is null || items is null)
            return;
        lock (collection)
            collection.SafeAddRangeG(items);
    }

    /// <summary>Null-tolerant, but no safer between threads than any other.</summary>
    public static TCollection SafeAddRangeG<TCollection, T>(this TCollection collection, IEnumerable<T>? items)
        where TCollection : ICollection<T>?
    {
        if (collection is not null)
            foreach (var one in items ?? [])
                collection.Add(one);
        return collection;
    }

    public static void AddToC<T>(this T item, ICollection<T> collection) => collection.Add(item);
    public static void FillListG<T>(this IEnumerable<T> items, List<T> list) => list.AddRange(items);

    public static List<T> RemoveC<T>(this List<T> list, T item)
    {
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
        for (var others = queue.Count - 1; others > 0; others--)
            queue.Enqueue(queue.Dequeue());
        return queue;
    }

    public static T[] SortC<T>(this T[] items, IComparer<T>? comparer = null)
    {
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

    public static List<string> SortByOrdinal(this List<string> items) => items.SortC(StringComparer.Ordinal);

    public static IList<T> Shuffle<T>(this IList<T> ts, Random random)
    {
        for (var i = 0; i < ts.Count - 1; i++)
        {
            var j = random.Next(i, ts.Count);
            (ts[i], ts[j]) = (ts[j], ts[i]);
        }
        return ts;
    }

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

    // For reading, by people: tables and lists in each other, as in { a='['1', '2']' }.

    public static string ToStringG(this Hashtable table) =>
        $"{{ {string.Concat(table.Cast<DictionaryEntry>().Select(one => $"{one.Key}='{one.Value!.ToStringG()}' "))}}}";

    public static string ToStringG(this IList list) =>
        $"[{string.Join(", ", list.Cast<object>().Select(one => $"'{one.ToStringG()}'"))}]";

    public static string ToStringG(this object obj) => obj switch
    {
        Hashtable table => table.ToStringG(),
        IList list => list.ToStringG(),
        _ => obj.ToString()!,
    };

    public static byte[] SaveToFile(this byte[] data, string filePath) => data.SaveToFile(filePath, 0, data.Length);
    public static byte[] SaveToFile(this byte[] data, string filePath, int len) => data.SaveToFile(filePath, 0, len);

    /// <summary>Makes the file's folder first.</summary>
    public static byte[] SaveToFile(this byte[] data, string filePath, int offset, int len)
    {
        var part = data.AsSpan(offset, len);
        File.WriteAllBytes(filePath.CreateDirForFile(), part);
        return data;
    }

    public static byte[] WriteToStream(this byte[] data, Stream stream)
    {
        stream.Write(data);
        return data;
    }

    /// <summary>Reads once, which may fill only the beginning of the array, and returns how much.</summary>
    public static int ReadFromToStream(this byte[] data, Stream stream) => stream.Read(data);
}

/// <inheritdoc cref="CollectionExts.EnumNoGC"/>
public struct ArrayListEnum(IList list)
{
    private int index = -1;

    public readonly object? Current => list[index];

    public readonly ArrayListEnum GetEnumerator() => this;
    public bool MoveNext() => ++index < list.Count;
}
