namespace KXProtoBuf;

/// <summary>On a base type: objects of the derived type can stand for it, with their own members in this field.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface, AllowMultiple = true, Inherited = false)]
public sealed class ProtoIncludeAttribute(int tag, Type knownType) : Attribute
{
    public int Tag { get; } = tag;
    public Type KnownType { get; } = knownType;
    public DataFormat DataFormat { get; set; }
}
