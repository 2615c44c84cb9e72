namespace KXFrameWork.Net;

partial class KCPLib
{
    private static Func<int, byte[]> BufferAllocInner = NewArray;
    private static Action<byte[]> BufferFreeInner = Forget;

    // What was rented goes back to where it came from, also when others are set meanwhile.
    private readonly Func<int, byte[]> bufferAlloc = BufferAllocInner;
    private readonly Action<byte[]> bufferFree = BufferFreeInner;

    /// <summary>Where engines that are made from now on get their bytes: at least so many. Null is a new array each time.</summary>
    public static Func<int, byte[]>? BufferAlloc
    {
        set => BufferAllocInner = value ?? NewArray;
    }

    /// <summary>Gets back what <see cref="BufferAlloc"/> gave.</summary>
    public static Action<byte[]>? BufferFree
    {
        set => BufferFreeInner = value ?? Forget;
    }

    private static byte[] NewArray(int size) => new byte[size];

    private static void Forget(byte[] array) { }
}
