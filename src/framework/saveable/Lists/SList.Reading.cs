/*
 * Answers reads straight from the inner list, which neither checks a domain nor reports a change.
 * Writes through the untyped interface cast the value and then go through the typed members, so
 * the domain check and the change report happen there too. Methods that return a List give a
 * separate one, and changes to it don't reach this list or its owner.
 */
using System.Collections;
using System.Collections.ObjectModel;

namespace KXFrameWork.SPojo;

/// <summary>All that a <see cref="List{T}"/> can tell, and the interface for those who don't know the type.</summary>
public sealed partial class SList<T>
{
    /// <summary>Shows the list as it is at any time, and can't change it.</summary>
    public ReadOnlyCollection<T> ReadOnly => items.AsReadOnly();

    public ReadOnlyCollection<T> RI => ReadOnly;
    public ReadOnlyCollection<T> AsReadOnly() => ReadOnly;

    /// <summary>
    /// A foreach over the list itself uses this struct and allocates no enumerator; the two below
    /// box it. Changing the list inside the loop makes the next step throw.
    /// </summary>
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
    /// <summary>
    /// Needs the range sorted by the same comparer. A miss gives a negative number, whose
    /// complement (~) is the index to insert at.
    /// </summary>
    public int BinarySearch(int index, int count, T item, IComparer<T>? comparer) => items.BinarySearch(index, count, item, comparer);

    public bool Exists(Predicate<T> match) => items.Exists(match);
    public T? Find(Predicate<T> match) => items.Find(match);
    public List<T> FindAll(Predicate<T> match) => items.FindAll(match);
    public int FindIndex(Predicate<T> match) => items.FindIndex(match);
    public int FindIndex(int startIndex, Predicate<T> match) => items.FindIndex(startIndex, match);
    public int FindIndex(int startIndex, int count, Predicate<T> match) => items.FindIndex(startIndex, count, match);
    public int FindLastIndex(Predicate<T> match) => items.FindLastIndex(match);
    public int FindLastIndex(int startIndex, Predicate<T> match) => items.FindLastIndex(startIndex, match);
    /// <summary>
    /// Searches backwards from startIndex: with startIndex 5 and count 3 it looks at 5, 4 and 3.
    /// </summary>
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

    /// <summary>
    /// Setting a value of a wrong type throws at the cast, before anything is changed.
    /// </summary>
    object? IList.this[int index]
    {
        get => items[index];
        set => this[index] = (T)value!;
    }

    /// <summary>
    /// The item goes to the end, so the last index is its own: added to three items, it gets 3.
    /// </summary>
    int IList.Add(object? value)
    {
        Add((T)value!);
        return items.Count - 1;
    }

    void IList.Insert(int index, object? value) => Insert(index, (T)value!);
    void IList.Remove(object? value) => Remove((T)value!);
    /// <summary>
    /// These two don't cast: a value of a wrong type is just not found (false or -1), whereas
    /// Remove above throws for it.
    /// </summary>
    bool IList.Contains(object? value) => ((IList)items).Contains(value);
    int IList.IndexOf(object? value) => ((IList)items).IndexOf(value);
    void ICollection.CopyTo(Array array, int index) => ((ICollection)items).CopyTo(array, index);
}
