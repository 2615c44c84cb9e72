namespace KXFrameWork.SPojo;

/// <summary>
/// The list in an attribute. It belongs to the object that stores it first, for good, and every change counts as a change of
/// that attribute.
/// </summary>
/// <typeparam name="T">A number, a text or a <see cref="SaveablePojo"/>.</typeparam>
public sealed partial class SList<T> : IList<T>, IReadOnlyList<T>, ISList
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
}
