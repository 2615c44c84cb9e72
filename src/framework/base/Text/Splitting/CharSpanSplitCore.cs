namespace MLib;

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
