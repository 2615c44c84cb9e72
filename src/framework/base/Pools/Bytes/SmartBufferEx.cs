using System.Buffers;

namespace MLib;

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
