/*
 * Forwards the synchronous members one to one to the wrapped stream, which alone holds the data,
 * position and timeouts. CopyTo and the async calls aren't forwarded; the defaults of Stream carry
 * them out through the Read, Write and Flush here, so what a subclass changes there takes effect
 * for them too. Disposing closes the wrapped stream.
 */
namespace MLib;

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

    public override int Read(byte[] buffer, int offset, int count) => stream.Read(buffer, offset, count);
    public override int Read(Span<byte> buffer) => stream.Read(buffer);
    public override int ReadByte() => stream.ReadByte();
    /// <summary>
    /// Doesn't pass through the span overload below, so a subclass that changes what is written
    /// overrides both, and WriteByte as well.
    /// </summary>
    public override void Write(byte[] buffer, int offset, int count) => stream.Write(buffer, offset, count);
    public override void Write(ReadOnlySpan<byte> buffer) => stream.Write(buffer);
    public override void WriteByte(byte value) => stream.WriteByte(value);
    public override void Flush() => stream.Flush();
    public override long Seek(long offset, SeekOrigin origin) => stream.Seek(offset, origin);
    public override void SetLength(long value) => stream.SetLength(value);

    protected override void Dispose(bool disposing)
    {
        // Only the first explicit Dispose reaches the wrapped stream.
        if (disposing && !disposed)
            stream.Dispose();
        disposed = true;
        base.Dispose(disposing);
    }
}
