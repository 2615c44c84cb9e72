namespace KXProtoBuf;

/// <summary>A method to call after the object was written.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoAfterSerializationAttribute : Attribute;
