namespace K7Engine;

/// <summary>The objects of one class that wait to be used again.</summary>
internal sealed class MemoryCollection(Type type)
{
    private readonly Queue<IMemory> memories = [];
    private int usingCount, acquireCount, releaseCount, addCount, removeCount;

    public MemoryPoolInfo Info
    {
        get
        {
            lock (memories)
                return new(type, memories.Count, usingCount, acquireCount, releaseCount, addCount, removeCount);
        }
    }

    public IMemory Acquire()
    {
        lock (memories)
        {
            usingCount++;
            acquireCount++;
            if (memories.TryDequeue(out var memory))
                return memory;
            addCount++;
        }
        return Make();
    }

    public void Release(IMemory memory, bool isStrict)
    {
        memory.Clear();
        lock (memories)
        {
            if (isStrict && memories.Contains(memory))
                throw new InvalidOperationException("The memory has been released.");
            memories.Enqueue(memory);
            releaseCount++;
            usingCount--;
        }
    }

    public void Add(int count)
    {
        lock (memories)
        {
            addCount += Math.Max(0, count);
            for (; count > 0; count--)
                memories.Enqueue(Make());
        }
    }

    public void Remove(int count)
    {
        lock (memories)
        {
            count = Math.Clamp(count, 0, memories.Count);
            removeCount += count;
            for (; count > 0; count--)
                memories.Dequeue();
        }
    }

    private IMemory Make() => (IMemory)Activator.CreateInstance(type)!;
}
