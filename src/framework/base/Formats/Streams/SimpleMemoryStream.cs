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
