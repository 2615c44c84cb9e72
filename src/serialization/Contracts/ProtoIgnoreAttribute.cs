namespace KXProtoBuf;

/// <summary>The member never travels.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoIgnoreAttribute : Attribute;
