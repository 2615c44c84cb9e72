/*
 * Cuts a text at the first or last occurrence of a needle, and cuts pieces off its end. The cuts
 * at a needle mostly take two steps: First or Last finds the position, -1 if there is none, then
 * Before, After or Sides slices there. The names ending in G forward to the plain ones, and the
 * IfHasG ones ask ContainsG first, so that a missing needle can be told from a cut. RemoveFirst
 * stands apart, since it compares by culture while First and Last compare character by character.
 * No state is kept between calls.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace MLib;

/// <summary>Parts of texts: before and after something, and between separators.</summary>
public static partial class StrSplitExts
{
    // Left is what stands before the needle, right what stands behind it, where it occurs first or last. Without the
    // needle it is the whole text.

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LeftPart(this string? strVal, char needle) => Before(strVal, First(strVal, [needle]));

    /// <summary>
    /// The needle is matched as a whole: "a::b:c" with "::" gives "a", and a single ':' does not
    /// count.
    /// </summary>
    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LeftPart(this string? strVal, string needle) => Before(strVal, First(strVal, needle));

    /// <summary>
    /// Later needles stay in the result: "a=b=c" with '=' gives "b=c". The 1 passed on is the
    /// length of a needle of one character.
    /// </summary>
    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? RightPart(this string? strVal, char needle) => After(strVal, First(strVal, [needle]), 1);

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? RightPart(this string? strVal, string needle) => After(strVal, First(strVal, needle), needle.Length);

    /// <summary>
    /// Earlier needles stay in the result: "a.b.c" with '.' gives "a.b", where LeftPart gives "a".
    /// </summary>
    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastLeftPart(this string? strVal, char needle) => Before(strVal, Last(strVal, [needle]));

    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastLeftPart(this string? strVal, string needle) => Before(strVal, Last(strVal, needle));

    /// <summary>
    /// "a.b.c" with '.' gives "c". A text that ends with the needle gives the empty text, not the
    /// whole one.
    /// </summary>
    [return: NotNullIfNotNull(nameof(strVal))]
    public static string? LastRightPart(this string? strVal, char needle) => After(strVal, Last(strVal, [needle]), 1);

    /// <summary>
    /// Occurrences may overlap: in "aaa" the needle "aa" is first at 0 and last at 1, so this gives
    /// the empty text where RightPart gives "a".
    /// </summary>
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
        // Neither case leaves anything to cut, so the same text goes back.
        if (str is null || other.NullOrEmpty())
            return str;
        // The match may be longer or shorter than the other text, because a culture can treat an
        // accented letter and a letter with a combining accent as equal. So the length found is
        // used, not other.Length.
        var at = CultureInfo.CurrentCulture.CompareInfo.IndexOf(str, other, CompareOptions.None, out var length);
        return at < 0 ? str : str.Remove(at, length);
    }

    /// <summary>
    /// Goes by Visible alone, so that a caller can put a default behind it with ??.
    /// </summary>
    public static string? NullIfInvisiable(this string? str) => str.Visible() ? str : null;

    /// <summary>As in https://host:8080, of an address with a path.</summary>
    public static string GetUrlRoot(this string url) => new Uri(url).GetLeftPart(UriPartial.Authority);

    /// <summary>
    /// A null text becomes an empty span here, in which a needle of one character or more is not
    /// found.
    /// </summary>
    private static int First(string? text, ReadOnlySpan<char> needle) => text.AsSpan().IndexOf(needle);
    /// <summary>
    /// Searches from the end, but the position still counts from the start, so the same slicing
    /// fits both searches.
    /// </summary>
    private static int Last(string? text, ReadOnlySpan<char> needle) => text.AsSpan().LastIndexOf(needle);
    /// <summary>
    /// The test for -1 must come before the slice, which would throw. It also catches a null text,
    /// which is then returned as null.
    /// </summary>
    private static string? Before(string? text, int at) => at < 0 ? text : text![..at];
    /// <summary>
    /// Skips the needle itself: "k=v" has it at 1 with size 1, so the slice begins at 2. A needle
    /// at the very end makes the slice begin at the length, which is allowed and empty.
    /// </summary>
    private static string? After(string? text, int at, int size) => at < 0 ? text : text![(at + size)..];

    /// <summary>
    /// Null is tested first, since it also arrives with -1 and would otherwise become an array
    /// holding null. "a=b=c" becomes "a" and "b=c" with First, "a=b" and "c" with Last.
    /// </summary>
    private static string[] Sides(string? text, int at, int size) =>
        text is null ? TypeConstantsG.EmptyStringArray : at < 0 ? [text] : [text[..at], text[(at + size)..]];
}
