using System.Buffers.Binary;

namespace KXProtoBuf;

// One value at a time. Its header tells how it is laid out, which needn't be the usual way of its type.
public sealed partial class ProtoReader
{
    internal static readonly byte[] EmptyBlob = [];

    public int ReadInt32()
    {
        var value = wireType switch
        {
            WireType.Variant => (int)ReadUInt32Variant(canBeNegative: true),
            WireType.SignedVariant => UnZigZag(ReadUInt32Variant()),
            WireType.Fixed32 => RunStatus.EnableSW ? ReadTimedFixed32() : ReadFixed32(),
            WireType.Fixed64 => ReadFixed64() is var wide && wide == (int)wide ? (int)wide : throw Overflow(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public uint ReadUInt32()
    {
        var value = wireType switch
        {
            WireType.Variant => ReadUInt32Variant(),
            WireType.Fixed32 => (uint)ReadFixed32(),
            WireType.Fixed64 => ReadFixed64() is var wide && wide == (uint)wide ? (uint)wide : throw Overflow(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public long ReadInt64()
    {
        var value = wireType switch
        {
            WireType.Variant => (long)ReadUInt64Variant(),
            WireType.SignedVariant => UnZigZag(ReadUInt64Variant()),
            WireType.Fixed32 => ReadFixed32(),
            WireType.Fixed64 => ReadFixed64(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public ulong ReadUInt64()
    {
        var value = wireType switch
        {
            WireType.Variant => ReadUInt64Variant(),
            WireType.Fixed32 => (uint)ReadFixed32(),
            WireType.Fixed64 => (ulong)ReadFixed64(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public short ReadInt16() => ReadInt32() is var value && value == (short)value ? (short)value : throw Overflow();
    public sbyte ReadSByte() => ReadInt32() is var value && value == (sbyte)value ? (sbyte)value : throw Overflow();
    public ushort ReadUInt16() => ReadUInt32() is var value && value == (ushort)value ? (ushort)value : throw Overflow();
    public byte ReadByte() => ReadUInt32() is var value && value == (byte)value ? (byte)value : throw Overflow();

    public bool ReadBoolean() =>
        ReadUInt32() is var value && value <= 1 ? value == 1 : throw Damaged("Unexpected boolean value");

    public float ReadSingle()
    {
        var value = wireType switch
        {
            WireType.Fixed32 => BitConverter.Int32BitsToSingle(ReadFixed32()),
            WireType.Fixed64 => BitConverter.Int64BitsToDouble(ReadFixed64()) is var wide
                && (float)wide is var narrow && float.IsInfinity(narrow) == double.IsInfinity(wide) ? narrow : throw Overflow(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public double ReadDouble()
    {
        var value = wireType switch
        {
            WireType.Fixed32 => BitConverter.Int32BitsToSingle(ReadFixed32()),
            WireType.Fixed64 => BitConverter.Int64BitsToDouble(ReadFixed64()),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    /// <summary>The given bytes, if any, and behind them those of the field.</summary>
    public static byte[] AppendBytes(byte[]? value, ProtoReader reader)
    {
        ArgumentNullException.ThrowIfNull(reader);
        switch (reader.wireType)
        {
            case WireType.String:
                var length = reader.ReadLength();
                reader.wireType = WireType.None;
                return length == 0 ? value ?? EmptyBlob : reader.TakeBehind(value ?? EmptyBlob, length);
            case WireType.Variant:
                reader.SkipField();
                return EmptyBlob;
            default:
                throw reader.CreateWireTypeException();
        }
    }

    private int ReadFixed32() => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int)));
    private long ReadFixed64() => BinaryPrimitives.ReadInt64LittleEndian(Take(sizeof(long)));

    private int ReadTimedFixed32()
    {
        RunStatus.Int32SW.Start();
        var value = ReadFixed32();
        RunStatus.Int32SW.Stop();
        return value;
    }

    private static int UnZigZag(uint value) => (int)(value >> 1) ^ -(int)(value & 1);
    private static long UnZigZag(ulong value) => (long)(value >> 1) ^ -(long)(value & 1);

    internal Exception Overflow() => WithErrorData(new OverflowException());
}
