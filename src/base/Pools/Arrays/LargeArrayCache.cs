/*
 * Keeps returned arrays behind weak references in a fixed number of slots. Rent takes the best
 * fitting array out of its slot or makes a new one; Return fills a free slot or replaces the
 * smallest array. Slots are read and changed only under the lock on slots, which SlotForReturn,
 * ClearAt and CheckAt expect their caller to hold. BufferPoolStatus counts what is made, served,
 * returned, thrown out and lost to the collector.
 */
using System.Globalization;

namespace MLib;

/// <summary>A few large arrays for the next who needs one, unless the garbage collector takes them first.</summary>
internal sealed class LargeArrayCache<T>(int size)
{
    private sealed class CachedBuffer(T[] buffer)
    {
        private readonly WeakReference<T[]> reference = new(buffer);

        /// <summary>
        /// Kept apart from the weak reference, so that CheckAt can still count the size of an array
        /// that is gone.
        /// </summary>
        public readonly int Size = buffer.Length;
        public T[]? Buffer => reference.TryGetTarget(out var alive) ? alive : null;
        public bool IsAlive => Buffer is not null;
    }

    private readonly CachedBuffer?[] slots = new CachedBuffer?[size];

    /// <summary>The smallest that fits, else a new one.</summary>
    public T[] Rent(int minSize, int newSize)
    {
        var array = Take(minSize);
        if (array is null)
        {
            array = new T[newSize];
            BufferPoolStatus<T>.NewCount++;
            BufferPoolStatus<T>.NewSize += newSize;
        }
        BufferPoolStatus<T>.ServiceCount++;
        BufferPoolStatus<T>.ServiceSize += array.Length;
        return array;
    }

    public void Return(T[] array, bool clear)
    {
        // Done before taking the lock, so other threads don't wait while a large array is wiped.
        if (clear)
            Array.Clear(array);
        lock (slots)
        {
            var slot = SlotForReturn();
            // Counts the array that is pushed out as thrown, or as lost if the collector was
            // faster.
            ClearAt(slot);
            slots[slot] = new(array);
            BufferPoolStatus<T>.ReturnCount++;
            BufferPoolStatus<T>.ReturnSize += array.Length;
        }
    }

    public void Flush()
    {
        lock (slots)
        {
            BufferPoolStatus<T>.Seq++;
            for (var i = 0; i < slots.Length; i++)
                ClearAt(i);
        }
    }

    public void DropDead()
    {
        lock (slots)
            for (var i = 0; i < slots.Length; i++)
                CheckAt(i);
    }

    public string Dump()
    {
        lock (slots)
        {
            // Takes the same lock again, which its owner may do. An array can still die after
            // this, hence the two states in the text.
            DropDead();
            return string.Join(", ", slots.Index().Where(one => one.Item is not null).Select(one => string.Create(
                CultureInfo.InvariantCulture, $"{(one.Item!.IsAlive ? "有效" : "失效")}{one.Item.Size:N0} #{one.Index}")));
        }
    }

    private T[]? Take(int minSize)
    {
        lock (slots)
        {
            T[]? best = null;
            var bestSlot = 0;
            // With sizes 100, 300 and 200 and a minSize of 150, 300 is chosen first and then gives
            // way to 200. The strong reference in alive keeps the chosen array from being
            // collected.
            for (var i = 0; i < slots.Length; i++)
                if (slots[i] is { } one && one.Size >= minSize && one.Size <= (best?.Length ?? int.MaxValue)
                    && one.Buffer is { } alive)
                    (best, bestSlot) = (alive, i);
            // Emptying the slot makes the renter the only user of the array.
            if (best is not null)
                slots[bestSlot] = null;
            return best;
        }
    }

    /// <summary>A free one, else that of the smallest array.</summary>
    private int SlotForReturn()
    {
        var smallest = 0;
        for (var i = 0; i < slots.Length; i++)
        {
            if (slots[i] is not { IsAlive: true } one)
                return i;
            // The slot at smallest can't be null: the loop has returned at the first empty or dead
            // one.
            if (one.Size < slots[smallest]!.Size)
                smallest = i;
        }
        return smallest;
    }

    private void ClearAt(int index)
    {
        if (slots[index] is { IsAlive: true } thrown)
        {
            BufferPoolStatus<T>.ThrowCount++;
            BufferPoolStatus<T>.ThrowSize += thrown.Size;
            slots[index] = null;
        }
        else
            CheckAt(index);
    }

    private void CheckAt(int index)
    {
        // Leaves empty slots and living arrays alone, so each loss is counted once.
        if (slots[index] is not { IsAlive: false } lost)
            return;
        BufferPoolStatus<T>.LostCount++;
        BufferPoolStatus<T>.LostSize += lost.Size;
        slots[index] = null;
    }
}
