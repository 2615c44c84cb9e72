/*
 * Folds the bytes into one check byte through a table that is built once; an empty range gives 0.
 */
namespace MLib;

/// <summary>The check byte of the room links' packets: CRC-8/MAXIM.</summary>
public static class GCRC8
{
    private const int Polynomial = 0x8C;

    private static readonly byte[] table = [.. Enumerable.Range(0, 256).Select(OfByte)];

    public static byte Calc(byte[] data, int offset, int size)
    {
        byte crc = 0;
        for (var i = offset; i < offset + size; i++)
            crc = table[crc ^ data[i]];
        return crc;
    }

    private static byte OfByte(int value)
    {
        // Lowest bit first: 1 becomes 8C, 46, 23, 9D, C2, 61, BC and 5E, so table[1] is 0x5E.
        for (var bit = 0; bit < 8; bit++)
            value = (value & 1) == 0 ? value >> 1 : value >> 1 ^ Polynomial;
        return (byte)value;
    }
}
