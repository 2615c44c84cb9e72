namespace KXFrameWork.SPojo;

/// <summary>Only the side that owns the data has this; the other side is never told.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, Inherited = false)]
public sealed class SPojoPrivateAttribute : Attribute;
