namespace MLib;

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
