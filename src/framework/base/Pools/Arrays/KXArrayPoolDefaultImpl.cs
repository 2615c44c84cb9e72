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
