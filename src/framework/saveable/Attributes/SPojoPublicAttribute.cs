namespace KXFrameWork.SPojo;

/// <summary>Makes an exception in a class that is <see cref="SPojoPrivateAttribute">private</see>.</summary>
[AttributeUsage(AttributeTargets.Property, Inherited = false)]
public sealed class SPojoPublicAttribute : Attribute;
