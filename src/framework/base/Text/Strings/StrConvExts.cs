using System.Buffers;
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Text;

namespace MLib;

/// <summary>Texts as bytes, digests and dates, and back.</summary>
public static class StrConvExts
{
    public static byte[] ToUtf8BytesG(this string value) => Encoding.UTF8.GetBytes(value);

    /// <summary>Characters that ASCII doesn't have become question marks.</summary>
    public static byte[] ToAsciiBytesG(this string value) => Encoding.ASCII.GetBytes(value);

    [return: NotNullIfNotNull(nameof(bytes))]
    public static string? FromUtf8BytesG(this byte[]? bytes) => bytes is null ? null : Encoding.UTF8.GetString(bytes);

    [return: NotNullIfNotNull(nameof(bytes))]
    public static string? FromUtf8BytesG(this byte[]? bytes, int offset, int size) =>
        bytes is null ? null : Encoding.UTF8.GetString(bytes, offset, size);

    /// <summary>The rest of the stream, which stays open.</summary>
    public static string FromUtf8BytesG(this Stream stream) => stream.ReadToEnd().FromUtf8BytesG();

    [return: NotNullIfNotNull(nameof(bytes))]
    public static string? FromAsciiBytesG(this byte[]? bytes, int offset, int size) =>
        bytes is null ? null : Encoding.ASCII.GetString(bytes, offset, size);

    [return: NotNullIfNotNull(nameof(bytes))]
    public static string? FromDefaultEncodingBytesG(this byte[]? bytes) =>
        bytes is null ? null : Encoding.Default.GetString(bytes);

    /// <summary>Puts the length in front, the least significant byte first.</summary>
    public static byte[] ToNetBytesG(this byte[] buff)
    {
        var framed = new byte[sizeof(int) + buff.Length];
        BinaryPrimitives.WriteInt32LittleEndian(framed, buff.Length);
        buff.CopyTo(framed, sizeof(int));
        return framed;
    }

    public static byte[] ToNetStringBytesG(this int l) => l.ToString(CultureInfo.InvariantCulture).ToUtf8BytesG().ToNetBytesG();

    /// <param name="isA">Upper-case digits.</param>
    public static string ToHex(this byte[] data, bool isA = true) => data.ToHex(0, data.Length, isA);

    /// <inheritdoc cref="ToHex(byte[], bool)"/>
    public static string ToHex(this byte[] data, int offset, int size, bool isA = true) =>
        isA ? Convert.ToHexString(data, offset, size) : Convert.ToHexStringLower(data, offset, size);

    /// <summary>As in 90-01-50-98 and so on; <see cref="MD5G"/> has no dashes.</summary>
    public static string MD5(this string str) => BitConverter.ToString(str.ToUtf8BytesG().MD5Bin());

    /// <inheritdoc cref="ToHex(byte[], bool)"/>
    public static string MD5G(this string str, bool isA = true) => str.ToUtf8BytesG().MD5Bin().ToHex(isA);

    public static byte[] MD5Bin(this byte[] data) => System.Security.Cryptography.MD5.HashData(data);

    public static byte[] MD5Bin(this byte[] data, int start, int size) =>
        System.Security.Cryptography.MD5.HashData(data.AsSpan(start, size));

    /// <summary>One digest for texts in any order. Mods are known by it, so its form stays.</summary>
    public static string SortThenMD5G(this IEnumerable<string> strList) =>
        string.Join(", ", strList.Order(StringComparer.Ordinal)).MD5G();

    /// <summary>As <see cref="char.ConvertFromUtf32"/>, which refuses half a surrogate pair.</summary>
    public static string ConvertFromUtf32(this int utf32) => utf32 is >= 0xD800 and <= 0xDFFF
        ? ((char)utf32).ToString()
        : Rune.TryCreate(utf32, out var rune)
            ? rune.ToString()
            : throw new ArgumentOutOfRangeException(nameof(utf32), "The argument must be from 0 to 0x10FFFF.");

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? SafeShowG(this string? str, string? defaultValue) => str.Visible() ? str : defaultValue;

    public static DateTime ToDT(this string str, string format) =>
        DateTime.ParseExact(str, format, CultureInfo.InvariantCulture);
}

/// <summary>Writes bytes so that they can stand in an address: as ASCII characters, most of them as % and two digits.</summary>
/// <param name="marks">What stays as it is, beside letters and digits. A space becomes a plus.</param>
internal sealed class UrlEscaping(string marks)
{
    public static readonly UrlEscaping Form = new("!()*-._");
    public static readonly UrlEscaping Parameter = new(",-.");

    private const string LettersAndDigits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    private readonly SearchValues<byte> kept = SearchValues.Create((LettersAndDigits + marks).ToAsciiBytesG());

    public int SizeOf(ReadOnlySpan<byte> bytes)
    {
        var size = bytes.Length;
        foreach (var one in bytes)
            if (one != ' ' && !kept.Contains(one))
                size += 2;
        return size;
    }

    /// <summary>Writes characters or bytes, and tells how many.</summary>
    public int Escape<T>(ReadOnlySpan<byte> bytes, Span<T> target, bool upperCase) where T : INumberBase<T>
    {
        var digits = upperCase ? "0123456789ABCDEF" : "0123456789abcdef";
        var at = 0;
        foreach (var one in bytes)
        {
            if (kept.Contains(one))
                target[at++] = T.CreateTruncating(one);
            else if (one == ' ')
                target[at++] = T.CreateTruncating('+');
            else
            {
                target[at++] = T.CreateTruncating('%');
                target[at++] = T.CreateTruncating(digits[one >> 4]);
                target[at++] = T.CreateTruncating(digits[one & 15]);
            }
        }
        return at;
    }
}
