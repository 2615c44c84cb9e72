namespace MLib;

public static partial class StrSplitExts
{
    /// <summary>
    /// The field of <paramref name="large"/> that begins at <paramref name="start"/>, which moves on to the next one. A
    /// length below 0 says that there was none left before <paramref name="end"/>.
    /// </summary>
    public static KXRange GetNextToken(this string large, int end, char split, ref int start)
    {
        var first = start;
        // Behind a separator at the very end there is one more field.
        if (first > end || (first == end && (end == 0 || large[end - 1] != split)))
            return new(first, first - 1);
        var length = large.AsSpan(first, end - first).IndexOf(split);
        var last = length < 0 ? end : first + length;
        start = last < end || first == end ? last + 1 : end;
        return new(first, last);
    }

    public static bool IsSame(this string large, KXRange sub, string small)
    {
        Mini.ThrowNullIf(small, "程序编写错误, small不应该是NULL");
        return sub.ToSpan(large).SequenceEqual(small);
    }

    public static void TrimBegin(this string large, char[]? trims, ref int start)
    {
        while (start < large.Length && ContainsG(trims, large[start]))
            start++;
    }

    public static void TrimEnd(this string large, char[]? trims, int start, ref int end)
    {
        while (end > start && ContainsG(trims, large[end - 1]))
            end--;
    }

    public static bool ContainsG(this char[]? cs, char c) => CharSpanSplitCore.ContainsG(cs, c);

    /// <summary>One of the fields is this text. Trimming is for the ends of the whole text, not for those of each field.</summary>
    public static bool ContainsAsSub(this string large, char[]? trims, char split, string sub) =>
        CharSpanSplitCore.ContainsAsSub(large, trims, split, sub);

    /// <inheritdoc cref="ContainsAsSub(string, char[], char, string)"/>
    public static bool ContainsAsSub(this string large, char split, string sub) => large.ContainsAsSub(null, split, sub);

    /// <summary>The fields in a list that the caller disposes of; only the ends of the whole text are trimmed.</summary>
    public static KXPooledListT<string> TrimThenSplitNoGC(this string large, string owner, char[]? trims, char split) =>
        (trims is { Length: > 0 } ? large.Trim(trims) : large).SplitGPL(owner, split);
}
