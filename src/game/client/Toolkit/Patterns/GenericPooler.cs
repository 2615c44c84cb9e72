/*
 * Hands out objects from a free list and makes new ones when it is empty, so the pool grows beyond
 * its starting size. Each object is in one of the two lists, busy or free.
 */
namespace Patterns;

/// <summary>Plain objects that are used again.</summary>
public class GenericPooler<T> where T : class, IPoolableObject, new()
{
    private readonly List<T> busyObjects = [], freeObjects = [];

    public GenericPooler(int startingSize)
    {
        StartSize = startingSize;
        for (var i = 0; i < startingSize; i++)
            freeObjects.Add(new());
    }

    public int StartSize { get; }
    public int SizeFreeObjects => freeObjects.Count;
    public int SizeBusyObjects => busyObjects.Count;
    public Type PoolType => typeof(T);

    public T Get()
    {
        T taken;
        if (freeObjects.Count > 0)
        {
            // Taking the last one spares RemoveAt from moving the rest.
            taken = freeObjects[^1];
            freeObjects.RemoveAt(freeObjects.Count - 1);
        }
        else
        {
            taken = new();
        }
        busyObjects.Add(taken);
        return taken;
    }

    /// <summary>Only what came from here comes back.</summary>
    public void Release(T released)
    {
        if (released is null)
            throw new GenericPoolerArgumentException("Can't Release a null object");
        // A second release of the same object also ends here, which keeps it from entering the
        // free list twice.
        if (!busyObjects.Remove(released))
            return;
        released.Restart();
        freeObjects.Add(released);
    }
}
