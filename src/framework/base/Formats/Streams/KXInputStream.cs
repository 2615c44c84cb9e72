/*
 * Holds two bases for streams. KXInputStream sends the ways to read synchronously through one
 * Read, which calls the subclass's ReadInner and counts what it gave; seeking and writing throw.
 * KXStreamWrapper keeps no data or position and asks the wrapped stream for everything. Both
 * remember that they were disposed, so that a second Dispose releases nothing again.
 */
namespace MLib;

/// <summary>A stream that is only read, from its start to its end.</summary>
public abstract class KXInputStream : Stream
{
    private bool disposed;
    private long position;

    /// <summary>
    /// Throws after disposal, where other streams answer false, so even asking is an error then.
    /// </summary>
    public override bool CanRead => disposed ? throw new ObjectDisposedException(nameof(KXInputStream)) : true;
    public override bool CanSeek => false;
    public override bool CanWrite => false;
    public override long Length => throw new NotSupportedException();

    /// <summary>How many bytes it has given.</summary>
    public override long Position { get => position; set => throw new NotSupportedException(); }

    public sealed override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    /// <summary>
    /// Sealed, so that no subclass can get round the count: it supplies bytes in ReadInner only. If
    /// that throws, the position stays as it was.
    /// </summary>
    public sealed override int Read(Span<byte> buffer)
    {
        var count = ReadInner(buffer);
        position += count;
        return count;
    }

    public sealed override int ReadByte()
    {
        Span<byte> one = stackalloc byte[1];
        // The byte is widened without a sign, so 0xFF gives 255 and can't be confused with the -1
        // for the end.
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
            // Set even if DisposeInner throws, so a second Dispose doesn't try it again with half
            // of it released.
            disposed = true;
            base.Dispose(disposing);
        }
    }
}

/// <summary>Passes everything on to another stream: a base for those that change one thing.</summary>
public class KXStreamWrapper(Stream stream) : Stream
{
    private bool disposed;

    public override bool CanRead => stream.CanRead;
    public override bool CanSeek => stream.CanSeek;
    public override bool CanWrite => stream.CanWrite;
    public override bool CanTimeout => stream.CanTimeout;
    public override long Length => stream.Length;
    public override long Position { get => stream.Position; set => stream.Position = value; }
    public override int ReadTimeout { get => stream.ReadTimeout; set => stream.ReadTimeout = value; }
    public override int WriteTimeout { get => stream.WriteTimeout; set => stream.WriteTimeout = value; }

    /// <summary>
    /// The array and span overloads each go straight to the wrapped stream, so a subclass that
    /// changes reading has to override both, and ReadByte too. The same goes for writing.
    /// </summary>
    public override int Read(byte[] buffer, int offset, int count) => stream.Read(buffer, offset, count);
    public override int Read(Span<byte> buffer) => stream.Read(buffer);
    public override int ReadByte() => stream.ReadByte();
    public override void Write(byte[] buffer, int offset, int count) => stream.Write(buffer, offset, count);
    public override void Write(ReadOnlySpan<byte> buffer) => stream.Write(buffer);
    public override void WriteByte(byte value) => stream.WriteByte(value);
    public override void Flush() => stream.Flush();
    public override long Seek(long offset, SeekOrigin origin) => stream.Seek(offset, origin);
    public override void SetLength(long value) => stream.SetLength(value);

    protected override void Dispose(bool disposing)
    {
        // The wrapped stream is owned: it is closed along with this one.
        if (disposing && !disposed)
            stream.Dispose();
        disposed = true;
        base.Dispose(disposing);
    }
}
