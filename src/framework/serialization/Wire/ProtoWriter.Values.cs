using System.Buffers.Binary;

namespace KXProtoBuf;

// One value at a time, laid out as its header told.
public sealed partial class ProtoWriter
{
    private const int ShortText = 256;
    private const int MostBytesOfChar = 3;

    public static void WriteInt64(long value, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        switch (writer.wireType)
        {
            case WireType.Variant:
                writer.WriteVariant((ulong)value);
                break;
            case WireType.SignedVariant:
                writer.WriteVariant((ulong)(value << 1 ^ value >> 63));
                break;
            case WireType.Fixed32:
                BinaryPrimitives.WriteInt32LittleEndian(writer.Next(sizeof(int)), checked((int)value));
                break;
            case WireType.Fixed64:
                BinaryPrimitives.WriteInt64LittleEndian(writer.Next(sizeof(long)), value);
                break;
            default:
                throw CreateException(writer);
        }
        writer.wireType = WireType.None;
    }

    public static void WriteUInt64(ulong value, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        switch (writer.wireType)
        {
            case WireType.Variant:
                writer.WriteVariant(value);
                break;
            case WireType.Fixed32:
                BinaryPrimitives.WriteUInt32LittleEndian(writer.Next(sizeof(uint)), checked((uint)value));
                break;
            case WireType.Fixed64:
                BinaryPrimitives.WriteUInt64LittleEndian(writer.Next(sizeof(ulong)), value);
                break;
            default:
                throw CreateException(writer);
        }
        writer.wireType = WireType.None;
    }

    // The bytes of a number don't tell how wide its type was.
    public static void WriteInt32(int value, ProtoWriter writer) => WriteInt64(value, writer);
    public static void WriteInt16(short value, ProtoWriter writer) => WriteInt64(value, writer);
    public static void WriteSByte(sbyte value, ProtoWriter writer) => WriteInt64(value, writer);
    public static void WriteUInt32(uint value, ProtoWriter writer) => WriteUInt64(value, writer);
    public static void WriteUInt16(ushort value, ProtoWriter writer) => WriteUInt64(value, writer);
    public static void WriteByte(byte value, ProtoWriter writer) => WriteUInt64(value, writer);
    public static void WriteBoolean(bool value, ProtoWriter writer) => WriteUInt64(value ? 1u : 0, writer);

    public static void WriteSingle(float value, ProtoWriter writer)
    {
        if (writer?.wireType == WireType.Fixed32)
            WriteInt64(BitConverter.SingleToInt32Bits(value), writer);
        else
            WriteDouble(value, writer!);
    }

    public static void WriteDouble(double value, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        switch (writer.wireType)
        {
            case WireType.Fixed32:
                var narrow = (float)value;
                if (float.IsInfinity(narrow) && !double.IsInfinity(value))
                    throw new OverflowException();
                WriteInt64(BitConverter.SingleToInt32Bits(narrow), writer);
                break;
            case WireType.Fixed64:
                WriteInt64(BitConverter.DoubleToInt64Bits(value), writer);
                break;
            default:
                throw CreateException(writer);
        }
    }

    public static void WriteString(string value, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        if (writer.wireType != WireType.String)
            throw CreateException(writer);
        ArgumentNullException.ThrowIfNull(value);
        if (value.Length == 0)
            writer.WriteVariant(0);
        else if (writer.RunStatus.CurrentInternLib is null && value.Length <= ShortText)
            writer.WriteShortText(value);
        else
            writer.WriteText(value);
        writer.wireType = WireType.None;
    }

    /// <summary>A type travels as its name.</summary>
    public static void WriteType(Type type, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        WriteString(writer.Model.SerializeType(type), writer);
    }

    public static void WriteBytes(byte[] data, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(data);
        WriteBytes(data, 0, data.Length, writer);
    }

    public static void WriteBytes(byte[] data, int offset, int length, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(data);
        ArgumentNullException.ThrowIfNull(writer);
        var bytes = data.AsSpan(offset, length);
        switch (writer.wireType)
        {
            case WireType.Fixed32 when length != sizeof(int):
            case WireType.Fixed64 when length != sizeof(long):
                throw new ArgumentException($"A {writer.wireType} can't have {length} bytes", nameof(length));
            case WireType.Fixed32 or WireType.Fixed64:
                bytes.CopyTo(writer.Next(length));
                break;
            case WireType.String:
                writer.WriteVariant((uint)length);
                if (writer.flushLock == 0 && length > writer.ioBuffer.Length)
                {
                    writer.Flush();
                    writer.dest.Write(bytes);
                    writer.flushed += length;
                }
                else
                    bytes.CopyTo(writer.Next(length));
                break;
            default:
                throw CreateException(writer);
        }
        writer.wireType = WireType.None;
    }

    /// <summary>Writes first and measures then, which is quicker, but needs room for whatever the text may hold.</summary>
    private void WriteShortText(string value)
    {
        DemandSpace(ShortText * MostBytesOfChar + MostVariantBytes);
        var place = ioIndex;
        // A text has at least as many bytes as characters, and mostly a length of the same size.
        var text = place + SizeOfVariant((uint)value.Length);
        ioIndex = text + encoding.GetBytes(value, ioBuffer, text);
        WriteLength(place, text);
    }

    private void WriteText(string value)
    {
        var lib = RunStatus.CurrentInternLib;
        var length = encoding.GetByteCount(value, lib);
        WriteVariant((uint)length);
        DemandSpace(length);
        ioIndex += encoding.GetBytes(value, ioBuffer, ioIndex, length, lib);
    }
}
