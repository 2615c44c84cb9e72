namespace KXProtoBuf;

/// <summary>A method to call after the object was read.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoAfterDeserializationAttribute : Attribute;
