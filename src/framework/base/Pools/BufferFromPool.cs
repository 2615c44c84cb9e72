using System.Buffers.Binary;

namespace MLib;

/// <summary>
/// Bytes in a rented array, on their way through the program. Whoever holds them passes them on or returns them, once:
/// copies share the array. What takes them over empties the variable that it gets.
/// </summary>
public struct BufferFromPool : IDisposable
{
    /// <summary>Null when the slice never had bytes or room for any, and after its return.</summary>
    public byte[]? Data;

    /// <summary>The used range. Behind it is free space.</summary>
    public int Index;
    public int Size;

    /// <summary>Who holds the array, as <see cref="KXBufferPool{T}"/> counts it.</summary>
    public readonly string Owner;

    /// <summary>Takes a rented array over.</summary>
    public BufferFromPool(string owner, ref byte[]? data, int size) : this(owner, ref data, 0, size) { }

    public BufferFromPool(string owner, ref byte[]? data, int index, int size)
    {
        (Owner, Data, Index, Size) = (owner, data, index, size);
        data = null;
    }

    /// <param name="sizeSet">All of it counts as used; otherwise there is only room for so many bytes.</param>
    public static BufferFromPool Rent(string owner, int size, bool sizeSet = false)
    {
        var data = size == 0 ? null : KXByteBufferPool.Rent(owner, size);
        return new(owner, ref data, sizeSet ? size : 0);
    }

    public readonly byte this[int i]
    {
        get => Data![Index + i];
        set => Data![Index + i] = value;
    }

    public readonly byte[] ToArray => Size == 0 ? Mini.EmptyBytes : Used.ToArray();
    public readonly int FreeSpace => Data!.Length - Index - Size;
    internal readonly Span<byte> Used => new(Data, Index, Size);

    public readonly void WriteToStream(Stream stream)
    {
        if (Size > 0)
            stream.Write(Used);
    }

    /// <summary>Drops bytes at the front.</summary>
    public void Forward(int offset)
    {
        Mini.ThrowIfFalse(offset <= Size, "BufferFromPool.Forward越界");
        Index += offset;
        Size -= offset;
    }

    /// <summary>Moves the used range to the start of the array, so that all free space is behind it.</summary>
    public void MoveToBegin()
    {
        if (Index < 1 || Size < 1)
            return;
        Used.CopyTo(Data);
        Data.AsSpan(Size, Index).Clear();
        Index = 0;
    }

    /// <summary>Makes the array at least this long.</summary>
    public void Ensure(int bufSize)
    {
        if (Data!.Length >= bufSize)
            return;
        var larger = KXByteBufferPool.Rent(Owner, bufSize);
        Data.CopyTo(larger, 0);
        KXByteBufferPool.Return(Owner, Data, clear: true);
        Data = larger;
    }

    public void EnsureFree(int freeCount) => Ensure(Index + Size + freeCount);

    public void Append(byte[]? data, int index, int size) => Append(new ReadOnlySpan<byte>(data, index, size));

    public void Append(ReadOnlySpan<byte> data)
    {
        if (!data.IsEmpty)
            data.CopyTo(Extend(data.Length));
    }

    public void Append(byte b) => Extend(1)[0] = b;

    /// <summary>Low byte first.</summary>
    public void AppendIntAsBitConverter(int l) => BinaryPrimitives.WriteInt32LittleEndian(Extend(sizeof(int)), l);

    public void AppendAndDispose(ref BufferFromPool bf)
    {
        Append(bf.Used);
        bf.Return();
    }

    public void Return()
    {
        if (Data is not null)
            KXByteBufferPool.Return(Owner, ref Data, clear: true);
        Index = Size = 0;
    }

    public void Dispose() => Return();

    public byte[] ToArrayAndDispose()
    {
        var array = ToArray;
        Return();
        return array;
    }

    public static BufferFromPool ChangeOwner(ref BufferFromPool buf, string owner)
    {
        if (buf.Data is not null)
            KXByteBufferPool.ChangeOwner(buf.Owner, owner);
        var changed = new BufferFromPool(owner, ref buf.Data, buf.Index, buf.Size);
        buf = default;
        return changed;
    }

    public static BufferFromPool CombineAndDispose(string owner, ref BufferFromPool b1, ref BufferFromPool b2)
    {
        var both = Rent(owner, b1.Size + b2.Size);
        both.AppendAndDispose(ref b1);
        both.AppendAndDispose(ref b2);
        return both;
    }

    private Span<byte> Extend(int count)
    {
        EnsureFree(count);
        Size += count;
        return Used[^count..];
    }
}

public static class BufferFromPoolExt
{
    /// <summary>The used range in place.</summary>
    public static ReadOnlySpan<byte> ToSpan(this in BufferFromPool slice) => slice.Used;

    /// <summary>Fills the front of the span with the front of the slice, which has that much less then.</summary>
    public static int TakeFront(this ref BufferFromPool slice, Span<byte> destination)
    {
        var count = Math.Min(slice.Size, destination.Length);
        slice.Used[..count].CopyTo(destination);
        slice.Forward(count);
        return count;
    }

    public static T[] SliceG<T>(this T[]? array, int start) => array.AsSpan(start).ToArray();
    public static T[] SliceG<T>(this T[]? array, int start, int length) => array.AsSpan(start, length).ToArray();

    /// <summary>The bytes before the stream's position in place, until it grows or gives its array away.</summary>
    public static ReadOnlySpan<byte> ToSpan(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Position);

    /// <inheritdoc cref="ToSpan(KXPooledMemStream)"/>
    public static ReadOnlyMemory<byte> ToMemory(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Position);
}
