namespace KXFrameWork.Common;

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
