namespace MLib.FlexBuffers;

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
