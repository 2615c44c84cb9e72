using System.Buffers;
using System.Runtime.InteropServices;

namespace MLib;

/// <summary>
/// Rents and takes back arrays. The owner is a short text that says who holds the array: with the option
/// "Mem_BufferPoolTrace", <see cref="DumpAlives"/> lists who still holds how many.
/// </summary>
public abstract class KXBufferPool<T>
{
    private static readonly Dictionary<string, int> alives = [];

    /// <summary>An array of at least this length, with whatever its last user left in it.</summary>
    public static T[] Rent(string owner, int size)
    {
        var array = BufferPool<T>.RentByApp(size);
        if (KXBufferPoolConfig.EnableTrace)
            CountIn(owner);
        return array;
    }

    /// <summary>Each array comes back once, and under the name that it was rented for.</summary>
    public static void Return(string owner, ref T[]? buf, bool clear)
    {
        if (KXBufferPoolConfig.EnableTrace)
            CountOut(owner);
        BufferPool<T>.Return(ref buf, clear);
    }

    public static void Return(string owner, T[]? buf, bool clear) => Return(owner, ref buf, clear);

    public static void ChangeOwner(string old, string newOwner)
    {
        if (!KXBufferPoolConfig.EnableTrace)
            return;
        lock (alives)
        {
            CountIn(newOwner);
            CountOut(old);
        }
    }

    /// <param name="sizeCount">Pairs of a length and how many arrays of it the pool is to have ready.</param>
    public static void WarmUp(ReadOnlySpan<int> sizeCount)
    {
        for (var i = 0; i < sizeCount.Length; i += 2)
        {
            var rented = new T[Math.Max(sizeCount[i + 1], 0)][];
            foreach (ref var one in rented.AsSpan())
                one = Rent("Warmup", sizeCount[i]);
            foreach (var one in rented)
                Return("Warmup", one, clear: true);
        }
    }

    public static string DumpAlives()
    {
        if (!KXBufferPoolConfig.EnableTrace)
            return "未统计";
        lock (alives)
            return string.Join(",", alives.Where(one => one.Value > 0).Select(one => $"{one.Key}:{one.Value}"));
    }

    private static void CountIn(string owner)
    {
        lock (alives)
            CollectionsMarshal.GetValueRefOrAddDefault(alives, owner, out _)++;
    }

    private static void CountOut(string owner)
    {
        lock (alives)
        {
            Mini.ThrowIfFalse(alives.TryGetValue(owner, out var count), "当前字典没有[{0}]", owner);
            alives[owner] = count - 1;
        }
    }
}

public abstract class KXByteBufferPool : KXBufferPool<byte>;
public abstract class KXCharBufferPool : KXBufferPool<char>;
public abstract class KXObjBufferPool : KXBufferPool<object?>;

public static class KXBufferPoolConfig
{
    /// <summary>Fixed for the life of the process: where it is off, the compiler leaves the tracing out.</summary>
    public static bool EnableTrace { get; } = KXRuntimeOptions.Has("Mem_BufferPoolTrace", false);
}

/// <summary>A rented block of small values. One copy of it is disposed of, once.</summary>
public struct KXMemoryOwner<T>(int size) : IMemoryOwner<T> where T : unmanaged
{
    private T[]? array = ArrayPool<T>.Shared.Rent(size);

    public readonly Span<T> Span => array is null ? default : array.AsSpan(0, size);
    public readonly Memory<T> Memory => array is null ? default : array.AsMemory(0, size);

    public void Dispose()
    {
        if (array is null)
            return;
        ArrayPool<T>.Shared.Return(array, clearArray: true);
        array = null;
    }
}
