using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace MLib;

public static partial class StringExtensions
{
    public static bool IsNull([NotNullWhen(false)] this string? val) => val is null;
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? val) => string.IsNullOrEmpty(val);

    // These trim.

    public static string GetEmptyStringIfNull(this string? val) => val?.Trim() ?? "";
    public static string? GetNullIfEmptyString(this string? myValue) => myValue.GetDefaultIfEmpty(null);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? GetDefaultIfEmpty(this string? myValue, string? defaultValue) =>
        myValue.Visible() ? myValue.Trim() : defaultValue;

    public static bool IsMinLength([NotNullWhen(true)] this string? val, int minCharLength) => val?.Length >= minCharLength;
    public static bool IsMaxLength([NotNullWhen(true)] this string? val, int maxCharLength) => val?.Length <= maxCharLength;
    public static bool IsLength([NotNullWhen(true)] this string? val, int minCharLength, int maxCharLength) =>
        val.IsMinLength(minCharLength) && val.IsMaxLength(maxCharLength);

    public static int? GetLength(this string? val) => val?.Length;
    public static char? FirstCharacter(this string? val) => val is [var first, ..] ? first : null;
    public static char? LastCharacter(this string? val) => val is [.., var last] ? last : null;

    public static string Left(this string? val, int length) => val.ThrowIfShorter(length)[..length];
    public static string Right(this string? val, int length) => val.ThrowIfShorter(length)[^length..];

    /// <summary>Three dots stand for what is cut off; <see cref="TruncateG"/> has none.</summary>
    public static string Truncate(this string? s, int maxLength) =>
        maxLength > 0 && s.SafeLength() > maxLength ? s.TruncateG(maxLength) + "..." : s.TruncateG(maxLength);

    public static string TruncateG(this string? s, int maxLength) =>
        maxLength < 1 || s is null ? "" : s.Length > maxLength ? s[..maxLength] : s;

    public static int GetByteSize(this string val, Encoding encoding)
    {
        ArgumentNullException.ThrowIfNull(val);
        ArgumentNullException.ThrowIfNull(encoding);
        return encoding.GetByteCount(val);
    }

    /// <summary>Two bytes for each character, the lower one first.</summary>
    public static byte[] ToBytes(this string val)
    {
        ArgumentNullException.ThrowIfNull(val);
        return MemoryMarshal.AsBytes(val.AsSpan()).ToArray();
    }

    /// <summary>What a reader takes for one character can be several.</summary>
    public static IEnumerable<string> ToTextElements(this string val)
    {
        ArgumentNullException.ThrowIfNull(val);
        var elements = StringInfo.GetTextElementEnumerator(val);
        while (elements.MoveNext())
            yield return elements.GetTextElement();
    }

    private static string ThrowIfShorter(this string? val, int length)
    {
        if (val.NullOrEmpty())
            throw new ArgumentNullException(nameof(val));
        if (length < 0 || length > val.Length)
            throw new ArgumentOutOfRangeException(
                nameof(length), "length cannot be higher than total string length or less than 0");
        return val;
    }
}
