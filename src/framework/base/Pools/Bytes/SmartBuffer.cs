using System.Buffers;

namespace MLib;

/// <summary>
/// A range of bytes as an object: the array is rented from a pool of the caller's choice, or stays the lender's.
/// </summary>
public abstract class SmartBuffer : IDisposable
{
    private static long totalCreated, rentedNow;

    private ArrayPool<byte>? pool;

    protected SmartBuffer() => Interlocked.Increment(ref totalCreated);

    public static long TotalCreated => Volatile.Read(ref totalCreated);

    /// <summary>Rented arrays that are not back yet. Of a buffer that is forgotten, the array is lost and stays counted.</summary>
    public static long RentedNow => Volatile.Read(ref rentedNow);

    public byte[]? Data { get; set; }
    public int Offset { get; set; }
    public int Size { get; set; }

    /// <summary>Forgets the array, without giving it back.</summary>
    public virtual void Reset()
    {
        pool = null;
        Data = null;
        Offset = Size = 0;
    }

    public byte[] GetCommonBytes() => Data.AsSpan(Offset, Size).ToArray();

    public abstract void Dispose();

    protected void Rent(ArrayPool<byte> arrayPool, int size)
    {
        pool = arrayPool;
        Data = arrayPool.Rent(size);
        Interlocked.Increment(ref rentedNow);
        (Offset, Size) = (0, size);
    }

    public void TryReturnMemToPool()
    {
        if (pool is null || Data is null)
            return;
        pool.Return(Data);
        Interlocked.Decrement(ref rentedNow);
        pool = null;
        Data = null;
    }
}
