namespace KXProtoBuf;

/// <summary>A method to call before the object is written.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoBeforeSerializationAttribute : Attribute;
