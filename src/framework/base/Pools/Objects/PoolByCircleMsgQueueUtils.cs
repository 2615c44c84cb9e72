namespace MLib;

/// <summary>For those who may have no pool: new objects then, and the garbage collector for the old ones.</summary>
public static class PoolByCircleMsgQueueUtils
{
    public static T SafeAlloc<T>(this PoolByCircleMsgQueue<T>? pool) where T : class, ICanBePooled, new() =>
        pool?.Alloc() ?? New<T>.Make();

    public static void SafeReturn<T>(this PoolByCircleMsgQueue<T>? pool, T t) where T : class, ICanBePooled, new() =>
        pool?.Return(t);
}
