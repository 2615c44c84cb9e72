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

/// <summary>
/// Cuts texts at a separator. Separators at the ends or side by side have empty tokens between them, and an empty text
/// is one empty token. What is to be trimmed goes from the ends of the whole text, not of each token.
/// </summary>
public static class CharSpanSplitCore
{
    /// <summary>Fills the given ranges and returns those that it needed. Tokens that don't fit are dropped.</summary>
    public static Span<KXRange> TrimThenSplitG(ReadOnlySpan<char> large, char[]? trims, char split, Span<KXRange> retSrc)
    {
        if (retSrc.IsEmpty)
            throw new AppCodeBugException("程序编写错误，TrimThenSplitG的ret长度为0");
        var start = trims is { Length: > 0 } ? large.Length - large.TrimStart(trims).Length : 0;
        var text = large[..(start + Trim(large, trims).Length)];
        var count = 0;
        // Tokens are short: looking at each character is faster here than a search for the next separator.
        for (var i = start; i < text.Length; i++)
        {
            if (text[i] != split)
                continue;
            retSrc[count++] = Range(start, i);
            if (count == retSrc.Length)
                return retSrc;
            start = i + 1;
        }
        retSrc[count++] = Range(start, text.Length);
        return retSrc[..count];
    }

    /// <summary>One of the tokens is this text.</summary>
    public static bool ContainsAsSub(ReadOnlySpan<char> large, char[]? trims, char split, string target)
    {
        Mini.ThrowNullIf(target, "程序编写错误, target不应该是NULL");
        var text = Trim(large, trims);
        foreach (var token in text.Split(split))
            if (text[token].SequenceEqual(target))
                return true;
        return false;
    }

    public static ReadOnlySpan<char> Trim(ReadOnlySpan<char> large, char[]? trims) =>
        trims is { Length: > 0 } ? large.Trim(trims) : large;

    public static bool ContainsG(char[]? cs, char c) => cs.AsSpan().Contains(c);

    private static KXRange Range(int start, int end) => start == end ? default : new(start, end);
}

/// <summary>Searches that take null for the empty text.</summary>
public static class CharSpanSimpleUtils
{
    public static bool ContainsG(this ReadOnlySpan<char> s, char c) => s.Contains(c);

    /// <summary>For strings too. The empty text is in every other.</summary>
    public static bool ContainsG(this ReadOnlySpan<char> str, ReadOnlySpan<char> sub) => str.IndexOf(sub) >= 0;

    public static bool ContainsG(this string? str, ReadOnlySpan<char> sub) => str.AsSpan().ContainsG(sub);
    public static bool PartOf(this ReadOnlySpan<char> sub, ReadOnlySpan<char> whole) => whole.ContainsG(sub);
    public static bool PartOf(this string? sub, ReadOnlySpan<char> whole) => whole.ContainsG(sub);
}
