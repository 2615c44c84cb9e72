/*
 * Reads pooled buffers in place and copies ranges of arrays.
 */
namespace MLib;

public static partial class BufferFromPoolExt
{
    /// <summary>The used range in place.</summary>
    public static ReadOnlySpan<byte> ToSpan(this in BufferFromPool slice) => slice.Used;

    /// <summary>
    /// A null array counts as empty: start 0 gives an empty array, another start throws.
    /// </summary>
    public static T[] SliceG<T>(this T[]? array, int start) => array.AsSpan(start).ToArray();
    public static T[] SliceG<T>(this T[]? array, int start, int length) => array.AsSpan(start, length).ToArray();
}
