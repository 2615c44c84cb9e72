using System.Collections;
using System.Collections.ObjectModel;

namespace KXFrameWork.SPojo;

/// <summary>
/// The list in an attribute. It belongs to the object that stores it first, for good, and every change counts as a change of
/// that attribute.
/// </summary>
/// <typeparam name="T">A number, a text or a <see cref="SaveablePojo"/>.</typeparam>
public sealed class SList<T> : IList<T>, IReadOnlyList<T>, ISList
{
    private readonly List<T> items;
    private Action<SList<T>, T>? added, removed;
    private Action<SList<T>>? sorted;
    private Action? changed;
    private Saveable? host;
    private Attr hostAttr;

    public SList() => items = [];
    public SList(int cap) => items = new(cap);
    public SList(IEnumerable<T> collection) => items = [.. collection];

    /// <summary>The items themselves: nobody learns of changes that are made here, until <see cref="ForceChanged"/>.</summary>
    public List<T> I => items;

    public int Count => items.Count;

    public T this[int index]
    {
        get => items[index];
        set
        {
            if (host is not null)
                CheckDomain(host, value);
            items[index] = value;
            ForceChanged();
        }
    }

    /// <summary>
    /// Tells when an item comes that wasn't there, when the last of equal items has gone, and when the order changed. For
    /// lists of objects.
    /// </summary>
    public void RegisterOnItemAddedOrRemoved(
        Action<SList<T>, T>? onAdded, Action<SList<T>, T>? onRemoved, Action<SList<T>>? onSorted = null)
    {
        if (!typeof(T).IsSubclassOf(typeof(SaveablePojo)))
            throw new AppCodeBugException("RegisterOnItemAddedOrRemoved只适用于SList<SPojo>");
        added += onAdded;
        removed += onRemoved;
        sorted += onSorted;
    }

    public void Add(T item) => Insert(items.Count, item);

    public void Insert(int index, T item)
    {
        InsertQuietly(index, item);
        ForceChanged();
    }

    public void AddRange(IEnumerable<T> collection) => InsertRange(items.Count, collection);

    public void InsertRange(int index, IEnumerable<T> collection)
    {
        if (host is not null && !typeof(T).IsValueType)
            collection = CheckDomain(host, [.. collection]);
        if (added is null)
            items.InsertRange(index, collection);
        else
            foreach (var item in collection)
                InsertQuietly(index++, item);
        ForceChanged();
    }

    /// <summary>Counts as a change, and as the end of the item, even when it wasn't there.</summary>
    public bool Remove(T item)
    {
        var found = items.Remove(item);
        TellIfGone(item);
        ForceChanged();
        return found;
    }

    public void RemoveAt(int index)
    {
        RemoveQuietly(index);
        ForceChanged();
    }

    public int RemoveAll(Predicate<T> match)
    {
        var count = 0;
        if (removed is null)
            count = items.RemoveAll(match);
        else
            for (var i = 0; i < items.Count;)
                if (match(items[i]))
                {
                    RemoveQuietly(i);
                    count++;
                }
                else
                    i++;
        if (count > 0)
            ForceChanged();
        return count;
    }

    public void RemoveRange(int index, int count)
    {
        if (count < 1)
            return;
        if (removed is null)
            items.RemoveRange(index, count);
        else
            while (--count >= 0)
                RemoveQuietly(index);
        ForceChanged();
    }

    public void Clear() => RemoveRange(0, items.Count);

    public void Reverse() => Reverse(0, items.Count);
    public void Reverse(int index, int count) => Reorder(() => items.Reverse(index, count));

    public void Sort()
    {
        items.Sort();
        sorted?.Invoke(this);
        ForceChanged();
    }

    public void Sort(IComparer<T>? comparer) => Reorder(() => items.Sort(comparer));
    public void Sort(Comparison<T> comparison) => Reorder(() => items.Sort(comparison));
    public void SortBy<TKey>(Func<T, TKey> key) => Sort((a, b) => Comparer<TKey>.Default.Compare(key(a), key(b)));
    public void SortByDescending<TKey>(Func<T, TKey> key) => Sort((a, b) => Comparer<TKey>.Default.Compare(key(b), key(a)));

    /// <summary>Takes over the items of another list. False when it had the same ones.</summary>
    public bool ClearAndClone(IList<T> l) => ClearAndClone(l, skipOnChanged: false);

    /// <summary>For changes that were made to <see cref="I"/> or within an item.</summary>
    public void ForceChanged()
    {
        if (changed is not null)
            changed();
        else
            host?.SetChanged(hostAttr);
    }

    private bool ClearAndClone(IList<T> l, bool skipOnChanged)
    {
        if (items.EqualsG(l))
            return false;
        if (host is not null)
            CheckDomain(host, l);
        T[] old = added is null && removed is null ? [] : [.. items];
        items.Clear();
        items.AddRange(l);
        if (removed is not null)
            foreach (var item in old.Except(items))
                removed(this, item);
        if (added is not null)
            foreach (var item in items.Except(old).ToArray())
                added(this, item);
        if (!skipOnChanged)
            ForceChanged();
        return true;
    }

    private void InsertQuietly(int index, T item)
    {
        // Looking for the item takes longer the more there are, so only when somebody wants to know.
        if (host is not null)
            CheckDomain(host, item);
        var isNew = added is not null && !items.Contains(item);
        items.Insert(index, item);
        if (isNew)
            added?.Invoke(this, item);
    }

    private void RemoveQuietly(int index)
    {
        var item = items[index];
        items.RemoveAt(index);
        TellIfGone(item);
    }

    private void TellIfGone(T item)
    {
        if (removed is not null && !items.Contains(item))
            removed(this, item);
    }

    private void Reorder(Action reorder)
    {
        if (items.Count < 2)
            return;
        reorder();
        sorted?.Invoke(this);
        ForceChanged();
    }

    // All that a List<T> can tell, and the interface for those who don't know the type.

    /// <summary>Shows the list as it is at any time, and can't change it.</summary>
    public ReadOnlyCollection<T> ReadOnly => items.AsReadOnly();

    public ReadOnlyCollection<T> RI => ReadOnly;
    public ReadOnlyCollection<T> AsReadOnly() => ReadOnly;

    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();

    public bool Contains(T item) => items.Contains(item);
    public int IndexOf(T item) => items.IndexOf(item);
    public int IndexOf(T item, int index) => items.IndexOf(item, index);
    public int IndexOf(T item, int index, int count) => items.IndexOf(item, index, count);
    public int LastIndexOf(T item) => items.LastIndexOf(item);
    public int LastIndexOf(T item, int index) => items.LastIndexOf(item, index);
    public int LastIndexOf(T item, int index, int count) => items.LastIndexOf(item, index, count);
    public int BinarySearch(int index, int count, T item, IComparer<T>? comparer) => items.BinarySearch(index, count, item, comparer);

    public bool Exists(Predicate<T> match) => items.Exists(match);
    public T? Find(Predicate<T> match) => items.Find(match);
    public List<T> FindAll(Predicate<T> match) => items.FindAll(match);
    public int FindIndex(Predicate<T> match) => items.FindIndex(match);
    public int FindIndex(int startIndex, Predicate<T> match) => items.FindIndex(startIndex, match);
    public int FindIndex(int startIndex, int count, Predicate<T> match) => items.FindIndex(startIndex, count, match);
    public int FindLastIndex(Predicate<T> match) => items.FindLastIndex(match);
    public int FindLastIndex(int startIndex, Predicate<T> match) => items.FindLastIndex(startIndex, match);
    public int FindLastIndex(int startIndex, int count, Predicate<T> match) => items.FindLastIndex(startIndex, count, match);

    public void ForEach(Action<T> action) => items.ForEach(action);
    public List<T> GetRange(int index, int count) => items.GetRange(index, count);
    public List<TOutput> ConvertAll<TOutput>(Converter<T, TOutput> converter) => items.ConvertAll(converter);
    public void CopyTo(T[] array) => items.CopyTo(array);
    public void CopyTo(T[] array, int arrayIndex) => items.CopyTo(array, arrayIndex);
    public void CopyTo(int index, T[] array, int arrayIndex, int count) => items.CopyTo(index, array, arrayIndex, count);

    bool ICollection<T>.IsReadOnly => false;
    bool IList.IsReadOnly => false;
    bool IList.IsFixedSize => false;
    bool ICollection.IsSynchronized => false;
    object ICollection.SyncRoot => ((ICollection)items).SyncRoot;

    object? IList.this[int index]
    {
        get => items[index];
        set => this[index] = (T)value!;
    }

    int IList.Add(object? value)
    {
        Add((T)value!);
        return items.Count - 1;
    }

    void IList.Insert(int index, object? value) => Insert(index, (T)value!);
    void IList.Remove(object? value) => Remove((T)value!);
    bool IList.Contains(object? value) => ((IList)items).Contains(value);
    int IList.IndexOf(object? value) => ((IList)items).IndexOf(value);
    void ICollection.CopyTo(Array array, int index) => ((ICollection)items).CopyTo(array, index);

    public bool IsFree() => host is null;
    public bool IsBindedOnMe(Saveable s) => host == s;

    public bool IsBindedOnMeOrFree(Saveable s)
    {
        CheckHost(s);
        return host is not null;
    }

    public void Bind(Saveable s, Action a)
    {
        CheckHost(s);
        CheckDomain(s, items);
        (host, changed) = (s, a);
    }

    private void CheckHost(Saveable? s)
    {
        if (s is null)
            throw new MWCodeBugException("s==null");
        if (host is not null && host != s)
            throw new AppCodeBugException("SList不可以跨SPojo共享。");
    }

    /// <summary>Whether the list is the one that the object has now, not one that it had.</summary>
    internal bool IsKeptBy(Saveable s) => host == s && changed is null && s.Attributes[hostAttr] == this;

    public void BindedOnMeOrThrow(Saveable s, string attr)
    {
        if (host is null)
            throw new MWCodeBugException("SList没有设置OnChangedSet [" + attr + "]");
        if (host != s)
            throw new AppCodeBugException("SList不可以跨SPojo共享。[" + attr + "]");
    }

    void ISList.Bind(Saveable s, in Attr attr)
    {
        if (host is not null)
            BindedOnMeOrThrow(s, attr.Name);
        CheckDomain(s, items);
        (host, hostAttr) = (s, attr);
    }

    bool ISList.ClearAndClone(ISList source, bool skipOnChanged) => ClearAndClone(((SList<T>)source).items, skipOnChanged);

    private static void CheckDomain(Saveable host, T item)
    {
        if (item is Saveable pojo && pojo.Domain != host.Domain)
            throw new AppCodeBugException("上层程序编写错误：不同Domain的SPojo之间不可以引用");
    }

    private static IList<T> CheckDomain(Saveable host, IList<T> collection)
    {
        if (!typeof(T).IsValueType)
            foreach (var item in collection)
                CheckDomain(host, item);
        return collection;
    }

    // An object is known to the other side by its id.
    IList ISList.Copy() => items is IEnumerable<Saveable?> children ? SavedText.IdsOf(children) : items.CloneToList()!;

    bool ISList.SameAs(object? copy) =>
        items is IEnumerable<Saveable?> children
            ? SavedText.IdsOf(children).EqualsG(copy as List<int>)
            : items.EqualsG(copy as List<T>);
}

/// <summary>A list as the object sees it that the list belongs to.</summary>
public interface ISList : IList
{
    /// <summary>Whether the list belongs to no object yet.</summary>
    bool IsFree();

    bool IsBindedOnMe(Saveable s);

    /// <summary>False for a list that belongs to nobody; throws when it belongs to somebody else.</summary>
    bool IsBindedOnMeOrFree(Saveable s);

    /// <summary>Gives the list to an object, for good. Of several calls for the same one the last counts.</summary>
    /// <param name="a">Runs after each change.</param>
    void Bind(Saveable s, Action a);

    /// <summary>Throws unless the list belongs to the object.</summary>
    void BindedOnMeOrThrow(Saveable s, string attr);

    /// <summary>Gives a free list to an object, for good; from then on the object learns of changes.</summary>
    internal void Bind(Saveable s, in Attr attr);

    /// <summary>Takes over the items of a list of the same type. False when it had the same ones.</summary>
    /// <param name="skipOnChanged">It is no change that the object has to tell of.</param>
    internal bool ClearAndClone(ISList source, bool skipOnChanged);

    /// <summary>A plain list of the items as they are now.</summary>
    internal IList Copy();

    /// <summary>The items are those of such a copy.</summary>
    internal bool SameAs(object? copy);
}

public static class SListExt
{
    /// <summary>Adds the items and returns the list.</summary>
    public static SList<T> AddG<T>(this SList<T> list, params IEnumerable<T> t)
    {
        list.AddRange(t);
        return list;
    }

    /// <summary>A new list that belongs to nobody.</summary>
    public static SList<T> ToSList<T>(this IEnumerable<T> en) => new(en);

    /// <inheritdoc cref="ToSList"/>
    public static SList<T>? CloneToSList<T>(this IList<T>? alist) => alist is null ? null : new(alist);
}
