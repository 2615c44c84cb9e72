using System.Buffers.Binary;
using System.Net;
using System.Text;

namespace MLib;

/// <summary>
/// Numbers and texts in network byte order, the most significant byte first. Writing gives the number of bytes written;
/// reading with the offset by reference moves it past what was read.
/// </summary>
public static class BinOp
{
    /// <summary>In place of a length: there is no text.</summary>
    private const int NullLength = -1;

    public static int EncodeUShort(ushort value, byte[] p, int offset)
    {
        BinaryPrimitives.WriteUInt16BigEndian(p.AsSpan(offset), value);
        return sizeof(ushort);
    }

    public static ushort DecodeUShort(byte[] p, int offset) => BinaryPrimitives.ReadUInt16BigEndian(p.AsSpan(offset));

    public static ushort DecodeUShort(byte[] p, ref int offset)
    {
        var value = DecodeUShort(p, offset);
        offset += sizeof(ushort);
        return value;
    }

    /// <param name="value">Its highest byte is left out.</param>
    public static int EncodeU24(uint value, byte[] p, int offset)
    {
        p[offset] = (byte)(value >> 16);
        return 1 + EncodeUShort((ushort)value, p, offset + 1);
    }

    public static uint DecodeU24(byte[] p, int offset) => (uint)p[offset] << 16 | DecodeUShort(p, offset + 1);

    public static int EncodeInt(int value, byte[] p, int offset)
    {
        BinaryPrimitives.WriteInt32BigEndian(p.AsSpan(offset), value);
        return sizeof(int);
    }

    public static int DecodeInt(byte[] p, int offset) => BinaryPrimitives.ReadInt32BigEndian(p.AsSpan(offset));

    public static int DecodeInt(byte[] p, ref int offset)
    {
        var value = DecodeInt(p, offset);
        offset += sizeof(int);
        return value;
    }

    public static int EncodeUInt(uint value, byte[] p, int offset) => EncodeInt((int)value, p, offset);
    public static uint DecodeUInt(byte[] p, int offset) => (uint)DecodeInt(p, offset);
    public static uint DecodeUInt(byte[] p, ref int offset) => (uint)DecodeInt(p, ref offset);

    public static int EncodeLong(long value, byte[] p, int offset)
    {
        BinaryPrimitives.WriteInt64BigEndian(p.AsSpan(offset), value);
        return sizeof(long);
    }

    public static long DecodeLong(byte[] p, int offset) => BinaryPrimitives.ReadInt64BigEndian(p.AsSpan(offset));
    public static int EncodeULong(ulong value, byte[] p, int offset) => EncodeLong((long)value, p, offset);
    public static ulong Decodeulong(byte[] p, int offset) => (ulong)DecodeLong(p, offset);

    /// <summary>The one form here with the least significant byte first.</summary>
    public static int EncodeIntAsBitConverter(int value, byte[] p, int offset)
    {
        BinaryPrimitives.WriteInt32LittleEndian(p.AsSpan(offset), value);
        return sizeof(int);
    }

    /// <summary>The size of the UTF-8 form, and then that.</summary>
    public static int EncodeString(string? str, byte[] data, int offset)
    {
        if (str is null)
            return EncodeInt(NullLength, data, offset);
        var size = Encoding.UTF8.GetBytes(str, data.AsSpan(offset + sizeof(int)));
        return EncodeInt(size, data, offset) + size;
    }

    public static string? DecodeString(byte[] data, int offset) => DecodeString(data, ref offset);

    public static string? DecodeString(byte[] data, ref int offset)
    {
        var size = DecodeInt(data, offset);
        var text = size == NullLength ? null : Encoding.UTF8.GetString(data, offset + sizeof(int), size);
        offset += sizeof(int) + Math.Max(size, 0);
        return text;
    }

    public static int EncodeIPEndPoint(IPEndPoint? endpoint, byte[] data, int offset) =>
        EncodeString(endpoint?.ToString(), data, offset);

    public static IPEndPoint? DecodeIPEndPoint(byte[] data, int offset, bool noThrow) =>
        DecodeIPEndPoint(data, ref offset, noThrow);

    /// <param name="noThrow">An address or port that can't be read is null.</param>
    public static IPEndPoint? DecodeIPEndPoint(byte[] data, ref int offset, bool noThrow) =>
        DecodeString(data, ref offset) is { } text ? NetFacts.CreateIPEndPoint(text, noThrow) : null;

    public static void WriteIntG(this Stream stream, int i)
    {
        Span<byte> bytes = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32BigEndian(bytes, i);
        stream.Write(bytes);
    }

    /// <summary>What lies behind the end of the stream reads as zeros.</summary>
    public static int ReadIntG(this Stream stream)
    {
        Span<byte> bytes = stackalloc byte[sizeof(int)];
        bytes.Clear();
        stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return BinaryPrimitives.ReadInt32BigEndian(bytes);
    }
}
