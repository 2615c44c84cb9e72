using System.Buffers.Binary;
using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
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

public static class FileCrc32Utils
{
    public static long GetFileCrc32(string file)
    {
        const string owner = "GetFileCrc32";
        using var stream = File.OpenRead(file);
        var buffer = KXByteBufferPool.Rent(owner, 65_536);
        try
        {
            var crc = 0u;
            while (stream.Read(buffer) is > 0 and var count)
                crc = Crc32.Continue(crc, buffer.AsSpan(0, count));
            return crc;
        }
        finally
        {
            KXByteBufferPool.Return(owner, buffer, clear: true);
        }
    }
}

/// <summary>MD5 as 32 lower-case hexadecimal digits, which tell whether files are the same. No protection against forgery.</summary>
public static class MD5Utils
{
    private static long cost;

    /// <summary>What the process has spent here so far, the time of all threads together.</summary>
    public static TimeSpan MD5Cost => Stopwatch.GetElapsedTime(0, Volatile.Read(ref cost));

    public static string Encrypt(byte[] buffer)
    {
        Mini.ThrowNullIf(buffer, "Encrypt(buffer)，buffer不应该为null");
        return Timed(buffer, static one => MD5.HashData(one));
    }

    /// <summary>The sum of what is left of the stream.</summary>
    public static string Encrypt(Stream inputStream)
    {
        Mini.ThrowNullIf(inputStream, "Encrypt(inputStream)，inputStream不应该为null");
        return Timed(inputStream, MD5.HashData);
    }

    public static string Encrypt(string str)
    {
        Mini.ThrowNullIf(str, "Encrypt(str)，str不应该为null");
        return Timed(str, static one => MD5.HashData(Encoding.UTF8.GetBytes(one)));
    }

    public static string GetMD5WithFilePath(string filePath)
    {
        try
        {
            using var file = File.OpenRead(filePath);
            return Encrypt(file);
        }
        catch (Exception e)
        {
            throw new Exception("GetMD5HashFromFile() fail.", e);
        }
    }

    private static string Timed<T>(T data, Func<T, byte[]> hash)
    {
        var start = Stopwatch.GetTimestamp();
        try { return Convert.ToHexStringLower(hash(data)); }
        finally { Interlocked.Add(ref cost, Stopwatch.GetTimestamp() - start); }
    }
}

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
        for (var bit = 0; bit < 8; bit++)
            value = (value & 1) == 0 ? value >> 1 : value >> 1 ^ Polynomial;
        return (byte)value;
    }
}
