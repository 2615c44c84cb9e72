using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>
/// Where pooled arrays come from: the program's array pool, as soon as somebody has bound a creator of it, and a cache
/// of its own for arrays that are too large for that pool. Rent through <see cref="KXBufferPool{T}"/>.
/// </summary>
public static class BufferPool<T>
{
    public const int POOL_SIZE = 20;
    public const int BUFFER_LENGTH = 1024;
    public const int MaxByteArraySize = 0x7FFFFFC7;

    private static readonly LargeArrayCache<T> cache = new(POOL_SIZE);
    private static IKXArrayPool<T>? appPool;
    private static int rentedBeforeAppPool;

    public static T[] Rent() => Rent(BUFFER_LENGTH, BUFFER_LENGTH);

    /// <summary>New large arrays come in lengths that double, so that a later request of about that size finds one.</summary>
    public static T[] RentByApp(int size) => RentFromApp(size) ?? RentFromCache(size, GetNewSize(size));

    /// <summary>Takes the array back and sets the variable to null. Nobody notices when an array comes back twice.</summary>
    public static void Return(ref T[]? buffer, bool clear)
    {
        if (buffer is not { } array)
            return;
        if (appPool is { } pool && array.Length <= pool.MaxSize)
            pool.Return(array, clear);
        else
            cache.Return(array, clear);
        buffer = null;
    }

    /// <summary>Replaces an array by a longer one that begins with a part of the old one.</summary>
    public static void ResizeAndFlushLeft(
        [NotNull] ref T[]? buffer, int toFitAtLeastBytes, int copyFromIndex, int copyBytes)
    {
        var old = buffer!;
        var grown = (int)Math.Min(old.Length * 2L, MaxByteArraySize);
        if (copyBytes <= 0)
            Return(ref buffer, clear: true);
        var larger = Rent(toFitAtLeastBytes, Math.Max(grown, toFitAtLeastBytes));
        if (copyBytes > 0)
        {
            Array.Copy(old, copyFromIndex, larger, 0, copyBytes);
            Return(ref buffer, clear: true);
        }
        buffer = larger;
    }

    public static void Flush() => cache.Flush();
    public static void CheckStatus() => cache.EmptyDead();
    public static string DumpStatus(bool head) => head ? $"大型BufferPool[{cache.Dump()}]" : cache.Dump();

    private static T[] Rent(int minSize, int newSize) => RentFromApp(minSize) ?? RentFromCache(minSize, newSize);

    private static T[]? RentFromApp(int size)
    {
        if ((appPool ?? FindAppPool()) is not { } pool || size > pool.MaxSize)
            return null;
        var array = pool.Rent(size);
        BufferPoolStatus<T>.Rented(size, array.Length);
        return array;
    }

    private static T[] RentFromCache(int minSize, int newSize)
    {
        if (appPool is null)
            Interlocked.Add(ref rentedBeforeAppPool, minSize);
        var array = cache.Rent(minSize, newSize);
        BufferPoolStatus<T>.Rented(minSize, array.Length);
        return array;
    }

    private static IKXArrayPool<T>? FindAppPool()
    {
        var found = Solo<IKXArrayPoolSharedCreator>.One?.GetDefaultArrayPool(typeof(T)) as IKXArrayPool<T>;
        if (found is not null && Interlocked.CompareExchange(ref appPool, found, null) is null && rentedBeforeAppPool != 0)
            Mini.Info("KXByteArrayPool={0} Pre[{1}]", found.GetType(), rentedBeforeAppPool);
        return appPool;
    }

    private static int GetNewSize(int size)
    {
        if (appPool is not { } pool)
            return size;
        long grown = Math.Max(pool.MaxSize, 1);
        while (grown < size)
            grown *= 2;
        return grown <= MaxByteArraySize ? (int)grown : size;
    }
}
