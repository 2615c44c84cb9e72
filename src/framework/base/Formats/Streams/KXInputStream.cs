namespace MLib;

/// <summary>A stream that is only read, from its start to its end.</summary>
public abstract class KXInputStream : Stream
{
    private bool disposed;
    private long position;

    public override bool CanRead => disposed ? throw new ObjectDisposedException(nameof(KXInputStream)) : true;
    public override bool CanSeek => false;
    public override bool CanWrite => false;
    public override long Length => throw new NotSupportedException();

    /// <summary>How many bytes it has given.</summary>
    public override long Position { get => position; set => throw new NotSupportedException(); }

    public sealed override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public sealed override int Read(Span<byte> buffer)
    {
        var count = ReadInner(buffer);
        position += count;
        return count;
    }

    public sealed override int ReadByte()
    {
        Span<byte> one = stackalloc byte[1];
        return Read(one) == 0 ? -1 : one[0];
    }

    public override void Flush() => throw new NotSupportedException();
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    /// <summary>Gives at least one byte, unless the stream has ended.</summary>
    protected abstract int ReadInner(Span<byte> buffer);

    /// <summary>Releases what the stream holds, once.</summary>
    protected virtual void DisposeInner() { }

    protected override void Dispose(bool disposing)
    {
        try
        {
            if (disposing && !disposed)
                DisposeInner();
        }
        finally
        {
            disposed = true;
            base.Dispose(disposing);
        }
    }
}
