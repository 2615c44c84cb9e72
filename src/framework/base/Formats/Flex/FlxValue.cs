using System.Buffers.Binary;

namespace MLib.FlexBuffers;

/// <summary>
/// A value in a buffer, read where it stands: a view costs nothing and the bytes are never copied. They must not change
/// while views are in use.
/// </summary>
public readonly struct FlxValue
{
    private readonly byte[] buffer;
    private readonly int offset;

    /// <summary>The size of the slot that the value stands in.</summary>
    private readonly byte parentWidth;

    /// <summary>The size of the numbers in the data that the slot refers to.</summary>
    private readonly byte byteWidth;
    private readonly Type type;

    internal FlxValue(byte[] buffer, int offset, int parentWidth, byte packedType)
        : this(buffer, offset, parentWidth, 1 << (packedType & 3), (Type)(packedType >> 2)) { }

    internal FlxValue(byte[] buffer, int offset, int parentWidth, int byteWidth, Type type) =>
        (this.buffer, this.offset, this.parentWidth, this.byteWidth, this.type) =
        (buffer, offset, (byte)parentWidth, (byte)byteWidth, type);

    /// <summary>The root, which is at the end of the bytes.</summary>
    public static FlxValue FromBytes(byte[] bytes) => bytes is [.., _, var packedType, var width]
        ? new(bytes, bytes.Length - 2 - width, width, packedType)
        : throw new Exception($"Invalid buffer {bytes}");

    public Type ValueType => type;
    public bool IsNull => type == Type.Null;
    public byte[] Buffer => buffer;
    public int Offset => offset;
    public int BufferOffset => offset;
    public int IndirectOffset => ComputeIndirectOffset(buffer, offset, parentWidth);

    public FlxValue this[int index] => AsVector[index];
    public FlxValue this[string key] => AsMap[key];

    public long AsLong => type switch
    {
        Type.Int => ReadLong(buffer, offset, parentWidth),
        Type.IndirectInt => ReadLong(buffer, IndirectOffset, byteWidth),
        Type.Uint or Type.IndirectUInt when AsULong is var number and <= long.MaxValue => (long)number,
        _ => throw NotConvertible("long"),
    };

    public ulong AsULong => type switch
    {
        Type.Uint => ReadULong(buffer, offset, parentWidth),
        Type.IndirectUInt => ReadULong(buffer, IndirectOffset, byteWidth),
        Type.Int or Type.IndirectInt when AsLong is var number and >= 0 => (ulong)number,
        _ => throw NotConvertible("ulong"),
    };

    public int AsInt => unchecked((int)AsLong);

    public double AsDouble => type switch
    {
        Type.Float => ReadDouble(buffer, offset, parentWidth),
        Type.IndirectFloat => ReadDouble(buffer, IndirectOffset, byteWidth),
        Type.Int or Type.IndirectInt => AsLong,
        Type.Uint or Type.IndirectUInt => AsULong,
        _ => throw NotConvertible("double"),
    };

    public bool AsBool => type switch
    {
        Type.Int or Type.Uint => ReadULong(buffer, offset, parentWidth) != 0,
        Type.Bool => ReadULong(buffer, offset, 1) != 0,
        _ => throw NotConvertible("bool"),
    };

    /// <summary>A number, even one that is stored as a text.</summary>
    public int AsIntSmart => type == Type.String ? AsStringBIB.ToInt() : AsInt;

    /// <inheritdoc cref="AsIntSmart"/>
    public double AsDoubleSmart => type == Type.String ? AsStringBIB.ToDouble() : AsDouble;

    public string AsString
    {
        get
        {
            var text = AsStringBIB;
            return InitToStrExt.GetFromKnowOrUTF8(text.Data, text.Index, text.Size);
        }
    }

    /// <summary>The text in place.</summary>
    public BufferInBuffer AsStringBIB => type switch
    {
        Type.Key => KeyAt(buffer, IndirectOffset),
        Type.String => StringAt(buffer, IndirectOffset, byteWidth),
        _ => throw NotConvertible("string"),
    };

    public FlxVector AsVector
    {
        get
        {
            if (!type.IsAVector())
                throw new Exception($"Type {type} is not a vector.");
            var start = IndirectOffset;
            var length = type.IsFixedTypedVector()
                ? type.FixedTypedVectorElementSize()
                : ReadLength(buffer, start, byteWidth, byteWidth);
            return new(buffer, start, length, byteWidth, type);
        }
    }

    public FlxMap AsMap
    {
        get
        {
            if (type != Type.Map)
                throw new Exception($"Type {type} is not a map.");
            var start = IndirectOffset;
            return new(buffer, start, ReadLength(buffer, start, byteWidth, byteWidth), byteWidth);
        }
    }

    public byte[] AsBlob
    {
        get
        {
            if (type != Type.Blob)
                throw new Exception($"Type {type} is not a blob.");
            var start = IndirectOffset;
            return buffer.AsSpan(start, ReadLength(buffer, start, byteWidth, 1)).ToArray();
        }
    }

    /// <summary>A text. One that is stored once is read once.</summary>
    /// <param name="cache">Belongs to the caller and to this one buffer.</param>
    public string AsStringCached(Dictionary<int, string>? cache)
    {
        if (cache is null || type is not (Type.Key or Type.String))
            return AsString;
        var where = IndirectOffset;
        if (!cache.TryGetValue(where, out var text))
            cache[where] = text = AsString;
        return text;
    }

    public string ToJson() => new FlxJson(buffer, pretty: false).Write(this).ToString();

    /// <param name="left">Stands in front of every line.</param>
    /// <param name="childrenOnly">Not in front of the first.</param>
    public string ToPrettyJson(string left = "", bool childrenOnly = false) =>
        FlxJson.Pretty(buffer, left, childrenOnly).Write(this, left).ToString();

    internal static BufferInBuffer KeyAt(byte[] buffer, int start)
    {
        var length = buffer.AsSpan(start).IndexOf((byte)0);
        return new(buffer, start, length < 0 ? buffer.Length - start : length);
    }

    private static BufferInBuffer StringAt(byte[] buffer, int start, int width)
    {
        // A vector of strings doesn't say how wide their lengths are: the right one leads to the zero at the end.
        for (; width <= sizeof(ulong); width *= 2)
        {
            var length = ReadULong(buffer, start - width, width);
            if (length < (ulong)(buffer.Length - start) && buffer[start + (int)length] == 0)
                return new(buffer, start, (int)length);
        }
        throw BadOffset();
    }

    private Exception NotConvertible(string to) => new($"Type {type} is not convertible to {to}");

    // Every byte that comes from a buffer is read here: damaged data fails, it never leads out of the buffer.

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

    /// <summary>The numbers are the format's.</summary>
    public enum Type : byte
    {
        Null = 0,
        Int = 1,
        Uint = 2,
        Float = 3,
        Key = 4,
        String = 5,
        IndirectInt = 6,
        IndirectUInt = 7,
        IndirectFloat = 8,
        Map = 9,
        Vector = 10,
        VectorInt = 11,
        VectorUInt = 12,
        VectorFloat = 13,
        VectorKey = 14,
        VectorString = 15,
        VectorInt2 = 16,
        VectorUInt2 = 17,
        VectorFloat2 = 18,
        VectorInt3 = 19,
        VectorUInt3 = 20,
        VectorFloat3 = 21,
        VectorInt4 = 22,
        VectorUInt4 = 23,
        VectorFloat4 = 24,
        Blob = 25,
        Bool = 26,
        VectorBool = 36,
    }
}
