namespace KXProtoBuf;

/// <summary>How the keys and values of a dictionary are laid out.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoMapAttribute : Attribute
{
    public DataFormat KeyFormat { get; set; }
    public DataFormat ValueFormat { get; set; }
}
