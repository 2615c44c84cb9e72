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
