/*
 * Rents a buffer of Size bytes and returns it at once, through the platform's pool and through
 * KXByteBufferPool, each with and without clearing.
 */
using System.Buffers;

namespace Base.Bench;

/// <summary>Rent and return, by name, against the platform's shared pool.</summary>
[MemoryDiagnoser]
public class PoolBenchmarks
{
    /// <summary>
    /// The last size, 2 &lt;&lt; 20, is 2,097,152 bytes.
    /// </summary>
    [Params(64, 4096, 2 << 20)]
    public int Size;

    [GlobalSetup]
    public void BindPool() => Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();

    [Benchmark(Baseline = true)]
    public void Platform() => ArrayPool<byte>.Shared.Return(ArrayPool<byte>.Shared.Rent(Size));

    [Benchmark]
    public void Owned() => KXByteBufferPool.Return("Bench", KXByteBufferPool.Rent("Bench", Size), clear: false);

    /// <summary>
    /// Clearing covers the whole rented array, so this cost grows with Size.
    /// </summary>
    [Benchmark]
    public void PlatformCleared() => ArrayPool<byte>.Shared.Return(ArrayPool<byte>.Shared.Rent(Size), clearArray: true);

    [Benchmark]
    public void OwnedCleared() => KXByteBufferPool.Return("Bench", KXByteBufferPool.Rent("Bench", Size), clear: true);
}
