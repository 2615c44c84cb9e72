using System.Collections;

namespace MLib.FlexBuffers;

/// <summary>The elements of a vector, read where they stand. It can be enumerated without allocating.</summary>
public readonly struct FlxVector : IEnumerable<FlxValue>
{
    private readonly byte[] buffer;
    private readonly int offset;
    private readonly byte byteWidth;
    private readonly FlxValue.Type type;

    internal FlxVector(byte[] buffer, int offset, int length, int byteWidth, FlxValue.Type type) =>
        (this.buffer, this.offset, Length, this.byteWidth, this.type) = (buffer, offset, length, (byte)byteWidth, type);

    public int Length { get; }
    public FlxVectorEnum EnumNoGC => new(this);

    public FlxValue this[int index]
    {
        get
        {
            if ((uint)index >= (uint)Length)
                throw new Exception($"Bad index {index}, should be 0...{Length}");
            var slot = offset + index * byteWidth;
            if (type == FlxValue.Type.Vector)
                return new(buffer, slot, byteWidth, (byte)FlxValue.ReadULong(buffer, offset + Length * byteWidth + index, 1));
            var elementType = type.IsFixedTypedVector() ? type.FixedTypedVectorElementType() : type.TypedVectorElementType();
            return new(buffer, slot, byteWidth, 1, elementType);
        }
    }

    public string ToJson() => new FlxJson(buffer, pretty: false).Write(this).ToString();

    /// <inheritdoc cref="FlxValue.ToPrettyJson"/>
    public string ToPrettyJson(string left = "", bool childrenOnly = false) =>
        FlxJson.Pretty(buffer, left, childrenOnly).Write(this, left).ToString();

    public FlxVectorEnum GetEnumerator() => EnumNoGC;
    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<FlxValue>)this).GetEnumerator();

    IEnumerator<FlxValue> IEnumerable<FlxValue>.GetEnumerator()
    {
        foreach (var one in this)
            yield return one;
    }
}

public struct FlxVectorEnum(FlxVector vector)
{
    private int index;

    public readonly FlxValue Current => vector[index - 1];
    public bool MoveNext() => index <= vector.Length && ++index <= vector.Length;
    public readonly FlxVectorEnum GetEnumerator() => this;
}

/// <param name="cache">As for <see cref="FlxValue.AsStringCached"/>.</param>
public struct FlxVectorStringEnum(FlxVector vector, Dictionary<int, string>? cache)
{
    private FlxVectorEnum values = new(vector);

    public readonly string Current => values.Current.AsStringCached(cache);
    public bool MoveNext() => values.MoveNext();
    public readonly FlxVectorStringEnum GetEnumerator() => this;
}
