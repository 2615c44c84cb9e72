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

/// <summary>
/// A <see cref="SmartBuffer"/> with a state, to be used again: when it comes from an object pool it is empty, and one of
/// these methods fills it.
/// </summary>
public sealed class SmartBufferEx<T> : SmartBuffer, ICanBePooled
{
    public SmartBufferEx() { }
    public SmartBufferEx(T state) => State = state;
    public SmartBufferEx(byte[] buffer, T state) : this(buffer, 0, buffer.Length, state) { }
    public SmartBufferEx(byte[] buffer, int offset, int size, T state) => Reset(buffer, offset, size, state);
    public SmartBufferEx(ArrayPool<byte> arrayPool, int size, T state) => CreateBufFromPool(arrayPool, size, state);

    public T? State { get; set; }

    public SmartBufferEx<T> CreateBufFromPool(ArrayPool<byte> arrayPool, int size, T state)
    {
        Rent(arrayPool, size);
        State = state;
        return this;
    }

    /// <summary>A copy, behind room for a head that the caller writes.</summary>
    public SmartBufferEx<T> CreateFromPoolAppendHeadCopyFromThisArray(
        ArrayPool<byte> arrayPool, int headSize, byte[] buffer, int offset, int size, T state)
    {
        CreateBufFromPool(arrayPool, headSize + size, state);
        Buffer.BlockCopy(buffer, offset, Data!, headSize, size);
        return this;
    }

    /// <summary>Borrows the array.</summary>
    public SmartBufferEx<T> Reset(byte[] buffer, int offset, int size, T state)
    {
        base.Reset();
        (Data, Offset, Size, State) = (buffer, offset, size, state);
        return this;
    }

    /// <summary>Copies.</summary>
    public SmartBufferEx<T> Reset(ArrayPool<byte> ap, byte[] data, int offset, int size, T state) =>
        CreateFromPoolAppendHeadCopyFromThisArray(ap, 0, data, offset, size, state);

    public override void Reset()
    {
        base.Reset();
        State = default;
    }

    public override void Dispose()
    {
        TryReturnMemToPool();
        Reset();
    }

    public void ResetBeforeReturnToPool() => Dispose();
}

/// <summary>New buffers from a pool: empty ones, copies, and copies behind room for a head.</summary>
public static class SmartBufferExtentions
{
    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, int size) => ap.CreateSBEx(size, true);

    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, byte[] data, int offset, int size) =>
        ap.CreateSBEx(data, offset, size, true);

    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, int headSize, byte[] data) =>
        ap.CreateSBEx(headSize, data, 0, data.Length, true);

    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, int headSize, byte[] data, int offset, int size) =>
        ap.CreateSBEx(headSize, data, offset, size, true);

    public static SmartBufferEx<T> CreateSBEx<T>(this ArrayPool<byte> ap, int size, T state) => new(ap, size, state);

    public static SmartBufferEx<T> CreateSBEx<T>(this ArrayPool<byte> ap, byte[] data, T state) =>
        ap.CreateSBEx(0, data, 0, data.Length, state);

    public static SmartBufferEx<T> CreateSBEx<T>(this ArrayPool<byte> ap, byte[] data, int offset, int size, T state) =>
        ap.CreateSBEx(0, data, offset, size, state);

    public static SmartBufferEx<T> CreateSBEx<T>(
        this ArrayPool<byte> ap, int headSize, byte[] data, int offset, int size, T state) =>
        new SmartBufferEx<T>().CreateFromPoolAppendHeadCopyFromThisArray(ap, headSize, data, offset, size, state);
}
