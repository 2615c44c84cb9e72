using System.Runtime.CompilerServices;

namespace KXProtoBuf;

internal sealed class EnumSerializer<T>(EnumPair[]? map) : ValueSerializer<T> where T : struct, Enum
{
    private static readonly TypeCode underlying = Type.GetTypeCode(typeof(T));

    private readonly T[]? values = map?.Select(static one => (T)one.TypedValue).ToArray();
    private readonly int[] wireValues = map?.Select(static one => one.WireValue).ToArray() ?? [];
    private readonly object[] boxes = map?.Select(static one => one.TypedValue).ToArray() ?? [];

    /// <summary>A mapped value needs no new box.</summary>
    public override object? Read(object? value, ProtoReader reader) =>
        values is null ? ReadValue(reader) : boxes[ReadPlace(reader)];

    public override T ReadValue(ProtoReader reader) =>
        values is null ? FromWire(reader.ReadInt32()) : values[ReadPlace(reader)];

    public override void WriteValue(T value, ProtoWriter writer)
    {
        if (values is null)
        {
            var number = ToWire(value);
            if (number != (int)number)
                ProtoWriter.ThrowEnumException(writer, value);
            ProtoWriter.WriteInt32((int)number, writer);
            return;
        }
        var place = Array.IndexOf(values, value);
        if (place < 0)
            ProtoWriter.ThrowEnumException(writer, value);
        ProtoWriter.WriteInt32(wireValues[place], writer);
    }

    private int ReadPlace(ProtoReader reader)
    {
        var wireValue = reader.ReadInt32();
        var place = wireValues.AsSpan().IndexOf(wireValue);
        if (place < 0)
            reader.ThrowEnumException(typeof(T), wireValue);
        return place;
    }

    private static long ToWire(T value) => underlying switch
    {
        TypeCode.SByte => Unsafe.As<T, sbyte>(ref value),
        TypeCode.Byte => Unsafe.As<T, byte>(ref value),
        TypeCode.Int16 => Unsafe.As<T, short>(ref value),
        TypeCode.UInt16 => Unsafe.As<T, ushort>(ref value),
        TypeCode.Int32 or TypeCode.UInt32 => Unsafe.As<T, int>(ref value),
        TypeCode.Int64 or TypeCode.UInt64 => Unsafe.As<T, long>(ref value),
        _ => throw new InvalidOperationException(),
    };

    private static T FromWire(int wireValue)
    {
        long value = wireValue;
        return Unsafe.As<long, T>(ref value);
    }
}
