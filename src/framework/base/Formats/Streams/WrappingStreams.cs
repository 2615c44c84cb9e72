using System.Security.Cryptography;

namespace MLib;

/// <summary>One stream after the other, as one. A read is short only at the end of the last.</summary>
/// <param name="keepOpen">Otherwise each is disposed of when it has ended; those that are left never are.</param>
public sealed class ConcatenatedStream(IEnumerable<Stream> streams, bool keepOpen) : KXInputStream
{
    private readonly Queue<Stream> left = new(streams);

    public ConcatenatedStream(Stream s0, Stream s1, bool keepOpen) : this([s0, s1], keepOpen) { }

    protected override int ReadInner(Span<byte> buffer)
    {
        var sum = 0;
        while (sum < buffer.Length && left.TryPeek(out var first))
        {
            var count = first.Read(buffer[sum..]);
            sum += count;
            if (count > 0)
                continue;
            left.Dequeue();
            if (!keepOpen)
                first.Dispose();
        }
        return sum;
    }
}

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

public static class MaxLenStreamExt
{
    /// <summary>The next so many bytes of a stream.</summary>
    public static MaxLenStream Left(this Stream s, long maxLen) => MaxLenStream.CreateBySize(s, maxLen);
}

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

/// <summary>Gives a hash all bytes that are read through it, and at its end those that nobody wanted.</summary>
/// <param name="input">Taken over.</param>
public sealed class HashingStream(Stream input, IncrementalHash hash) : KXInputStream
{
    protected override int ReadInner(Span<byte> buffer)
    {
        var count = input.Read(buffer);
        hash.AppendData(buffer[..count]);
        return count;
    }

    protected override void DisposeInner()
    {
        Span<byte> rest = stackalloc byte[256];
        while (ReadInner(rest) > 0) { }
        input.Dispose();
    }
}

public static class PeekUtils
{
    /// <summary>
    /// Looks at the first bytes of a stream, fewer only if it ends before, and puts a stream in its place that still has them.
    /// </summary>
    public static int Do(ref Stream stream, byte[] buffer, int offset, int count, bool keepOpen)
    {
        var seen = stream.ReadAtLeast(buffer.AsSpan(offset, count), count, throwOnEndOfStream: false);
        if (seen > 0)
            stream = new ConcatenatedStream(new MemoryStream(buffer.SliceG(offset, seen)), stream, keepOpen);
        return seen;
    }
}
