namespace KXProtoBuf;

/// <summary>A method to call before members are read into the object.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoBeforeDeserializationAttribute : Attribute;
