using static MLib.FlexBuffers.FlxValue.Type;
using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

/// <summary>How many bytes a number takes, as the power of two that the format stores.</summary>
public enum BitWidth : byte
{
    Width8 = 0,
    Width16 = 1,
    Width32 = 2,
    Width64 = 3,
}

/// <summary>How many bytes a number needs at least.</summary>
public static class BitWidthUtil
{
    public static BitWidth Width(long value) =>
        (sbyte)value == value ? BitWidth.Width8
        : (short)value == value ? BitWidth.Width16
        : (int)value == value ? BitWidth.Width32
        : BitWidth.Width64;

    public static BitWidth Width(ulong value) => value switch
    {
        <= byte.MaxValue => BitWidth.Width8,
        <= ushort.MaxValue => BitWidth.Width16,
        <= uint.MaxValue => BitWidth.Width32,
        _ => BitWidth.Width64,
    };

    /// <summary>Half the bytes do where they hold the very same number.</summary>
    public static BitWidth Width(double value) => (float)value == value ? BitWidth.Width32 : BitWidth.Width64;

    public static int ByteWidth(this BitWidth width) => 1 << (int)width;

    /// <summary>The bytes to skip so that a number of this size stands at a multiple of it.</summary>
    public static int PaddingSize(int size, int scalarSize) => -size & (scalarSize - 1);
}

/// <summary>What the numbers of the types say: vectors of one type follow that type at fixed distances.</summary>
public static class TypesUtil
{
    public const byte NullPackedType = 0;

    /// <summary>The value stands where it belongs, not elsewhere in the buffer.</summary>
    public static bool IsInline(this Type type) => type is <= Float or Bool;

    public static bool IsTypedVectorElement(this Type type) => type is (>= Int and <= Type.String) or Bool;
    public static bool IsTypedVector(this Type type) => type is (>= VectorInt and <= VectorString) or VectorBool;
    public static bool IsFixedTypedVector(this Type type) => type is >= VectorInt2 and <= VectorFloat4;
    public static bool IsAVector(this Type type) => type is (>= Vector and <= VectorFloat4) or VectorBool;

    public static Type TypedVectorElementType(this Type type) => type - VectorInt + Int;
    public static Type FixedTypedVectorElementType(this Type type) => (Type)((type - VectorInt2) % 3 + (int)Int);
    public static int FixedTypedVectorElementSize(this Type type) => (type - VectorInt2) / 3 + 2;

    /// <param name="length">Of a vector that stores none; 0 for the others.</param>
    public static Type ToTypedVector(this Type type, int length) => length switch
    {
        0 => type - Int + VectorInt,
        2 => type - Int + VectorInt2,
        3 => type - Int + VectorInt3,
        4 => type - Int + VectorInt4,
        _ => throw new Exception($"Unexpected length: {length}"),
    };

    /// <summary>Both in one byte.</summary>
    public static byte PackedType(this Type type, BitWidth bitWidth) => (byte)((int)type << 2 | (int)bitWidth);
}

/// <summary>A value that waits for its container: the value itself, or where its data is.</summary>
internal readonly record struct StackValue(ulong AsULong, BitWidth Width, Type ValueType)
{
    public static readonly StackValue Null = new(0, BitWidth.Width8, Type.Null);

    public StackValue(long value) : this((ulong)value, BitWidthUtil.Width(value), Type.Int) { }
    public StackValue(ulong value) : this(value, BitWidthUtil.Width(value), Type.Uint) { }
    public StackValue(double value) : this(BitConverter.DoubleToUInt64Bits(value), BitWidthUtil.Width(value), Type.Float) { }
    public StackValue(bool value) : this(value ? 1UL : 0, BitWidth.Width8, Type.Bool) { }

    public double AsDouble => BitConverter.UInt64BitsToDouble(AsULong);
    public byte PackedType => ValueType.PackedType(Width);
    public bool IsOffset => !ValueType.IsInline();

    /// <summary>The size of slot that it needs as an element.</summary>
    /// <param name="size">Where its container begins.</param>
    public BitWidth ElementWidth(int size, int index)
    {
        if (!IsOffset)
            return Width;
        for (var width = BitWidth.Width8; width <= BitWidth.Width64; width++)
        {
            var slot = size + BitWidthUtil.PaddingSize(size, width.ByteWidth()) + (long)index * width.ByteWidth();
            if (BitWidthUtil.Width((ulong)slot - AsULong) == width)
                return width;
        }
        throw new Exception($"Element with size: {size} and index: {index} is of unknown width");
    }
}
