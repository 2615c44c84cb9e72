namespace MLib;

/// <summary>For one thread.</summary>
public class SimpleObjectPool<T>(int maxCount, Func<T> factory, Action<T> resetAction)
{
    private readonly Stack<T> idle = new(maxCount);

    public KXPoolStatus Status;

    public SimpleObjectPool(int preCreateCount, int maxCount, Func<T> factory, Action<T> resetAction)
        : this(maxCount, factory, resetAction) => PreCreate(preCreateCount);

    /// <summary>Has so many ready, also more than the pool keeps later.</summary>
    public void PreCreate(int count)
    {
        while (idle.Count < count)
        {
            idle.Push(factory());
            Status.Newed++;
        }
    }

    public T Spawn()
    {
        Status.Spawned++;
        if (idle.TryPop(out var found))
            return found;
        Status.Newed++;
        return factory();
    }

    public void Despawn(T t)
    {
        resetAction(t);
        if (idle.Count < maxCount)
        {
            Status.Returned++;
            idle.Push(t);
        }
        else
            Status.Trashed++;
    }
}
