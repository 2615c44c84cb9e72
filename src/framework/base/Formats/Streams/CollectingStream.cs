namespace MLib;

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
