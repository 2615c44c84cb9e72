using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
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

/// <summary>Names, keys and numbers: most texts are short and plain, so that a few steps without a loop make them.</summary>
public static class ShortAscii
{
    private const int Least = 4;
    private const int Most = 2 * sizeof(ulong);
    private const ulong HighBits = 0x8080808080808080;

    /// <summary>Null for any other text.</summary>
    public static string? TryMake(ReadOnlySpan<byte> text)
    {
        if (text.Length is < Least or > Most)
            return null;
        // Two parts that may overlap.
        var (first, last) = text.Length < sizeof(ulong)
            ? (BinaryPrimitives.ReadUInt32LittleEndian(text), BinaryPrimitives.ReadUInt32LittleEndian(text[^sizeof(uint)..]))
            : (BinaryPrimitives.ReadUInt64LittleEndian(text), BinaryPrimitives.ReadUInt64LittleEndian(text[^sizeof(ulong)..]));
        return ((first | last) & HighBits) == 0 ? string.Create(text.Length, (first, last), static (chars, parts) => Widen(chars, parts.first, parts.last)) : null;
    }

    private static void Widen(Span<char> chars, ulong firstPart, ulong lastPart)
    {
        var (first, last) = (Widen(firstPart), Widen(lastPart));
        var text = MemoryMarshal.Cast<char, ushort>(chars);
        if (text.Length < sizeof(ulong))
        {
            first.GetLower().CopyTo(text);
            last.GetLower().CopyTo(text[^sizeof(uint)..]);
        }
        else
        {
            first.CopyTo(text);
            last.CopyTo(text[^sizeof(ulong)..]);
        }
    }

    private static Vector128<ushort> Widen(ulong ascii) => Vector128.WidenLower(Vector128.CreateScalarUnsafe(ascii).AsByte());
}
