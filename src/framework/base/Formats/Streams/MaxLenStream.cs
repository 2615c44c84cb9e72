namespace MLib;

/// <summary>
/// A section of a longer stream: it ends where the section does, and the next reader goes on from there. The input has to
/// know its position, and stays open.
/// </summary>
/// <param name="maxPosition">Where in the input the section ends.</param>
public sealed class MaxLenStream(Stream input, long maxPosition) : KXInputStream
{
    /// <summary>The input's.</summary>
    public override long Position { get => input.Position; set => base.Position = value; }

    public static MaxLenStream CreateBySize(Stream input, long size) => new(input, input.Position + size);

    protected override int ReadInner(Span<byte> buffer)
    {
        var left = Math.Max(maxPosition - input.Position, 0);
        return left < buffer.Length ? input.Read(buffer[..(int)left]) : input.Read(buffer);
    }
}
