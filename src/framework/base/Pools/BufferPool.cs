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

/// <summary>
/// What the cache of large arrays did. Threads count without a lock, so the numbers are close, not exact; sums may wrap.
/// </summary>
public abstract class BufferPoolStatus<T>
{
    /// <summary>The largest request, and the largest array handed out, whoever served it.</summary>
    public static int MaxNeedSize { get; private set; }
    public static int MaxProvideSize { get; private set; }

    public static int NewCount { get; internal set; }
    public static int NewSize { get; internal set; }
    public static int ServiceCount { get; internal set; }
    public static int ServiceSize { get; internal set; }
    public static int ReturnCount { get; internal set; }
    public static int ReturnSize { get; internal set; }

    /// <summary>Taken by the garbage collector.</summary>
    public static int LostCount { get; internal set; }
    public static int LostSize { get; internal set; }

    /// <summary>Pushed out by others, or flushed.</summary>
    public static int ThrowCount { get; internal set; }
    public static int ThrowSize { get; internal set; }

    /// <summary>Flushes so far; a reset is one, too.</summary>
    public static int Seq { get; internal set; }

    public static string OrgPoolInfo =>
        $"巨型Pool<{typeof(T).Name}>#{Seq} [现有({BufferPool<T>.DumpStatus(false)}) 新建({NewCount:N0}/{NewSize:N0}) "
        + $"服务({ServiceCount:N0}/{ServiceSize:N0}) 归还({ReturnCount:N0}/{ReturnSize:N0}) "
        + $"失效({LostCount:N0}/{LostSize:N0}) 丢弃({ThrowCount:N0}/{ThrowSize:N0})]";

    public static string DumpBufStatus() => BufferPool<T>.DumpStatus(true);
    public static void CheckOrgPool() => BufferPool<T>.CheckStatus();

    public static void ResetOrgPoolAndCounters()
    {
        BufferPool<T>.Flush();
        MaxNeedSize = MaxProvideSize = 0;
        NewCount = NewSize = ServiceCount = ServiceSize = ReturnCount = ReturnSize = 0;
        LostCount = LostSize = ThrowCount = ThrowSize = 0;
    }

    internal static void Rented(int needed, int provided)
    {
        if (MaxNeedSize < needed)
            MaxNeedSize = needed;
        if (MaxProvideSize < provided)
            MaxProvideSize = provided;
    }
}

public abstract class ByteBufferPoolStatus : BufferPoolStatus<byte>;

/// <summary>What a custom array pool, if there is one, says about arrays of T.</summary>
public sealed class ArrayPoolG<T>
{
    internal const string NoStatus = "系统缺省ArrayPool，没有额外状态";

    public static readonly ArrayPoolG<T> Shared = new();

    private ArrayPoolG() { }

    public string DebugString => Solo<IArrayPoolCustom>.One?.Status<T>() ?? NoStatus;
    public string DebugStringEx => Solo<IArrayPoolCustom>.One?.StatusEx<T>() ?? NoStatus;

    public static void ResetSharedDevOnly() => Solo<IArrayPoolCustom>.One?.ResetSharedDevOnly<T>();
}

/// <summary>Pools nothing: each rent is a new array.</summary>
public sealed class DummyKXArrayPool<T> : IKXArrayPool<T>
{
    public int MaxSize => int.MaxValue;
    public string Status => "DummyKXArrayPool";
    public T[] Rent(int cap) => new T[cap];
    public void Return(T[] buf, bool clear) { }
    public void ReleaseMemoryDevOnly() { }
}
