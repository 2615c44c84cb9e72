namespace MLib;

public partial struct KXPooledList
{
    public static KXPooledList CreateEmpty(string owner) => new(owner, 0);
    public static KXPooledList CreateWithInitCap(string owner, int cap) => new(owner, cap);

    public static KXPooledList Create1Item(string owner, object? obj) => CreateItems(owner, obj);
    public static KXPooledList Create2Items(string owner, object? obj0, object? obj1) => CreateItems(owner, obj0, obj1);

    public static KXPooledList CreateItems(string owner, params ReadOnlySpan<object?> items)
    {
        var list = new KXPooledList(owner, items.Length);
        list.AppendRange(items);
        return list;
    }

    public static KXPooledListT<T> Create<T>(string owner) => CreateEmpty<T>(owner);
    public static KXPooledListT<T> CreateEmpty<T>(string owner) => CreateEmpty(owner).Cast<T>();
    public static KXPooledListT<T> CreateWithInitCap<T>(string owner, int cap) => new KXPooledList(owner, cap).Cast<T>();

    public static KXPooledListT<T> CreateFromList<T>(string owner, List<T> list)
    {
        var pooled = new KXPooledList(owner, list.Count);
        pooled.AddRange(list);
        return pooled.Cast<T>();
    }

    public static KXPooledListT<T> CombineAndDispose<T>(
        string owner, ref KXPooledListT<T> l0, ref KXPooledListT<T> l1) =>
        CombineAndDispose(owner, ref l0.TheList, ref l1.TheList).Cast<T>();

    /// <summary>From then on only the typed list is used.</summary>
    public readonly KXPooledListT<T> Cast<T>() => new() { TheList = this };
}
