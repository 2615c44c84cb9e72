namespace MLib;

public static partial class BufferFromPoolExt
{
    /// <summary>The used range in place.</summary>
    public static ReadOnlySpan<byte> ToSpan(this in BufferFromPool slice) => slice.Used;

    /// <summary>Fills the front of the span with the front of the slice, which has that much less then.</summary>
    public static int TakeFront(this ref BufferFromPool slice, Span<byte> destination)
    {
        var count = Math.Min(slice.Size, destination.Length);
        slice.Used[..count].CopyTo(destination);
        slice.Forward(count);
        return count;
    }

    public static T[] SliceG<T>(this T[]? array, int start) => array.AsSpan(start).ToArray();
    public static T[] SliceG<T>(this T[]? array, int start, int length) => array.AsSpan(start, length).ToArray();
}
