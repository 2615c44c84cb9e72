/*
 * Keeps items in a fixed array used as a ring: Enqueue writes behind the newest, Dequeue takes
 * from the oldest, and positions wrap round at the array's end.
 */
using System.Collections;

namespace MLib;

/// <summary>Keeps the newest items, one fewer than its size, in the order they came.</summary>
public sealed class FixedCircularQueue<T>(int size) : IReadOnlyList<T>
{
    private readonly T[] ring = new T[size];
    private int first;

    public int Count { get; private set; }

    /// <summary>0 is the oldest.</summary>
    public T this[int i]
    {
        get
        {
            // As uint a negative index becomes huge, so one check covers both ends; Dequeue on an
            // empty queue fails here too.
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)i, (uint)Count, nameof(i));
            return ring[(first + i) % ring.Length];
        }
    }

    public void Enqueue(T item)
    {
        ring[(first + Count) % ring.Length] = item;
        // With size 3, the third item fills the ring and the oldest leaves at once.
        if (++Count == ring.Length)
            Dequeue();
    }

    public T Dequeue()
    {
        var oldest = this[0];
        ring[first] = default!;
        first = (first + 1) % ring.Length;
        Count--;
        return oldest;
    }

    public void Clear()
    {
        Array.Clear(ring);
        Count = 0;
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < Count; i++)
            yield return this[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
