namespace KXProtoBuf;

/// <summary>A static method that converts to or from a surrogate, before any conversion operator.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoConverterAttribute : Attribute;
