using System.Buffers.Binary;

namespace MLib.FlexBuffers;

// Every byte that comes from a buffer is read here: damaged data fails, it never leads out of the buffer.
public readonly partial struct FlxValue
{
    public static long ReadLong(byte[] bytes, int offset, int width)
    {
        var number = Slot(bytes, offset, width);
        return width switch
        {
            1 => (sbyte)number[0],
            2 => BinaryPrimitives.ReadInt16LittleEndian(number),
            4 => BinaryPrimitives.ReadInt32LittleEndian(number),
            _ => BinaryPrimitives.ReadInt64LittleEndian(number),
        };
    }

    public static ulong ReadULong(byte[] bytes, int offset, int width)
    {
        var number = Slot(bytes, offset, width);
        return width switch
        {
            1 => number[0],
            2 => BinaryPrimitives.ReadUInt16LittleEndian(number),
            4 => BinaryPrimitives.ReadUInt32LittleEndian(number),
            _ => BinaryPrimitives.ReadUInt64LittleEndian(number),
        };
    }

    public static double ReadDouble(byte[] bytes, int offset, int width)
    {
        var number = Slot(bytes, offset, width);
        return width switch
        {
            4 => BinaryPrimitives.ReadSingleLittleEndian(number),
            8 => BinaryPrimitives.ReadDoubleLittleEndian(number),
            _ => throw BadWidth(width),
        };
    }

    /// <summary>Where the data is that a slot refers to: always before the slot.</summary>
    public static int ComputeIndirectOffset(byte[] bytes, int offset, int width)
    {
        var distance = ReadULong(bytes, offset, width);
        return distance <= (ulong)offset ? offset - (int)distance : throw BadOffset();
    }

    /// <summary>The number of elements or bytes, which stands before them and has to leave room for them.</summary>
    internal static int ReadLength(byte[] bytes, int start, int width, int elementWidth)
    {
        var length = ReadULong(bytes, start - width, width);
        return length <= (ulong)((bytes.Length - start) / elementWidth) ? (int)length : throw BadOffset();
    }

    internal static Exception BadOffset() => new("Bad offset");
    private static Exception BadWidth(int width) => new($"Bad width {width}");

    private static ReadOnlySpan<byte> Slot(byte[] bytes, int offset, int width)
    {
        if (width is not (1 or 2 or 4 or 8))
            throw BadWidth(width);
        // The last byte of a buffer belongs to no number.
        if (offset < 0 || offset >= bytes.Length - width || (offset & (width - 1)) != 0)
            throw BadOffset();
        return bytes.AsSpan(offset, width);
    }
}
