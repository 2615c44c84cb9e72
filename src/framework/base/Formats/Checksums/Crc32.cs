using System.Buffers.Binary;
using System.Globalization;
using System.Text;

namespace MLib;

/// <summary>The CRC-32 that zip archives have, and a CRC-16 as a text.</summary>
public static class Crc32
{
    private const int Slices = 8;

    // The first table moves a byte on by one place, the next ones by two, three, ...: so eight bytes take one step.
    private static readonly uint[][] tables = MakeTables();

    public static uint GetCrc32(string msg) => GetCrc32(Encoding.UTF8.GetBytes(msg));
    public static uint GetCrc32(ReadOnlySpan<byte> data) => Continue(0, data);

    /// <param name="crc">Of the bytes before these; 0 when there are none.</param>
    public static uint Continue(uint crc, ReadOnlySpan<byte> data)
    {
        var (t0, t1, t2, t3) = (tables[0], tables[1], tables[2], tables[3]);
        var (t4, t5, t6, t7) = (tables[4], tables[5], tables[6], tables[7]);
        crc = ~crc;
        for (; data.Length >= Slices; data = data[Slices..])
        {
            var low = BinaryPrimitives.ReadUInt32LittleEndian(data) ^ crc;
            var high = BinaryPrimitives.ReadUInt32LittleEndian(data[4..]);
            crc = t7[(byte)low] ^ t6[(byte)(low >> 8)] ^ t5[(byte)(low >> 16)] ^ t4[low >> 24]
                ^ t3[(byte)high] ^ t2[(byte)(high >> 8)] ^ t1[(byte)(high >> 16)] ^ t0[high >> 24];
        }
        foreach (var one in data)
            crc = t0[(byte)(crc ^ one)] ^ (crc >> 8);
        return ~crc;
    }

    /// <summary>The high byte and the low byte as decimal numbers, one right behind the other.</summary>
    public static string CRC16_C(byte[] data)
    {
        var crc = 0xFFFFu;
        foreach (var one in data)
        {
            crc ^= one;
            for (var bit = 0; bit < 8; bit++)
                crc = (crc >> 1) ^ ((crc & 1) * 0xA001);
        }
        return string.Create(CultureInfo.InvariantCulture, $"{crc >> 8}{crc & 0xFF}");
    }

    private static uint[][] MakeTables()
    {
        var made = new uint[Slices][];
        for (var slice = 0; slice < Slices; slice++)
        {
            made[slice] = new uint[256];
            for (var i = 0u; i < 256; i++)
            {
                if (slice > 0)
                {
                    var before = made[slice - 1][i];
                    made[slice][i] = made[0][(byte)before] ^ (before >> 8);
                    continue;
                }
                var crc = i;
                for (var bit = 0; bit < 8; bit++)
                    crc = (crc >> 1) ^ ((crc & 1) * 0xEDB88320);
                made[0][i] = crc;
            }
        }
        return made;
    }
}
