using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace MLib;

/// <summary>Extensions of strings for daily work.</summary>
public static partial class StringExtensions
{
    private static readonly CompareInfo invariant = CultureInfo.InvariantCulture.CompareInfo;

    // What is no such number is 0, or the default that the caller gives.

    public static int ToInt32(this string? value) => value.SafeToInt32(0);
    public static uint ToUInt32(this string? value) => value.SafeToUInt32(0);

    public static int SafeToInt32(this string? value, int defaultValue) =>
        int.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : defaultValue;

    public static uint SafeToUInt32(this string? value, uint defaultValue) =>
        uint.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : defaultValue;

    public static long ToInt64(this string? value) =>
        long.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : 0;

    public static short ToInt16(this string? value) =>
        short.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : (short)0;

    public static decimal ToDecimal(this string? value) =>
        decimal.TryParse(value, NumberStyles.Number, CultureInfo.CurrentCulture, out var number) ? number : 0;

    /// <summary>True, yes, t or y; false, no, f or n; everything else is an error.</summary>
    public static bool ToBoolean(this string? value)
    {
        if (value.InVisible())
            throw new ArgumentException("value");
        return value.ToLower(CultureInfo.CurrentCulture).Trim() switch
        {
            "true" or "yes" or "t" or "y" => true,
            "false" or "no" or "f" or "n" => false,
            _ => throw new ArgumentException("Invalid boolean"),
        };
    }

    /// <summary>Any way of writing a whole number counts, 1,000 and (7) too.</summary>
    public static bool IsInteger(this string? val) => int.TryParse(val, NumberStyles.Any, CultureInfo.InvariantCulture, out _);

    /// <inheritdoc cref="IsInteger"/>
    public static bool IsNumeric(this string? val) => double.TryParse(val, NumberStyles.Any, CultureInfo.InvariantCulture, out _);

    public static bool IsDateTime(this string? data, string dateFormat) =>
        DateTime.TryParseExact(data, dateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out _);

    /// <summary>Each part as a value, made when it is read.</summary>
    public static IEnumerable<T> SplitTo<T>(this string str, params char[] separator) where T : IConvertible =>
        str.SplitTo<T>(StringSplitOptions.None, separator);

    /// <inheritdoc cref="SplitTo{T}(string, char[])"/>
    public static IEnumerable<T> SplitTo<T>(this string str, StringSplitOptions options, params char[] separator)
        where T : IConvertible =>
        str.Split(separator, options).Select(one => (T)Convert.ChangeType(one, typeof(T), CultureInfo.CurrentCulture));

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

    // Case is ignored as the invariant culture sees it.

    public static bool StartsWithIgnoreCase(this string val, string prefix)
    {
        ThrowIfNull(val, nameof(val));
        ThrowIfNull(prefix, nameof(prefix));
        return invariant.IsPrefix(val, prefix, CompareOptions.IgnoreCase);
    }

    public static bool StartsWithIgnoreCaseG(this string val, string prefix) => val.StartsWithIgnoreCase(prefix);

    public static bool EndsWithIgnoreCase(this string val, string suffix)
    {
        ThrowIfNull(val, nameof(val));
        ThrowIfNull(suffix, nameof(suffix));
        return invariant.IsSuffix(val, suffix, CompareOptions.IgnoreCase);
    }

    public static bool DoesNotStartWith(this string? val, string? prefix) =>
        val is null || prefix is null || !invariant.IsPrefix(val, prefix);

    public static bool DoesNotEndWith(this string? val, string? suffix) =>
        val is null || suffix is null || !invariant.IsSuffix(val, suffix);

    [return: NotNullIfNotNull(nameof(val))]
    public static string? RemovePrefix(this string? val, string prefix, bool ignoreCase = true) =>
        val.NotEmpty() && HasPrefix(val, prefix, ignoreCase, out var length) ? val[length..] : val;

    /// <summary>Null, not the text, when it doesn't end so.</summary>
    public static string? RemoveSuffix(this string? val, string suffix, bool ignoreCase = true) =>
        val.NotEmpty() && HasSuffix(val, suffix, ignoreCase, out var length) ? val[..^length] : null;

    /// <summary>The empty text stays empty.</summary>
    [return: NotNullIfNotNull(nameof(val))]
    public static string? AppendSuffixIfMissing(this string? val, string suffix, bool ignoreCase = true) =>
        val.NullOrEmpty() || HasSuffix(val, suffix, ignoreCase, out _) ? val : val + suffix;

    /// <inheritdoc cref="AppendSuffixIfMissing"/>
    [return: NotNullIfNotNull(nameof(val))]
    public static string? AppendPrefixIfMissing(this string? val, string prefix, bool ignoreCase = true) =>
        val.NullOrEmpty() || HasPrefix(val, prefix, ignoreCase, out _) ? val : prefix + val;

    /// <param name="length">Of what was found, which may be written with more or fewer characters.</param>
    private static bool HasPrefix(string val, string prefix, bool ignoreCase, out int length)
    {
        if (ignoreCase)
            return invariant.IsPrefix(val, prefix, CompareOptions.IgnoreCase, out length);
        length = prefix.Length;
        return val.StartsWithG(prefix);
    }

    /// <inheritdoc cref="HasPrefix"/>
    private static bool HasSuffix(string val, string suffix, bool ignoreCase, out int length) => ignoreCase
        ? invariant.IsSuffix(val, suffix, CompareOptions.IgnoreCase, out length)
        : CultureInfo.CurrentCulture.CompareInfo.IsSuffix(val, suffix, CompareOptions.None, out length);

    private static void ThrowIfNull([NotNull] string? text, string name)
    {
        if (text is null)
            throw new ArgumentNullException(name, name + " parameter is null");
    }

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

    /// <param name="stringToMatch">A regular expression; case is ignored.</param>
    public static int CountOccurrences(this string val, string stringToMatch) =>
        Regex.Count(val, stringToMatch, RegexOptions.IgnoreCase);

    /// <summary>Letters and spaces, of any alphabet.</summary>
    public static bool IsAlpha([NotNullWhen(true)] this string? val) => val.NotEmpty() && WithoutSpaces(val).All(char.IsLetter);

    /// <inheritdoc cref="IsAlpha"/>
    public static bool IsAlphaNumeric([NotNullWhen(true)] this string? val) =>
        val.NotEmpty() && WithoutSpaces(val).All(char.IsLetterOrDigit);

    public static bool IsEmailAddress(this string email) => Email().IsMatch(email);

    /// <summary>A scheme and a port may stand around the address, and other texts beside it.</summary>
    public static bool IsValidIPv4([NotNullWhen(true)] this string? val) => val.NotEmpty() && IPv4().IsMatch(val);

    private static string WithoutSpaces(string val) => val.Trim().Replace(" ", "", StringComparison.Ordinal);

    [GeneratedRegex(@"^[a-zA-Z][\w\.-]*[a-zA-Z0-9]@[a-zA-Z0-9][\w\.-]*[a-zA-Z0-9]\.[a-zA-Z][a-zA-Z\.]*[a-zA-Z]$")]
    private static partial Regex Email();

    [GeneratedRegex(
        @"(?:^|\s)([a-z]{3,6}(?=://))?(://)?((?:25[0-5]|2[0-4]\d|[01]?\d\d?)\.(?:25[0-5]|2[0-4]\d|[01]?\d\d?)\.(?:25[0-5]|2[0-4]\d|[01]?\d\d?)\.(?:25[0-5]|2[0-4]\d|[01]?\d\d?))(?::(\d{2,5}))?(?:\s|$)")]
    private static partial Regex IPv4();

    /// <summary>As a parameter of an address.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? UrlEncodeG(this string? text, bool upperCase = false)
    {
        if (text.NullOrEmpty())
            return text;
        var escaped = StringBuilderByAP.Create("UrlEncodeG");
        escaped.AppendURLEncoded(text, UrlEscaping.Parameter, upperCase);
        return escaped.ToStringAndDispose();
    }

    /// <summary>Null for the empty text.</summary>
    public static string? UrlDecodeG(this string? text)
    {
        if (text.NullOrEmpty())
            return null;
        var bytes = new byte[text.Length];
        var size = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '%')
            {
                bytes[size++] = byte.Parse(text.AsSpan(i + 1, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
                i += 2;
            }
            else
                bytes[size++] = (byte)(text[i] == '+' ? ' ' : text[i]);
        }
        return bytes.FromUtf8BytesG(0, size);
    }

    /// <summary>An address as it stands in a URL: in brackets if it is of version 6.</summary>
    public static string AddBracketsToIpV6If(this string ip) => ip.Contains(':') ? "[" + ip + "]" : ip;

    public static string CreateHashSha256(this string? val) => SHA256.HashData(Hashed(val)).ToHex(isA: false);
    public static string CreateHashSha512(this string? val) => SHA512.HashData(Hashed(val)).ToHex(isA: false);

    /// <summary>For short texts that this device alone is to read.</summary>
    /// <param name="key">The name of a key pair, which is made at the first use.</param>
    public static string Encrypt(this string stringToEncrypt, string key)
    {
        using var pair = DeviceKeys.Open(key);
        return BitConverter.ToString(pair.Encrypt(stringToEncrypt.ToUtf8BytesG(), RSAEncryptionPadding.OaepSHA256));
    }

    public static string Decrypt(this string stringToDecrypt, string key)
    {
        using var pair = DeviceKeys.Open(key);
        var bytes = Convert.FromHexString(stringToDecrypt.RemoveChars('-'));
        return pair.Decrypt(bytes, RSAEncryptionPadding.OaepSHA256).FromUtf8BytesG();
    }

    private static byte[] Hashed(string? val) => val.NullOrEmpty() ? throw new ArgumentException("val") : val.ToBytes();
}

/// <summary>Key pairs that stay on this device, each in a file that only its user may read.</summary>
internal static class DeviceKeys
{
    private const int Bits = 2048;

    public static RSA Open(string name)
    {
        var folder = Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            "KXFrameWork", "Keys");
        var file = Path.Combine(folder, name.MD5ShortGSmall() + ".pem");
        if (!File.Exists(file))
        {
            Directory.CreateDirectory(folder);
            Make(file);
        }
        var pair = RSA.Create();
        pair.ImportFromPem(File.ReadAllText(file));
        return pair;
    }

    private static void Make(string file)
    {
        using var pair = RSA.Create(Bits);
        var draft = $"{file}.{Guid.NewGuid():N}";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var writer = new StreamWriter(draft, options))
            writer.Write(pair.ExportPkcs8PrivateKeyPem());
        try
        {
            File.Move(draft, file);
        }
        catch (IOException) when (File.Exists(file))
        {
            // Another program was faster, and its key counts.
            File.Delete(draft);
        }
    }
}
