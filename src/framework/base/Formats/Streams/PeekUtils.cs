namespace MLib;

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
