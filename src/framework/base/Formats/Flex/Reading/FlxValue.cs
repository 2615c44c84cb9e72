namespace MLib.FlexBuffers;

/// <summary>
/// A value in a buffer, read where it stands: a view costs nothing and the bytes are never copied. They must not change
/// while views are in use.
/// </summary>
public readonly partial struct FlxValue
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
}
