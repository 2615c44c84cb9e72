using static MLib.FlexBuffers.FlxValue.Type;
using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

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
