using System.Runtime.InteropServices;

namespace KXFrameWork.ConfigTable;

/// <summary>Holds rows that are all made. Those of a type come in the order in which they were stored.</summary>
/// <param name="beanDict">Kept, not copied.</param>
public sealed class DefaultBeanHolderImpl(Dictionary<Type, Dictionary<string, BaseBean>> beanDict) : IBeanHolder
{
    /// <summary>The tables by <see cref="RowTypeNumber{T}"/>, as far as they were read.</summary>
    private Dictionary<string, BaseBean>?[] known = [];

    public bool SupportUpdate => true;
    public Dictionary<Type, Dictionary<string, BaseBean>> NewBeanDict => beanDict;
    public int TypeCount => beanDict.Count;
    public int AllCount => beanDict.Values.Sum(static rows => rows.Count);
    public bool LazyInitBind => false;

    public BaseBean? Get(Type type, string key) =>
        beanDict.TryGetValue(type, out var rows) && rows.TryGetValue(key, out var bean) ? bean : null;

    /// <summary>As <see cref="Get(Type, string)"/>. Much of the game asks again and again, so this finds the table without a look-up.</summary>
    internal T? Get<T>(string key) where T : BaseBean
    {
        var tables = known;
        var number = RowTypeNumber<T>.Value;
        var rows = (uint)number < (uint)tables.Length ? tables[number] : null;
        rows ??= Remember(typeof(T), number);
        return rows is not null && rows.TryGetValue(key, out var bean) ? bean as T : null;
    }

    public IEnumerable<BaseBean>? GetAll(Type type) => beanDict.GetValueOrDefault(type)?.Values;
    public IEnumerable<T> GetAll<T>() where T : BaseBean => GetAll(typeof(T))?.Cast<T>() ?? [];

    public KXPooledListT<T> GetAllEx<T>(string owner) where T : BaseBean
    {
        var list = KXPooledList.CreateWithInitCap<T>(owner, GetCount(typeof(T)));
        if (beanDict.TryGetValue(typeof(T), out var rows))
            foreach (var bean in rows.Values)
                list.Add((T)bean);
        return list;
    }

    public T? Find<T>(object? state, Func<object?, T, bool> condition) where T : BaseBean
    {
        if (beanDict.TryGetValue(typeof(T), out var rows))
            foreach (var bean in rows.Values)
                if (condition(state, (T)bean))
                    return (T)bean;
        return null;
    }

    public T? GetRandom<T>(Random random) where T : BaseBean =>
        GetCount(typeof(T)) is var count and > 0 ? GetAt<T>(random.Next(count)) : null;

    public T? GetAt<T>(int index) where T : BaseBean =>
        index >= 0 && beanDict.TryGetValue(typeof(T), out var rows) ? (T?)rows.Values.ElementAtOrDefault(index) : null;

    public int GetCount(Type type) => beanDict.GetValueOrDefault(type)?.Count ?? 0;
    public bool TryRemove(Type type, string key) => !beanDict.TryGetValue(type, out var rows) || !rows.Remove(key);

    public bool TryAdd(BaseBean bean)
    {
        ref var slot = ref CollectionsMarshal.GetValueRefOrAddDefault(beanDict.GetOrAdd(bean.GetType()), bean.PK, out var known);
        slot = bean;
        return known;
    }

    public void Dispose()
    {
        foreach (var rows in beanDict.Values)
            rows.Clear();
        beanDict.Clear();
        known = [];
    }

    private Dictionary<string, BaseBean>? Remember(Type type, int number)
    {
        if (!beanDict.TryGetValue(type, out var rows))
            return null;
        // Readers keep the array that they have; what another thread adds meanwhile is found anew.
        var before = known;
        var tables = new Dictionary<string, BaseBean>?[Math.Max(before.Length, number + 1)];
        before.CopyTo(tables, 0);
        tables[number] = rows;
        known = tables;
        return rows;
    }
}

/// <summary>A small number for each row type that somebody reads, the same for the whole run.</summary>
internal static class RowTypeNumber<T> where T : BaseBean
{
    public static readonly int Value = SeqHelper<BaseBean>.NextSeq;
}
