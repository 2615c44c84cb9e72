using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>The messages that stand for values of the platform. A field that is zero is left out.</summary>
public static partial class BclHelpers
{
    private const int FieldDecimalLow = 1;
    private const int FieldDecimalHigh = 2;
    private const int FieldDecimalSignScale = 3;

    private const int FieldGuidLow = 1;
    private const int FieldGuidHigh = 2;
    private const int GuidSize = 16;

    private const int MostDecimalScale = 28;

    /// <summary>An object whose constructor didn't run.</summary>
    public static object GetUninitializedObject(Type type) => RuntimeHelpers.GetUninitializedObject(type);

    public static void WriteDecimal(decimal value, ProtoWriter writer)
    {
        Span<int> bits = stackalloc int[4];
        decimal.GetBits(value, bits);
        var low = (ulong)(uint)bits[1] << 32 | (uint)bits[0];
        var high = (uint)bits[2];
        var signScale = (uint)bits[3] >> 15 & 0x1FE | (uint)bits[3] >> 31;

        var token = ProtoWriter.StartSubItem(null, writer);
        WriteField(FieldDecimalLow, low, writer);
        WriteField(FieldDecimalHigh, high, writer);
        WriteField(FieldDecimalSignScale, signScale, writer);
        ProtoWriter.EndSubItem(token, writer);
    }

    public static decimal ReadDecimal(ProtoReader reader)
    {
        ulong low = 0;
        uint high = 0, signScale = 0;
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case FieldDecimalLow:
                    low = reader.ReadUInt64();
                    break;
                case FieldDecimalHigh:
                    high = reader.ReadUInt32();
                    break;
                case FieldDecimalSignScale:
                    signScale = reader.ReadUInt32();
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);

        var scale = signScale >> 1 & 0xFF;
        return scale <= MostDecimalScale
            ? new((int)low, (int)(low >> 32), (int)high, (signScale & 1) != 0, (byte)scale)
            : throw reader.Damaged($"Invalid decimal scale: {scale}");
    }

    public static void WriteGuid(Guid value, ProtoWriter writer)
    {
        Span<byte> bytes = stackalloc byte[GuidSize];
        value.TryWriteBytes(bytes);
        var token = ProtoWriter.StartSubItem(null, writer);
        if (value != Guid.Empty)
        {
            ProtoWriter.WriteFieldHeader(FieldGuidLow, WireType.Fixed64, writer);
            ProtoWriter.WriteInt64(BinaryPrimitives.ReadInt64LittleEndian(bytes), writer);
            ProtoWriter.WriteFieldHeader(FieldGuidHigh, WireType.Fixed64, writer);
            ProtoWriter.WriteInt64(BinaryPrimitives.ReadInt64LittleEndian(bytes[sizeof(long)..]), writer);
        }
        ProtoWriter.EndSubItem(token, writer);
    }

    public static Guid ReadGuid(ProtoReader reader)
    {
        Span<byte> bytes = stackalloc byte[GuidSize];
        bytes.Clear();
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case FieldGuidLow:
                    BinaryPrimitives.WriteUInt64LittleEndian(bytes, reader.ReadUInt64());
                    break;
                case FieldGuidHigh:
                    BinaryPrimitives.WriteUInt64LittleEndian(bytes[sizeof(long)..], reader.ReadUInt64());
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);
        return new(bytes);
    }

    private static void WriteField(int field, ulong value, ProtoWriter writer)
    {
        if (value == 0)
            return;
        ProtoWriter.WriteFieldHeader(field, WireType.Variant, writer);
        ProtoWriter.WriteUInt64(value, writer);
    }
}
