/*
 * Maps each key to a run of nodes inside one shared linked list. The dictionary holds only the
 * run's first node and its terminal, so both collections must change together. LinkedListRange is
 * the view that callers get: a small struct that walks the live nodes. A range taken earlier keeps
 * its own First, so read it again after a removal.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace K7Engine;

/// <summary>Several values for each key, in the order in which they were added. All lie in one list, each key's run ended by an empty node.</summary>
public sealed class MultiDictionary<TKey, TValue> : IEnumerable<KeyValuePair<TKey, LinkedListRange<TValue>>> where TKey : notnull
{
    /// <summary>
    /// With 1 and 2 under one key and 3 under the next, the list reads 1, 2, empty, 3, empty.
    /// </summary>
    private readonly LinkedList<TValue> m_LinkedList = [];
    private readonly Dictionary<TKey, LinkedListRange<TValue>> m_Dictionary = [];

    /// <summary>How many keys there are.</summary>
    public int Count => m_Dictionary.Count;

    /// <summary>An invalid range for a key that isn't there.</summary>
    public LinkedListRange<TValue> this[TKey key] => m_Dictionary.GetValueOrDefault(key);

    public bool Contains(TKey key) => m_Dictionary.ContainsKey(key);
    public bool Contains(TKey key, TValue value) => this[key].Contains(value);
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out LinkedListRange<TValue> range) => m_Dictionary.TryGetValue(key, out range);

    public void Add(TKey key, TValue value)
    {
        // A known key's value goes in just before the terminal, so the stored range stays right as
        // it is. A new key appends its value first and then the terminal that closes the run.
        if (m_Dictionary.TryGetValue(key, out var range))
            m_LinkedList.AddBefore(range.Terminal!, value);
        else
            m_Dictionary.Add(key, new(m_LinkedList.AddLast(value), m_LinkedList.AddLast(default(TValue)!)));
    }

    /// <summary>Removes the first equal value.</summary>
    public bool Remove(TKey key, TValue value)
    {
        // A missing key gives an invalid range, in which Find sees nothing, so the answer is
        // false.
        var range = this[key];
        if (range.Find(value) is not { } node)
            return false;
        if (node == range.First)
        {
            // The only value takes the key and its terminal along, so no key is left with an empty
            // run.
            if (node.Next == range.Terminal)
                return RemoveAll(key);
            // Must come before the node is unlinked, because unlinking clears its Next.
            m_Dictionary[key] = new(node.Next!, range.Terminal!);
        }
        m_LinkedList.Remove(node);
        return true;
    }

    public bool RemoveAll(TKey key)
    {
        if (!m_Dictionary.Remove(key, out var range))
            return false;
        for (var at = range.First; at is not null;)
        {
            // Read before the removal for the same reason. The terminal goes too, but the walk
            // stops there, short of the next key's run.
            var next = at == range.Terminal ? null : at.Next;
            m_LinkedList.Remove(at);
            at = next;
        }
        return true;
    }

    public void Clear()
    {
        m_Dictionary.Clear();
        m_LinkedList.Clear();
    }

    public IEnumerator<KeyValuePair<TKey, LinkedListRange<TValue>>> GetEnumerator() => m_Dictionary.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A run of nodes in a linked list, up to but without a last one.</summary>
public readonly struct LinkedListRange<T> : IEnumerable<T>
{
    public LinkedListRange(LinkedListNode<T> first, LinkedListNode<T> terminal)
    {
        // An empty run is refused here, yet a default struct skips this constructor, which is why
        // IsValid exists.
        if (first is null || terminal is null || first == terminal)
            throw new ArgumentException("Range is invalid.");
        (First, Terminal) = (first, terminal);
    }

    public LinkedListNode<T>? First { get; }
    public LinkedListNode<T>? Terminal { get; }
    public bool IsValid => First is not null && Terminal is not null && First != Terminal;

    public int Count
    {
        get
        {
            var count = 0;
            // An invalid range starts at its own end and counts 0. A valid one is walked node by
            // node, so the cost grows with its length.
            for (var at = IsValid ? First : Terminal; at != Terminal; at = at!.Next)
                count++;
            return count;
        }
    }

    public bool Contains(T value) => Find(value) is not null;

    public IEnumerator<T> GetEnumerator()
    {
        // Checked outside the iterator, so the exception comes at this call and not at the first
        // step. Looping over a missing key's range therefore throws, while Count and Contains
        // accept it.
        if (!IsValid)
            throw new InvalidOperationException("Range is invalid.");
        return Values(this);

        static IEnumerator<T> Values(LinkedListRange<T> range)
        {
            // The null check ends the walk if the current node is removed meanwhile, since its
            // Next is then null.
            for (var at = range.First; at is not null && at != range.Terminal; at = at.Next)
                yield return at.Value;
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal LinkedListNode<T>? Find(T value)
    {
        for (var at = IsValid ? First : Terminal; at != Terminal; at = at!.Next)
        {
            if (EqualityComparer<T>.Default.Equals(at!.Value, value))
                return at;
        }
        return null;
    }
}
