/*
 * Answers lookups from a dictionary of dictionaries: first by the row's type, then by its key.
 * Rows are filed under their exact type, so asking for a base class doesn't find rows of a derived
 * one, and the casts to T rely on this. The dictionary is shared with whoever passed it in, and
 * ConfigTableBasic adds rows to it through NewBeanDict while binding.
 */
using System.Runtime.InteropServices;

namespace KXFrameWork.ConfigTable;

/// <summary>Holds rows that are all made. Those of a type come in the order in which they were stored.</summary>
/// <param name="beanDict">Kept, not copied.</param>
public sealed class DefaultBeanHolderImpl(Dictionary<Type, Dictionary<string, BaseBean>> beanDict) : IBeanHolder
{
    public bool SupportUpdate => true;
    public Dictionary<Type, Dictionary<string, BaseBean>> NewBeanDict => beanDict;
    public int TypeCount => beanDict.Count;
    public int AllCount => beanDict.Values.Sum(static rows => rows.Count);
    public bool LazyInitBind => false;

    public BaseBean? Get(Type type, string key) =>
        beanDict.TryGetValue(type, out var rows) && rows.TryGetValue(key, out var bean) ? bean : null;

    /// <summary>
    /// The live rows, not a copy: adding a row while walking them makes the walk throw. A type
    /// without a table gives null here, but an empty sequence from the generic overload.
    /// </summary>
    public IEnumerable<BaseBean>? GetAll(Type type) => beanDict.GetValueOrDefault(type)?.Values;
    public IEnumerable<T> GetAll<T>() where T : BaseBean => GetAll(typeof(T))?.Cast<T>() ?? [];

    /// <summary>
    /// Copies the rows, so the table may change while the caller walks the list.
    /// </summary>
    public KXPooledListT<T> GetAllEx<T>(string owner) where T : BaseBean
    {
        var list = KXPooledList.CreateWithInitCap<T>(owner, GetCount(typeof(T)));
        if (beanDict.TryGetValue(typeof(T), out var rows))
            foreach (var bean in rows.Values)
                list.Add((T)bean);
        return list;
    }

    /// <summary>
    /// The state is handed through to the condition, so that a static lambda will do.
    /// </summary>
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

    /// <summary>
    /// Walks the rows up to the index, so the cost grows with it, also for GetRandom. An index out
    /// of range gives null.
    /// </summary>
    public T? GetAt<T>(int index) where T : BaseBean =>
        index >= 0 && beanDict.TryGetValue(typeof(T), out var rows) ? (T?)rows.Values.ElementAtOrDefault(index) : null;

    public int GetCount(Type type) => beanDict.GetValueOrDefault(type)?.Count ?? 0;
    public bool TryRemove(Type type, string key) => !beanDict.TryGetValue(type, out var rows) || !rows.Remove(key);

    /// <summary>
    /// A row with the same key is replaced, and the result is then true; it is false for a new key.
    /// </summary>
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
    }
}
