namespace KXFrameWork.SPojo;

/// <summary>Only the side that owns the data may write this.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, Inherited = false)]
public sealed class SPojoNeedFullControlToWriteAttribute : Attribute;
