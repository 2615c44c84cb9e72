namespace KXProtoBuf;

/// <summary>The number that stands for a member of an enumeration instead of its own.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ProtoEnumAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}
