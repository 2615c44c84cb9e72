using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>
/// What lists, sets, queues and sequences can do besides. Null counts as empty where a parameter allows it. What changes a
/// container returns it, so that calls chain.
/// </summary>
public static partial class CollectionExts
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
}
