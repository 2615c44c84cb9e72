using System.Buffers;

namespace MLib;

/// <summary><see cref="CharSpanSplitCore"/> for strings, and what else helps with spans.</summary>
public static class CharSpanSplitUtils
{
    public static Span<KXRange> SplitG(this string large, char split, Span<KXRange> retSrc) =>
        large.TrimThenSplitG(null, split, retSrc);

    public static Span<KXRange> SplitG(this ReadOnlySpan<char> large, char split, Span<KXRange> retSrc) =>
        CharSpanSplitCore.TrimThenSplitG(large, null, split, retSrc);

    /// <param name="sseSpan">Gets the tokens with their text.</param>
    public static Span<KXStringSlice> SplitG(
        this string large, char split, Span<KXRange> retSrc, Span<KXStringSlice> sseSpan) =>
        SubStringUtils.ToEx(large.SplitG(split, retSrc), large, sseSpan);

    public static Span<KXRange> TrimThenSplitG(this string large, char[]? trims, char split, Span<KXRange> retSrc) =>
        CharSpanSplitCore.TrimThenSplitG(SubStringUtils.NotNull(large), trims, split, retSrc);

    /// <summary>No extension: arrays would become spans for it and lose the ToList that they have.</summary>
    public static List<T> ToList<T>(Span<T> span) => [.. span];

    public static T[] CombineG<T>(this ReadOnlySpan<T> front, ReadOnlySpan<T> end) => [.. front, .. end];
    public static T[] CombineG<T>(this Span<T> front, ReadOnlySpan<T> end) => [.. front, .. end];
    public static ReadOnlySpan<T> ReadonlyG<T>(this Span<T> span) => span;

    public static void Return<T>(this ArrayPool<T> ap, ref T[]? buf, bool clear)
    {
        if (buf is not null)
            ap.Return(buf, clear);
        buf = null;
    }
}
