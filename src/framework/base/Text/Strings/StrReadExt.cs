using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace MLib;

/// <summary>Questions about texts. Null is a text that has nothing; comparisons go by code units if they don't say otherwise.</summary>
public static partial class StrReadExt
{
    /// <summary>Whether there is something to read: neither null nor only white space.</summary>
    public static bool Visible([NotNullWhen(true)] this string? msg) => !string.IsNullOrWhiteSpace(msg);

    public static bool InVisible([NotNullWhen(false)] this string? msg) => string.IsNullOrWhiteSpace(msg);
    public static bool NullOrWhiteSpace([NotNullWhen(false)] this string? value) => string.IsNullOrWhiteSpace(value);
    public static bool NullOrEmpty([NotNullWhen(false)] this string? msg) => string.IsNullOrEmpty(msg);
    public static bool NotEmpty([NotNullWhen(true)] this string? msg) => !string.IsNullOrEmpty(msg);
    public static int SafeLength(this string? str) => str?.Length ?? 0;

    public static bool StartsWithG([NotNullWhen(true)] this string? a, string? b) =>
        a is not null && b is not null && a.StartsWith(b, StringComparison.Ordinal);

    public static bool StartsWithG([NotNullWhen(true)] this string? a, char b) => a is not null && a.StartsWith(b);

    public static bool EndsWithG([NotNullWhen(true)] this string? a, string? b) =>
        a is not null && b is not null && a.EndsWith(b, StringComparison.Ordinal);

    public static bool EndsWithG([NotNullWhen(true)] this string? a, char b) => a is not null && a.EndsWith(b);

    /// <summary>White space may follow the character.</summary>
    public static bool EndsWithIgnoreEmpty([NotNullWhen(true)] this string? str, char c) =>
        str.EndsWithIgnoreEmptyAndRemove(c, out _);

    public static bool EqualsIgnoreCase(this string? value, string? other) =>
        CultureInfo.CurrentCulture.CompareInfo.Compare(value, other, CompareOptions.IgnoreCase) == 0;

    public static int CompareOrdinalG(this string? str1, string? str2) => string.CompareOrdinal(str1, str2);

    /// <summary>Compares the keys.</summary>
    public static int CompareOrdinalG<T>(this KeyValuePair<string, T> x, KeyValuePair<string, T> y) =>
        string.CompareOrdinal(x.Key, y.Key);

    /// <summary>Compares the first items.</summary>
    public static int CompareOrdinalG<T>(this KXTuple<string, T> x, KXTuple<string, T> y) =>
        string.CompareOrdinal(x.Item1, y.Item1);

    /// <summary>Puts quotes around a text that has none.</summary>
    public static string AddDoubleQuoteIf(this string? file) => file is ['"'] or ['"', .., '"'] ? file : $"\"{file}\"";

    /// <summary>Characters that don't fit a byte.</summary>
    public static bool ContainsUnicode([NotNullWhen(true)] this string? str) => str.AsSpan().ContainsAnyExceptInRange('\0', '\xFF');

    public static bool IsDigitalG(this string? str, bool nullAsZero = false) =>
        str is null ? nullAsZero : !str.AsSpan().ContainsAnyExceptInRange('0', '9');

    public static bool IsAllEngSmallLetters(this string s) => !s.AsSpan().ContainsAnyExceptInRange('a', 'z');

    /// <summary>3 to 20 letters and digits, with single marks between or behind them.</summary>
    public static bool IsValidUserName(this string userName) => ValidUserNameRegEx().IsMatch(userName);

    /// <summary>Removes a text wherever it occurs, and tells whether it did.</summary>
    public static bool RemoveChar(this string str, string c, out string newStr)
    {
        newStr = str.Replace(c, "", StringComparison.Ordinal);
        return newStr.Length != str.Length;
    }

    [GeneratedRegex(@"^(?=.{3,20}\z)([A-Za-z0-9][._-]?)*\z")]
    private static partial Regex ValidUserNameRegEx();
}

public static class StringExtsH
{
    public static string AddG(this string? s1, string? s2) => string.Concat(s1, s2);
    public static string AddG(this string? s1, string? s2, string? s3) => string.Concat(s1, s2, s3);

    /// <summary>Numbers are written the same under every culture.</summary>
    public static string AddG(this string? first, params object?[] str)
    {
        var writer = StringWriterThreadStatic.Allocate();
        writer.Write(first);
        foreach (var one in str)
            writer.Write(one);
        return StringWriterThreadStatic.ReturnAndFree(writer);
    }

    /// <summary>Builds in the caller's builder, whose old content goes; values are written as their type does by itself.</summary>
    public static string AddG(this string? first, StringBuilder sb, params object?[] str)
    {
        sb.Clear().Append(first);
        foreach (var one in str)
            sb.Append(one);
        return sb.ToString();
    }

    public static string JoinGEx(this IEnumerable<string?> strs, string? s) => string.Join(s, strs);
    public static string JoinGEx(this IEnumerable<string?> strs, StringBuilder sb, string? s) =>
        sb.Clear().AppendJoin(s, strs).ToString();
}
