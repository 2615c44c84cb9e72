/*
 * Views part of a linked list as a sequence without copying it, from First up to but not including
 * Terminal. The nodes are walked anew on each call, so later changes to the list show.
 */
using System.Collections;

namespace K7Engine;

/// <summary>A run of nodes in a linked list, up to but without a last one.</summary>
public readonly struct LinkedListRange<T> : IEnumerable<T>
{
    public LinkedListRange(LinkedListNode<T> first, LinkedListNode<T> terminal)
    {
        if (first is null || terminal is null || first == terminal)
            throw new ArgumentException("Range is invalid.");
        (First, Terminal) = (first, terminal);
    }

    public LinkedListNode<T>? First { get; }
    public LinkedListNode<T>? Terminal { get; }
    /// <summary>
    /// False for a default struct, which skips the constructor and has two null ends.
    /// </summary>
    public bool IsValid => First is not null && Terminal is not null && First != Terminal;

    public int Count
    {
        get
        {
            var count = 0;
            // An invalid range starts at Terminal and so counts 0; from A to C in A, B, C it
            // counts 2.
            for (var at = IsValid ? First : Terminal; at != Terminal; at = at!.Next)
                count++;
            return count;
        }
    }

    public bool Contains(T value) => Find(value) is not null;

    public IEnumerator<T> GetEnumerator()
    {
        if (!IsValid)
            throw new InvalidOperationException("Range is invalid.");
        // The iterator is separate so that the check above throws at the call, not at the first
        // MoveNext.
        return Values(this);

        static IEnumerator<T> Values(LinkedListRange<T> range)
        {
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
