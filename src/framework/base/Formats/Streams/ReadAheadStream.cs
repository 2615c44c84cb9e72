namespace MLib;

/// <summary>
/// Reads a stream on another thread, a little ahead of its reader, so that unpacking data and understanding it happen at
/// the same time.
/// </summary>
/// <param name="input">Taken over.</param>
public sealed class ReadAheadStream(Stream input) : KXInputStream
{
    private const string Owner = nameof(ReadAheadStream);
    private const int Size = 1 << 16;

    private byte[]? current, ahead;
    private int start, end;
    private Task<int>? pending;

    protected override int ReadInner(Span<byte> buffer)
    {
        if (start == end && !Next())
            return 0;
        var count = Math.Min(end - start, buffer.Length);
        current.AsSpan(start, count).CopyTo(buffer);
        start += count;
        return count;
    }

    protected override void DisposeInner()
    {
        // It still writes to a buffer that goes back. A failure doesn't matter any more.
        if (pending is not null)
            Task.WhenAny(pending).Wait();
        _ = pending?.Exception;
        input.Dispose();
        foreach (var buffer in new[] { current, ahead })
            if (buffer is not null)
                KXByteBufferPool.Return(Owner, buffer, clear: false);
    }

    private bool Next()
    {
        current ??= KXByteBufferPool.Rent(Owner, Size);
        ahead ??= KXByteBufferPool.Rent(Owner, Size);
        pending ??= Task.Run(Fill);
        (start, end) = (0, pending.GetAwaiter().GetResult());
        (current, ahead) = (ahead, current);
        if (end > 0)
            pending = Task.Run(Fill);
        return end > 0;
    }

    private int Fill() => input.ReadAtLeast(ahead.AsSpan(0, Size), Size, throwOnEndOfStream: false);
}
