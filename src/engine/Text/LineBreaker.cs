/*
 * Splits measured letters into lines that fit a width and stacks them downwards. Break asks
 * EndOfLine for one line after another, each beginning where the last ended, so no letter is lost
 * or taken twice. EndOfLine remembers the last place where IsChance allows a break and returns to
 * it once a visible letter no longer fits.
 */
namespace Engine;

/// <summary>Lines end between words, and between Chinese characters but for punctuation.</summary>
internal static class LineBreaker
{
    private const string NeverFirst = "，。、；：？！）】》」』〉〕］｝”’…—～·％‰℃,.;:?!)]}>%°";
    private const string NeverLast = "（【《「『〈〔［｛“‘([{<￥$#";

    /// <summary>Fills <paramref name="lines"/> for letters that are drawn at <paramref name="scale"/> times their size.</summary>
    public static void Break(ReadOnlySpan<Letter> letters, in TextStyle style, float width, float scale, List<TextLine> lines)
    {
        lines.Clear();
        var top = 0f;
        var size = style.Size;
        var first = 0;
        // Runs once even for an empty text, which so gets one line of the style's height.
        do
        {
            var end = EndOfLine(letters, first, width / scale + 0.01f);
            var right = 0f;
            for (var i = first; i < end; i++)
            {
                size = i == first ? letters[i].Size : MathF.Max(size, letters[i].Size);
                // Spaces at the end don't count towards the width.
                if (letters[i].IsVisible)
                    right = letters[i].End - letters[first].X;
            }
            lines.Add(new(first, end - first, right * scale, top, size * style.LineHeight * scale));
            top = lines[^1].Bottom;
            first = end;
        }
        while (first < letters.Length);
        // "a\n" gives two lines, the second empty and as high as the size before it asks.
        if (letters.Length > 0 && letters[^1].Character == '\n')
            lines.Add(new(first, 0, 0, top, size * style.LineHeight * scale));
    }

    private static int EndOfLine(ReadOnlySpan<Letter> letters, int first, float room)
    {
        var lastChance = first;
        for (var i = first; i < letters.Length; i++)
        {
            if (letters[i].Character == '\n')
                return i + 1;
            // A line takes at least one letter, however narrow the room, or Break would never end.
            if (i == first)
                continue;
            if (IsChance(letters[i - 1].Character, letters[i].Character))
                lastChance = i;
            // With room 4 and letters of width 1, "ab cde" overflows at d and breaks before c; a
            // word without a chance is cut at the letter itself.
            if (letters[i].IsVisible && letters[i].End - letters[first].X > room)
                return lastChance > first ? lastChance : i;
        }
        return letters.Length;
    }

    private static bool IsChance(char before, char after)
    {
        if (char.IsWhiteSpace(after) || char.IsLowSurrogate(after))
            return false;
        if (char.IsWhiteSpace(before))
            return true;
        // Must come before the next test, whose ranges include much of this punctuation.
        if (NeverFirst.Contains(after) || NeverLast.Contains(before))
            return false;
        return NeedsNoSpace(before) || NeedsNoSpace(after) || (before == '-' && char.IsLetter(after));
    }

    /// <summary>Chinese, Japanese and Korean signs with their punctuation, and all beyond the first plane.</summary>
    private static bool NeedsNoSpace(char c) => c
        is >= '\u2E80' and <= '\uD7A3' or >= '\uD800' and <= '\uDFFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFE30' and <= '\uFE4F' or >= '\uFF00' and <= '\uFFEF';
}
