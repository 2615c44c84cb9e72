namespace KXFrameWork.SPojo;

/// <summary>Keeps a property that is not public.</summary>
[AttributeUsage(AttributeTargets.Property, Inherited = false)]
public sealed class SPojoIncludeAttribute : Attribute;
