using System.Buffers;
using System.Buffers.Binary;
using System.Text;

namespace KXFrameWork.Rpc.Impl;

/// <summary>The values that calls and replies are made of, low bytes first; texts come behind their length.</summary>
internal static class PackedWriting
{
    private const int ShortText = 512;

    public static void WriteInt(this KXPooledMemStream stream, int value)
    {
        Span<byte> bytes = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, value);
        stream.Write(bytes);
    }

    public static void WriteShort(this KXPooledMemStream stream, int value)
    {
        Span<byte> bytes = stackalloc byte[sizeof(ushort)];
        BinaryPrimitives.WriteUInt16LittleEndian(bytes, (ushort)value);
        stream.Write(bytes);
    }

    public static void WriteText(this KXPooledMemStream stream, string text, Encoding encoding)
    {
        const int longestCount = 5;
        var count = encoding.GetByteCount(text);
        byte[]? rented = null;
        var bytes = count <= ShortText ? stackalloc byte[longestCount + ShortText] : rented = ArrayPool<byte>.Shared.Rent(longestCount + count);
        var length = 0;
        var left = (uint)count;
        for (; left >= 0x80; left >>= 7)
            bytes[length++] = (byte)(left | 0x80);
        bytes[length++] = (byte)left;
        length += encoding.GetBytes(text, bytes[length..]);
        stream.Write(bytes[..length]);
        if (rented is not null)
            ArrayPool<byte>.Shared.Return(rented);
    }
}
