namespace MLib;

/// <summary>A stream of text of which only a part is in memory.</summary>
/// <param name="copy">Gets everything that is read.</param>
internal sealed class TextWindow(TextReader source, TextWriter? copy) : IDisposable
{
    private const string Owner = "QuillJsonV2FB";
    private const int SmallestBuffer = 65536;

    private char[]? buffer;
    private int size;

    /// <summary>The last characters of what was there before, and those that come next. None come at the end.</summary>
    public ReadOnlySpan<char> ReadOn(int kept)
    {
        var old = buffer;
        if (buffer is null || buffer.Length / 2 < kept)
            buffer = KXCharBufferPool.Rent(Owner, Math.Max(kept * 2, SmallestBuffer));
        old.AsSpan(size - kept, kept).CopyTo(buffer);
        if (old is not null && old != buffer)
            KXCharBufferPool.Return(Owner, old, clear: true);

        var added = source.Read(buffer, kept, buffer.Length - kept);
        copy?.Write(buffer, kept, added);
        size = kept + added;
        return buffer.AsSpan(0, size);
    }

    public void Dispose()
    {
        if (buffer is not null)
            KXCharBufferPool.Return(Owner, ref buffer, clear: true);
    }
}
