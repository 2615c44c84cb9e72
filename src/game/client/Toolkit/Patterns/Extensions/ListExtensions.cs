/*
 * Adds positional inserts, printing and random picks to lists, changing the list in place where
 * they change it.
 */
namespace Extensions;

public static class ListExtensions
{
    /// <summary>At the front if <paramref name="item"/> is missing.</summary>
    public static void AddAfterOf<T>(this List<T> list, T item, T newItem) => list.Insert(list.IndexOf(item) + 1, newItem);

    /// <summary>
    /// The item must be in the list: a missing one has index -1, which Insert rejects with an
    /// exception.
    /// </summary>
    public static void AddBeforeOf<T>(this List<T> list, T item, T newItem) => list.Insert(list.IndexOf(item), newItem);
    public static void AddToFront<T>(this List<T> list, T item) => list.Insert(0, item);

    public static void Print<T>(this List<T> list, string log = "") => EngineConsole.Info($"{log}[{string.Join(", ", list)}]");

    public static T RandomItem<T>(this List<T> list) => list.Count == 0 ? throw new IndexOutOfRangeException("List is Empty") : list[Random.Shared.Next(list.Count)];

    public static T RandomItemRemove<T>(this List<T> list)
    {
        var item = list.RandomItem();
        // Removes the first item equal to the pick, which among duplicates may sit at another
        // index.
        list.Remove(item);
        return item;
    }

    public static void Shuffle<T>(this List<T> list) => Random.Shared.Shuffle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list));
}
