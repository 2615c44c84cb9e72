using System.Text;

namespace MLib;

/// <summary>
/// A memory stream in a rented array, which it returns at the end or hands over whole. It can be written again
/// afterwards.
/// </summary>
public sealed class KXPooledMemStream : Stream
{
    private const string Self = "KXPooledMemStream";
    private const int DefaultCapacity = 128;

    /// <summary>Who gets the array that is taken out.</summary>
    public readonly string? Owner;

    /// <summary>What the end of the stream left, if it was made so.</summary>
    public BufferFromPool Result;

    private readonly bool autoTakeOutWhenDispose;
    private byte[]? buffer;
    private int length, position;

    public KXPooledMemStream(int capacity, bool autoTakeOutWhenDispose, string? owner = null)
    {
        this.autoTakeOutWhenDispose = autoTakeOutWhenDispose;
        Owner = owner;
        buffer = KXByteBufferPool.Rent(Self, capacity);
    }

    public KXPooledMemStream(string? owner = null) : this(DefaultCapacity, false, owner) { }

    public override bool CanRead => true;
    public override bool CanSeek => true;
    public override bool CanWrite => true;
    public override long Length => length;
    public override long Position { get => position; set => position = checked((int)value); }

    /// <summary>The array itself, until the stream grows or gives it away. For reading.</summary>
    public byte[]? BufferAdvOnly => buffer;

    private Span<byte> Written => new(buffer, 0, length);

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override int Read(Span<byte> destination)
    {
        var count = Math.Min(length - position, destination.Length);
        if (count < 1)
            return 0;
        buffer.AsSpan(position, count).CopyTo(destination);
        position += count;
        return count;
    }

    public override int ReadByte() => position < length ? buffer![position++] : -1;

    public override void Write(byte[] buffer, int offset, int count) => Write(buffer.AsSpan(offset, count));

    public override void Write(ReadOnlySpan<byte> source)
    {
        var end = checked(position + source.Length);
        if (buffer is null || buffer.Length < end)
            Reallocate((int)Math.Min(end * 2L, Math.Max(end, Array.MaxLength)));
        if (position > length)
            ChangeLength(position);
        source.CopyTo(buffer.AsSpan(position));
        length = Math.Max(length, end);
        position = end;
    }

    public override void WriteByte(byte value) => Write([value]);

    public override long Seek(long offset, SeekOrigin origin)
    {
        var target = offset + origin switch
        {
            SeekOrigin.Begin => 0,
            SeekOrigin.Current => position,
            SeekOrigin.End => length,
            _ => throw new InvalidOperationException("unknown SeekOrigin"),
        };
        if (target < 0 || target > length)
            throw new IndexOutOfRangeException();
        return position = (int)target;
    }

    /// <summary>A position that is no longer inside moves to the last byte, not behind it.</summary>
    public override void SetLength(long value)
    {
        if (value > int.MaxValue)
            throw new IndexOutOfRangeException("overflow");
        if (value < 0)
            throw new IndexOutOfRangeException("underflow");
        Reserve((int)value);
        ChangeLength((int)value);
        if (position >= length)
            position = Math.Max(length - 1, 0);
    }

    public override void Flush() { }

    public void Reserve(int capacity)
    {
        if (buffer is null || buffer.Length < capacity)
            Reallocate(capacity);
    }

    /// <summary>Changes to a shorter array and drops what it doesn't hold. The position stays.</summary>
    public void Shrink(int minimumRequired)
    {
        if (buffer is null)
            return;
        if (length > minimumRequired)
            ChangeLength(minimumRequired);
        if (buffer.Length > minimumRequired)
            Reallocate(minimumRequired);
    }

    /// <summary>Hands the array over, without a copy. The stream is empty then.</summary>
    public BufferFromPool TakeOut()
    {
        if (Owner.InVisible())
            throw new InvalidOperationException("KXPooledMemStream需要Takeout，必须设置Owner");
        var written = new BufferFromPool(Self, ref buffer, length);
        length = position = 0;
        return BufferFromPool.ChangeOwner(ref written, Owner);
    }

    public BufferFromPool TakeResult()
    {
        var result = Result;
        Result = default;
        return result;
    }

    public byte[] ToArray() => length < 1 ? Mini.EmptyBytes : Written.ToArray();

    public byte[] ToArrayAndDispose()
    {
        using (this)
            return ToArray();
    }

    public string ToStringG(Encoding enc) => enc.GetString(Written);

    public bool SameContext(byte[] data, int offset, int size) =>
        size == length && Written.SequenceEqual(data.AsSpan(offset, size));

    protected override void Dispose(bool disposing)
    {
        if (buffer is null)
            return;
        if (autoTakeOutWhenDispose)
        {
            Result = TakeOut();
            return;
        }
        ReturnBuffer();
        length = position = 0;
    }

    private void Reallocate(int capacity)
    {
        var other = KXByteBufferPool.Rent(Self, capacity);
        Written.CopyTo(other);
        ReturnBuffer();
        buffer = other;
    }

    private void ReturnBuffer()
    {
        Written.Clear();
        KXByteBufferPool.Return(Self, ref buffer, clear: false);
    }

    /// <summary>
    /// What comes in and what drops out is zeroed: no other user's bytes show up in the stream, and behind its end there
    /// are none of its own, so that only <see cref="Written"/> needs clearing in the end.
    /// </summary>
    private void ChangeLength(int to)
    {
        buffer.AsSpan(Math.Min(length, to), Math.Abs(to - length)).Clear();
        length = to;
    }
}
