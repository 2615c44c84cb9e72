namespace K7Engine;

/// <summary>Lends objects and takes them back, for all threads: <c>Acquire</c> one, <see cref="Release"/> it once.</summary>
public static class MemoryPool
{
    private static readonly Dictionary<Type, MemoryCollection> collections = [];

    /// <summary>Checks classes, and that nothing is given back twice. That takes time.</summary>
    public static bool EnableStrictCheck { get; set; }

    /// <summary>How many classes it knows.</summary>
    public static int Count
    {
        get
        {
            lock (collections)
                return collections.Count;
        }
    }

    public static MemoryPoolInfo[] GetAllMemoryPoolInfos()
    {
        lock (collections)
            return [.. collections.Values.Select(collection => collection.Info)];
    }

    public static void ClearAll()
    {
        lock (collections)
            collections.Clear();
    }

    public static T Acquire<T>() where T : class, IMemory, new() => (T)GetMemoryCollection(typeof(T)).Acquire();
    public static IMemory Acquire(Type type) => Checked(type).Acquire();

    /// <summary>Clears it, so that the next one finds it like new.</summary>
    public static void Release(IMemory memory)
    {
        if (memory is null)
            throw new ArgumentException("Memory is invalid.");
        Checked(memory.GetType()).Release(memory, EnableStrictCheck);
    }

    /// <summary>Makes some ahead of time.</summary>
    public static void Add<T>(int count) where T : class, IMemory, new() => GetMemoryCollection(typeof(T)).Add(count);
    public static void Add(Type type, int count) => Checked(type).Add(count);

    /// <summary>Gives up some of those that wait.</summary>
    public static void Remove<T>(int count) where T : class, IMemory => GetMemoryCollection(typeof(T)).Remove(count);
    public static void Remove(Type type, int count) => Checked(type).Remove(count);

    public static void RemoveAll<T>() where T : class, IMemory => Remove<T>(int.MaxValue);
    public static void RemoveAll(Type type) => Remove(type, int.MaxValue);

    private static MemoryCollection Checked(Type type)
    {
        if (EnableStrictCheck)
        {
            if (type is null)
                throw new ArgumentException("Memory type is invalid.");
            if (!type.IsClass || type.IsAbstract)
                throw new ArgumentException("Memory type is not a non-abstract class type.");
            if (!typeof(IMemory).IsAssignableFrom(type))
                throw new ArgumentException($"Memory type '{type.FullName}' is invalid.");
        }
        return GetMemoryCollection(type);
    }

    private static MemoryCollection GetMemoryCollection(Type type)
    {
        if (type is null)
            throw new ArgumentException("MemoryType is invalid.");
        lock (collections)
        {
            if (!collections.TryGetValue(type, out var collection))
                collections[type] = collection = new(type);
            return collection;
        }
    }
}

/// <summary>An object that a <see cref="MemoryPool"/> can lend again.</summary>
public interface IMemory
{
    /// <summary>Forgets everything, as if it were new.</summary>
    void Clear();
}

/// <summary>What the pool did for one class until now.</summary>
/// <param name="UnusedMemoryCount">Objects that wait to be used again.</param>
/// <param name="UsingMemoryCount">Objects that are lent.</param>
/// <param name="AddMemoryCount">Objects that the pool made.</param>
/// <param name="RemoveMemoryCount">Waiting objects that it gave up.</param>
public readonly record struct MemoryPoolInfo(
    Type Type, int UnusedMemoryCount, int UsingMemoryCount, int AcquireMemoryCount, int ReleaseMemoryCount, int AddMemoryCount, int RemoveMemoryCount);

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
