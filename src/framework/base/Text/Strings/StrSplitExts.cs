using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace MLib;

/// <summary>Parts of texts: before and after something, and between separators.</summary>
public static class StrSplitExts
{
    // Left is what stands before the needle, right what stands behind it, where it occurs first or last. Without the
    // needle it is the whole text.

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LeftPart(this string? strVal, char needle) => Before(strVal, First(strVal, [needle]));

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LeftPart(this string? strVal, string needle) => Before(strVal, First(strVal, needle));

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? RightPart(this string? strVal, char needle) => After(strVal, First(strVal, [needle]), 1);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? RightPart(this string? strVal, string needle) => After(strVal, First(strVal, needle), needle.Length);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastLeftPart(this string? strVal, char needle) => Before(strVal, Last(strVal, [needle]));

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastLeftPart(this string? strVal, string needle) => Before(strVal, Last(strVal, needle));

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastRightPart(this string? strVal, char needle) => After(strVal, Last(strVal, [needle]), 1);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastRightPart(this string? strVal, string needle) => After(strVal, Last(strVal, needle), needle.Length);

    // The same under the names that most code knows.

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LeftPartG(this string? strVal, char needle) => strVal.LeftPart(needle);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LeftPartG(this string? strVal, string needle) => strVal.LeftPart(needle);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? RightPartG(this string? strVal, char needle) => strVal.RightPart(needle);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? RightPartG(this string? strVal, string needle) => strVal.RightPart(needle);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastLeftPartG(this string? strVal, char needle) => strVal.LastLeftPart(needle);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastLeftPartG(this string? strVal, string needle) => strVal.LastLeftPart(needle);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastRightPartG(this string? strVal, char needle) => strVal.LastRightPart(needle);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastRightPartG(this string? strVal, string needle) => strVal.LastRightPart(needle);

    /// <summary>Null without the needle.</summary>
    public static string? LeftPartIfHasG(this string? strVal, string needle) =>
        strVal.ContainsG(needle) ? strVal.LeftPart(needle) : null;

    /// <inheritdoc cref="LeftPartIfHasG"/>
    public static string? LastLeftPartIfHasG(this string? strVal, string needle) =>
        strVal.ContainsG(needle) ? strVal.LastLeftPart(needle) : null;

    /// <inheritdoc cref="LeftPartIfHasG"/>
    public static string? LastRightPartIfHasG(this string? strVal, string needle) =>
        strVal.ContainsG(needle) ? strVal.LastRightPart(needle) : null;

    /// <summary>The empty text without the needle.</summary>
    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastLeftPartOrEmpty(this string? strVal, char needle) =>
        strVal?[..Math.Max(strVal.LastIndexOf(needle), 0)];

    /// <summary>Both sides of the needle, or the text alone; nothing of null.</summary>
    public static string[] SplitOnFirst(this string? strVal, char needle) => Sides(strVal, First(strVal, [needle]), 1);

    /// <inheritdoc cref="SplitOnFirst(string?, char)"/>
    public static string[] SplitOnFirst(this string? strVal, string needle) =>
        Sides(strVal, First(strVal, needle), needle.Length);

    /// <inheritdoc cref="SplitOnFirst(string?, char)"/>
    public static string[] SplitOnLast(this string? strVal, char needle) => Sides(strVal, Last(strVal, [needle]), 1);

    /// <inheritdoc cref="SplitOnFirst(string?, char)"/>
    public static string[] SplitOnLast(this string? strVal, string needle) =>
        Sides(strVal, Last(strVal, needle), needle.Length);

    /// <summary>The last characters.</summary>
    [return: NotNullIfNotNull(nameof(str))]
    public static string? RightPart(this string? str, int size) => size < str.SafeLength() ? str![^size..] : str;

    /// <summary>Cuts characters off the end.</summary>
    public static string TrimEndG(this string str, int trimmed) => str[..^trimmed];

    /// <summary>Cuts another text out where it occurs first, as the thread's culture sees it.</summary>
    [return: NotNullIfNotNull(nameof(str))]
    public static string? RemoveFirst(this string? str, string? other)
    {
        if (str is null || other.NullOrEmpty())
            return str;
        var at = CultureInfo.CurrentCulture.CompareInfo.IndexOf(str, other, CompareOptions.None, out var length);
        return at < 0 ? str : str.Remove(at, length);
    }

    public static string? NullIfInvisiable(this string? str) => str.Visible() ? str : null;

    /// <summary>As in https://host:8080, of an address with a path.</summary>
    public static string GetUrlRoot(this string url) => new Uri(url).GetLeftPart(UriPartial.Authority);

    private static int First(string? text, ReadOnlySpan<char> needle) => text.AsSpan().IndexOf(needle);
    private static int Last(string? text, ReadOnlySpan<char> needle) => text.AsSpan().LastIndexOf(needle);
    private static string? Before(string? text, int at) => at < 0 ? text : text![..at];
    private static string? After(string? text, int at, int size) => at < 0 ? text : text![(at + size)..];

    private static string[] Sides(string? text, int at, int size) =>
        text is null ? TypeConstantsG.EmptyStringArray : at < 0 ? [text] : [text[..at], text[(at + size)..]];

    // A text has one field more than separators. With a maximum, which is 2 at least, the fields behind it are dropped,
    // not left in the last one.

    public static string[] SplitG(this string str, char split, int maxNeeded = int.MaxValue)
    {
        ArgumentNullException.ThrowIfNull(str);
        var most = Math.Max(maxNeeded, 2);
        var fields = str.Split(split, most == int.MaxValue ? most : most + 1);
        return fields.Length > most ? fields[..most] : fields;
    }

    public static string[] SplitNoGC(this string str, char split) => str.SplitG(split);

    public static List<string> SplitNoGC2List(this string str, char split, int maxNeeded = int.MaxValue) =>
        [.. str.SplitG(split, maxNeeded)];

    /// <summary>In a list that the caller disposes of.</summary>
    public static KXPooledListT<string> SplitGPL(this string str, string owner, char split, int maxNeeded = int.MaxValue)
    {
        ArgumentNullException.ThrowIfNull(str);
        var most = Math.Max(maxNeeded, 2);
        var fields = KXPooledList.CreateWithInitCap<string>(owner, Math.Min(str.AsSpan().Count(split) + 1, most));
        foreach (var field in str.AsSpan().Split(split))
        {
            if (fields.Count == most)
                break;
            fields.Add(str[field]);
        }
        return fields;
    }

    /// <summary>Reading them to the end gives back what they are kept in.</summary>
    public static KXPooledListT<string>.EnumHelper SplitGPLAsEnum(
        this string str, string owner, char split, int maxNeeded = int.MaxValue) =>
        str.SplitGPL(owner, split, maxNeeded).EnumAndDispose;

    /// <summary>Whole numbers; an empty field is 0, an empty text has none.</summary>
    public static List<int> SplitToIntGPL(this string str, char split, int maxNeeded = int.MaxValue)
    {
        ArgumentNullException.ThrowIfNull(str);
        var numbers = new List<int>();
        if (str.Length == 0)
            return numbers;
        // A field may be empty, a text that is one number may not.
        if (!str.Contains(split))
            return [int.Parse(str, CultureInfo.InvariantCulture)];
        foreach (var field in str.AsSpan().Split(split))
        {
            if (numbers.Count == Math.Max(maxNeeded, 2))
                break;
            var (start, length) = field.GetOffsetAndLength(str.Length);
            numbers.Add(new StrInStr(str, start, length).ToInt());
        }
        return numbers;
    }

    /// <summary>Where the fields are; an empty text has none.</summary>
    public static List<SubStringIndex> SplitEx(this string? str, char split, bool ignoreEmpty)
    {
        var fields = new List<SubStringIndex>();
        if (str.NullOrEmpty())
            return fields;
        foreach (var field in str.AsSpan().Split(split))
        {
            var (start, length) = field.GetOffsetAndLength(str.Length);
            if (length > 0 || !ignoreEmpty)
                fields.Add(new(start, length));
        }
        return fields;
    }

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

/// <summary>Where a part of a text begins and how long it is.</summary>
public sealed record SubStringIndex(int StartIndex, int Length)
{
    /// <summary>Behind the last character.</summary>
    public int EndIndex => StartIndex + Length;

    public string Take(string str) => str.Substring(StartIndex, Length);
    public override string ToString() => $"[{StartIndex}, {EndIndex})";
}
