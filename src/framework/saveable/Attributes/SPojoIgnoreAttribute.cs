namespace KXFrameWork.SPojo;

/// <summary>A property that is worked out and not kept.</summary>
[AttributeUsage(AttributeTargets.Property, Inherited = false)]
public sealed class SPojoIgnoreAttribute : Attribute;
