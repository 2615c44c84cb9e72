using System.Buffers;
using System.Numerics;

namespace KXFrameWork.Common;

/// <summary>The platform's shared array pool.</summary>
public sealed class KXArrayPoolDefaultImpl<T> : SingletonI<KXArrayPoolDefaultImpl<T>, IKXArrayPool<T>>, IKXArrayPool<T>
{
    private const int SmallestArray = 16;

    public int MaxSize => Solo<IArrayPoolCustom>.One?.MaxSize<T>() ?? 0x100000;
    public string Status => ArrayPoolG<T>.Shared.DebugString;

    public T[] Rent(int cap) => ArrayPool<T>.Shared.Rent(cap);

    /// <summary>The platform refuses lengths that it doesn't hand out; arrays from before the boot may have any.</summary>
    public void Return(T[] buf, bool clear)
    {
        if (buf.Length >= SmallestArray && BitOperations.IsPow2(buf.Length))
            ArrayPool<T>.Shared.Return(buf, clear);
    }

    public void ReleaseMemoryDevOnly() => ArrayPoolG<T>.ResetSharedDevOnly();
}

/// <summary>Lets the platform's pool serve the three element types that the program pools.</summary>
public sealed class KXArrayPoolSharedCreator
    : SingletonI<KXArrayPoolSharedCreator, IKXArrayPoolSharedCreator>, IKXArrayPoolSharedCreator
{
    public object? GetDefaultArrayPool(Type type) =>
        type == typeof(byte) ? KXArrayPoolDefaultImpl<byte>.Instance
        : type == typeof(char) ? KXArrayPoolDefaultImpl<char>.Instance
        : type == typeof(object) ? KXArrayPoolDefaultImpl<object>.Instance
        : null;
}

public sealed class KXArrayPoolArgs : SingletonI<KXArrayPoolArgs, IKXArrayPoolArgs>, IKXArrayPoolArgs
{
    // Pairs of a length and how many arrays of it to have ready.
    private static readonly int[] bytes =
    [
        16, 4, 32, 4, 64, 4, 128, 4, 256, 4, 512, 8, 1024, 8,
        4096, 2, 8192, 2, 16384, 1, 32768, 2, 65536, 1, 131072, 1,
    ];

    private static readonly int[] chars =
    [
        16, 4, 32, 4, 64, 4, 128, 4, 256, 4, 512, 4, 1024, 1,
        4096, 1, 8192, 1, 16384, 1, 32768, 1, 65536, 1, 131072, 1,
    ];

    private static readonly int[] objects =
    [
        16, 7, 32, 8, 64, 4, 128, 4, 256, 2, 512, 1, 1024, 1,
        4096, 1, 8192, 1, 16384, 1,
    ];

    public void Warmup()
    {
        KXByteBufferPool.WarmUp(bytes);
        KXCharBufferPool.WarmUp(chars);
        KXObjBufferPool.WarmUp(objects);
    }

    public int DefaultMaxArrayLength(Type type) => PlatformAware.IsEditor ? 262_144 : 65_536;
    public int DefaultMaxNumberOfArraysPerBucket(Type type) => type == typeof(byte) ? 8 : 1024;
}

/// <summary>The boot step that fills the pools, so that the first frames of play don't have to.</summary>
[KXInitOnBoot(127), KXExcludeFromScan]
public static class KXArrayPoolWarmUpCtrl
{
    public static bool Enable_Do() => Solo<IKXArrayPoolArgs>.Exists;

    public static void Do()
    {
        Solo<IKXArrayPoolArgs>.One!.Warmup();
        AdvBootLogger.Trace("ArrayPool预热结束");
    }
}
