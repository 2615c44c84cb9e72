namespace MLib;

/// <summary>Reads a part of an array, then another: one stream for many rows.</summary>
public sealed class SimpleMemoryStream : KXInputStream
{
    private int start, size, position;

    public byte[]? Data { get; private set; }
    public override long Position { get => position; set => base.Position = value; }

    public void Reset(byte[] buffer, int offset, int count) => (Data, start, size, position) = (buffer, offset, count, 0);

    protected override int ReadInner(Span<byte> buffer)
    {
        var count = Math.Min(size - position, buffer.Length);
        Data.AsSpan(start + position, count).CopyTo(buffer);
        position += count;
        return count;
    }
}

/// <summary>Reads memory in place, which stays its owner's: a part of an array, or any other.</summary>
public sealed class SimpleMemoryStreamB(ReadOnlyMemory<byte> buffer) : KXInputStream
{
    public SimpleMemoryStreamB(ReadOnlyMemory<byte> buffer, int offset, int count) : this(buffer.Slice(offset, count)) { }

    public override long Length => buffer.Length;

    protected override int ReadInner(Span<byte> destination)
    {
        var left = buffer.Span[(int)Position..];
        var count = Math.Min(left.Length, destination.Length);
        left[..count].CopyTo(destination);
        return count;
    }
}

/// <summary>Reads a pooled buffer and returns it in the end.</summary>
public sealed class InputStreamByBufferFromPool : KXInputStream
{
    private BufferFromPool left;

    /// <summary>Takes the buffer over.</summary>
    public InputStreamByBufferFromPool(ref BufferFromPool buffer) =>
        left = BufferFromPool.ChangeOwner(ref buffer, nameof(InputStreamByBufferFromPool));

    protected override int ReadInner(Span<byte> buffer) => left.TakeFront(buffer);
    protected override void DisposeInner() => left.Return();
}

/// <summary>
/// Takes bytes, of which nobody knows how many there will be, and makes one array of them at the end. Until then they
/// stay in the pieces that they were written to, so that a large result isn't moved again and again.
/// </summary>
internal sealed class CollectingStream : Stream
{
    private const string Owner = "CollectingStream";
    private const int SmallestPiece = 1 << 12;
    private const int LargestPiece = 1 << 20;

    private readonly List<byte[]> pieces = [];
    private int length;

    /// <summary>How much of the last piece is used.</summary>
    private int used;

    public override bool CanRead => false;
    public override bool CanSeek => false;
    public override bool CanWrite => true;
    public override long Length => length;
    public override long Position { get => length; set => throw new NotSupportedException(); }

    public override void Write(byte[] buffer, int offset, int count) => Write(buffer.AsSpan(offset, count));

    public override void Write(ReadOnlySpan<byte> buffer)
    {
        length = checked(length + buffer.Length);
        while (!buffer.IsEmpty)
        {
            if (pieces.Count == 0 || used == pieces[^1].Length)
            {
                pieces.Add(KXByteBufferPool.Rent(Owner, Math.Clamp(length, SmallestPiece, LargestPiece)));
                used = 0;
            }
            var count = Math.Min(buffer.Length, pieces[^1].Length - used);
            buffer[..count].CopyTo(pieces[^1].AsSpan(used));
            used += count;
            buffer = buffer[count..];
        }
    }

    public override void Flush() { }
    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();

    /// <summary>Takes all that was written, even after the stream was closed. Then the stream is empty.</summary>
    public byte[] TakeArray()
    {
        var all = GC.AllocateUninitializedArray<byte>(length);
        var left = all.AsSpan();
        foreach (var piece in pieces)
        {
            var count = Math.Min(piece.Length, left.Length);
            piece.AsSpan(0, count).CopyTo(left);
            left = left[count..];
        }
        Release();
        return all;
    }

    /// <summary>Gives the pieces back, which closing doesn't: whoever writes may close the stream before its owner has the bytes.</summary>
    public void Release()
    {
        foreach (var piece in pieces)
            KXByteBufferPool.Return(Owner, piece, clear: false);
        pieces.Clear();
        length = used = 0;
    }
}
