using System.Globalization;
using System.Text.RegularExpressions;

namespace MLib;

public static partial class StringExtensions
{
    /// <summary>The first letter large, all others small.</summary>
    public static string Capitalize(this string s) => s.Length == 0
        ? s
        : s[..1].ToUpper(CultureInfo.CurrentCulture) + s[1..].ToLower(CultureInfo.CurrentCulture);

    /// <summary>By code units, so that a surrogate pair comes out the wrong way round.</summary>
    public static string Reverse(this string val) => string.Create(val.Length, val, static (chars, text) =>
    {
        text.CopyTo(chars);
        chars.Reverse();
    });

    /// <summary>Removes characters wherever they are.</summary>
    public static string RemoveChars(this string s, params char[] chars) =>
        chars.Length == 0 ? s : string.Concat(s.Split(chars));

    /// <summary><see cref="RemoveChars"/>. As an extension it can't be reached: strings have a Replace of their own.</summary>
    public static string Replace(string s, params char[] chars) => s.RemoveChars(chars);

    /// <param name="direction">1 makes all slashes forward ones, 0 backslashes.</param>
    public static string ReverseSlash(this string val, int direction) => direction switch
    {
        0 => val.Replace('/', '\\'),
        1 => val.Replace('\\', '/'),
        _ => val,
    };

    /// <summary>Removes line breaks at both ends, and all full stops.</summary>
    public static string ReplaceLineFeeds(this string val) => OuterLineBreaksAndStops().Replace(val, "");

    public static string HtmlEncodeLiteG(this string html) =>
        html.Replace("<", "&lt;", StringComparison.Ordinal).Replace(">", "&gt;", StringComparison.Ordinal);

    /// <summary>As a field of a CSV file, in quotes.</summary>
    public static string ParseStringToCsv(this string? val) =>
        $"\"{val.GetEmptyStringIfNull().Replace("\"", "\"\"", StringComparison.Ordinal)}\"";

    public static string Format(this string value, object? arg0) => value.f0(arg0);

    /// <summary>Unlike <see cref="StrModifyExts.f0(string, object?[])"/> this formats without arguments too.</summary>
    public static string Format(this string value, params object?[] args) =>
        string.Format(CultureInfo.CurrentCulture, value, args);

    [GeneratedRegex(@"^[\r\n]+|\.|[\r\n]+$")]
    private static partial Regex OuterLineBreaksAndStops();
}
