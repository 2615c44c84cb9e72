namespace KXProtoBuf;

/// <summary>A member of an enumeration and the number that stands for it in the bytes.</summary>
/// <param name="raw">The member's own number, of the enumeration's underlying type.</param>
public readonly struct EnumPair(int wireValue, object raw, Type type)
{
    public readonly object RawValue = raw;
    public readonly object TypedValue = Enum.ToObject(type, raw);
    public readonly int WireValue = wireValue;
}
