using System.Runtime.CompilerServices;
using System.Text;

namespace MLib;

/// <summary>Strings from characters and bytes.</summary>
public static class CharSpanStringPoolUtils
{
    private const int MostOnStack = 512;

    /// <summary>The string that all equal texts share, so that most calls allocate nothing.</summary>
    public static string ToStrInterned(this ReadOnlySpan<char> str) => SharedTexts.Get(str);

    /// <inheritdoc cref="ToStrInterned(ReadOnlySpan{char})"/>
    public static string ToStrInterned(this KXStringSlice sse) => SharedTexts.Get(sse.ToSpan());

    /// <inheritdoc cref="ToStrInterned(ReadOnlySpan{char})"/>
    public static string ToStrInterned(this KXRange ssi, string large) => SharedTexts.Get(ssi.ToSpan(large));

    /// <inheritdoc cref="ToStrInterned(ReadOnlySpan{char})"/>
    [SkipLocalsInit]
    public static string ToStrInterned(this ReadOnlySpan<byte> str, Encoding enc)
    {
        if (enc.GetMaxCharCount(str.Length) > MostOnStack)
            return SharedTexts.Get(enc.GetString(str));
        Span<char> chars = stackalloc char[MostOnStack];
        return SharedTexts.Get(chars[..enc.GetChars(str, chars)]);
    }

    /// <summary>A new string, decoded in one pass; the platform decodes everything but ASCII twice.</summary>
    public static string ToStrG(this ReadOnlySpan<byte> buffer, Encoding enc) =>
        !ReferenceEquals(enc, Encoding.UTF8) ? Decode(buffer, enc)
        : ShortAscii.TryMake(buffer) ?? (Ascii.IsValid(buffer) ? Encoding.Latin1.GetString(buffer) : Decode(buffer, enc));

    /// <inheritdoc cref="ToStrG"/>
    public static string ToStrByPool(byte[] bytes, int index, int count, Encoding enc) =>
        ToStrG(bytes.AsSpan(index, count), enc);

    [SkipLocalsInit]
    private static string Decode(ReadOnlySpan<byte> buffer, Encoding enc)
    {
        if (enc.GetMaxCharCount(buffer.Length) > MostOnStack)
            return enc.GetString(buffer);
        Span<char> chars = stackalloc char[MostOnStack];
        return new(chars[..enc.GetChars(buffer, chars)]);
    }
}
