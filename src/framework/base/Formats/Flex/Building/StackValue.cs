using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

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
