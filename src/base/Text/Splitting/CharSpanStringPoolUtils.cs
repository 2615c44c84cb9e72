using System.Runtime.CompilerServices;
using System.Text;

namespace MLib;

/// <summary>Texts from characters and bytes.</summary>
public static class CharSpanStringPoolUtils
{
    private const int MostOnStack = 512;

    /// <summary>Decodes in one pass, into borrowed characters; the platform decodes everything but ASCII twice.</summary>
    public static string ToStrByPool(byte[] bytes, int index, int count, Encoding enc) =>
        ToStrG(bytes.AsSpan(index, count), enc);

    /// <inheritdoc cref="ToStrByPool"/>
    [SkipLocalsInit]
    public static string ToStrG(ReadOnlySpan<byte> buffer, Encoding enc)
    {
        if (enc.GetMaxCharCount(buffer.Length) > MostOnStack)
            return enc.GetString(buffer);
        Span<char> chars = stackalloc char[MostOnStack];
        return new(chars[..enc.GetChars(buffer, chars)]);
    }
}
