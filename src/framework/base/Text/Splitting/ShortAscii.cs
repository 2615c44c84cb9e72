using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace MLib;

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
