/*
 * Runs an action or a function on each item and returns the collection it was given, so that calls
 * chain; null runs nothing and comes back as null. Overloads with a function wrap it by Drop,
 * those with an extra argument wrap it in a lambda, and all of them end in one of the three plain
 * loops.
 */
using System.Diagnostics.CodeAnalysis;

namespace MLib;

public static partial class CollectionExts
{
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
        // The count is read once, so the action must not leave the list shorter than that, or the
        // index throws.
        for (int i = 0, count = items.SafeCount(); i < count; i++)
            action(items![i]);
        return items;
    }

    [return: NotNullIfNotNull(nameof(items))]
    public static IEnumerable<T>? ForEachG<T>(this IEnumerable<T>? items, Action<T> action)
    {
        // A list passed as a sequence comes here and throws when the action adds to it. A lazy
        // sequence runs now, and again when the caller walks the result.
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

    /// <summary>
    /// The result of the function is discarded, so a task it returns isn't awaited.
    /// </summary>
    private static Action<T> Drop<T, TResult>(Func<T, TResult> func) => one => func(one);
}
