using System.Buffers.Binary;
using System.Text;

namespace KXProtoBuf;

// Lengths, numbers and texts straight from a stream, for what stands between messages.
public sealed partial class ProtoReader
{
    private const int MostUInt32Bytes = 5;

    /// <summary>An unsigned number that has to be there.</summary>
    public static uint ReadUInt32Variant(Stream stream) =>
        TryReadUInt32Variant(stream, out var value) == 0 ? throw new Exception("Stream没有内容了") : value;

    public static bool SkipU32Variant(Stream stream)
    {
        ReadUInt32Variant(stream);
        return true;
    }

    /// <inheritdoc cref="ReadLongLengthPrefix"/>
    public static int ReadLengthPrefix(Stream source, bool expectHeader, PrefixStyle style, out int fieldNumber) =>
        (int)Math.Min(ReadLongLengthPrefix(source, expectHeader, style, out fieldNumber), int.MaxValue);

    /// <summary>
    /// The length of the message that comes next: -1 at the end of the source, the largest number when it has none and
    /// ends with the source.
    /// </summary>
    /// <param name="expectHeader">The length has a header, whose field number is wanted.</param>
    public static long ReadLongLengthPrefix(Stream source, bool expectHeader, PrefixStyle style, out int fieldNumber)
    {
        fieldNumber = 0;
        switch (style)
        {
            case PrefixStyle.None:
                return long.MaxValue;
            case PrefixStyle.Base128:
                if (TryReadUInt32Variant(source, out var value) == 0)
                    return -1;
                if (!expectHeader)
                    return value;
                if ((WireType)(value & 7) != WireType.String)
                    throw new InvalidOperationException($"Invalid wire-type: {(WireType)(value & 7)}");
                fieldNumber = (int)(value >> 3);
                return (uint)DirectReadVarintInt32(source);
            case PrefixStyle.Fixed32 or PrefixStyle.Fixed32BigEndian:
                Span<byte> bytes = stackalloc byte[sizeof(int)];
                var read = source.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
                return read == 0 ? -1
                    : read < bytes.Length ? throw new EndOfStreamException()
                    : style == PrefixStyle.Fixed32 ? BinaryPrimitives.ReadUInt32LittleEndian(bytes)
                    : BinaryPrimitives.ReadUInt32BigEndian(bytes);
            default:
                throw new ArgumentOutOfRangeException(nameof(style));
        }
    }

    public static int DirectReadLittleEndianInt32(Stream source) => BinaryPrimitives.ReadInt32LittleEndian(DirectReadBytes(source, sizeof(int)));
    public static int DirectReadBigEndianInt32(Stream source) => BinaryPrimitives.ReadInt32BigEndian(DirectReadBytes(source, sizeof(int)));

    public static int DirectReadVarintInt32(Stream source) =>
        TryReadUInt32Variant(source, out var value) == 0 ? throw new EndOfStreamException() : (int)value;

    public static byte[] DirectReadBytes(Stream source, int count)
    {
        var bytes = new byte[count];
        source.ReadExactly(bytes);
        return bytes;
    }

    public static string DirectReadString(Stream source, int length) => Encoding.UTF8.GetString(DirectReadBytes(source, length));

    /// <returns>How many bytes it had; 0 when the stream ended before it did.</returns>
    private static int TryReadUInt32Variant(Stream source, out uint value)
    {
        value = 0;
        for (var i = 0; i < MostUInt32Bytes; i++)
        {
            var one = source.ReadByte();
            if (one < 0)
                return 0;
            if (i == MostUInt32Bytes - 1 && one > 0x0F)
                break;
            value |= (uint)(one & 0x7F) << (7 * i);
            if (one < 0x80)
                return i + 1;
        }
        throw new Exception("数据损坏，无法读取UInt32Variant");
    }
}
