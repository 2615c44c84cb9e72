namespace KXFrameWork.Scut.Inner;

/// <summary>A stream that has the bytes again that somebody looked at.</summary>
internal sealed class RereadStream(byte[] seen, Stream rest) : KXInputStream
{
    private int taken;

    protected override int ReadInner(Span<byte> buffer)
    {
        if (taken == seen.Length)
            return rest.Read(buffer);
        var count = Math.Min(buffer.Length, seen.Length - taken);
        seen.AsSpan(taken, count).CopyTo(buffer);
        taken += count;
        return count;
    }

    protected override void DisposeInner() => rest.Dispose();
}
