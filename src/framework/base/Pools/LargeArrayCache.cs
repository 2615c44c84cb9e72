using System.Globalization;

namespace MLib;

/// <summary>A few large arrays for the next who needs one, unless the garbage collector takes them first.</summary>
internal sealed class LargeArrayCache<T>
{
    private sealed class CachedBuffer
    {
        private const int Nothing = -1;
        private readonly WeakReference<T[]?> reference = new(null);

        /// <summary>Known even after the garbage collector took the array.</summary>
        public int Size { get; private set; } = Nothing;

        public T[]? Buffer => reference.TryGetTarget(out var alive) ? alive : null;
        public bool IsAlive => Buffer is not null;
        public bool IsDead => Size != Nothing && !IsAlive;

        public void Set(T[]? buffer)
        {
            reference.SetTarget(buffer);
            Size = buffer?.Length ?? Nothing;
        }
    }

    private readonly CachedBuffer[] slots;

    public LargeArrayCache(int size)
    {
        slots = new CachedBuffer[size];
        foreach (ref var one in slots.AsSpan())
            one = new();
    }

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
        if (clear)
            Array.Clear(array);
        lock (slots)
        {
            var slot = SlotForReturn();
            Empty(slot);
            slot.Set(array);
            BufferPoolStatus<T>.ReturnCount++;
            BufferPoolStatus<T>.ReturnSize += array.Length;
        }
    }

    public void Flush()
    {
        lock (slots)
        {
            BufferPoolStatus<T>.Seq++;
            foreach (var slot in slots)
                Empty(slot);
        }
    }

    public void EmptyDead()
    {
        lock (slots)
            foreach (var slot in slots)
                if (slot.IsDead)
                    Empty(slot);
    }

    public string Dump()
    {
        lock (slots)
        {
            EmptyDead();
            return string.Join(", ", slots.Index().Where(one => one.Item.IsAlive).Select(one =>
                string.Create(CultureInfo.InvariantCulture, $"有效{one.Item.Size:N0} #{one.Index}")));
        }
    }

    private T[]? Take(int minSize)
    {
        lock (slots)
        {
            T[]? best = null;
            CachedBuffer? bestSlot = null;
            foreach (var slot in slots)
                if (slot.Size >= minSize && slot.Size <= (best?.Length ?? int.MaxValue) && slot.Buffer is { } alive)
                    (best, bestSlot) = (alive, slot);
            bestSlot?.Set(null);
            return best;
        }
    }

    /// <summary>The first that holds nothing, else that of the smallest array.</summary>
    private CachedBuffer SlotForReturn()
    {
        var smallest = slots[0];
        foreach (var slot in slots)
        {
            if (!slot.IsAlive)
                return slot;
            if (slot.Size < smallest.Size)
                smallest = slot;
        }
        return smallest;
    }

    private static void Empty(CachedBuffer slot)
    {
        if (slot.IsAlive)
        {
            BufferPoolStatus<T>.ThrowCount++;
            BufferPoolStatus<T>.ThrowSize += slot.Size;
        }
        else if (slot.IsDead)
        {
            BufferPoolStatus<T>.LostCount++;
            BufferPoolStatus<T>.LostSize += slot.Size;
        }
        slot.Set(null);
    }
}
