namespace KXFrameWork.SPojo;

/// <summary>Makes an exception where only the owner may write. On a class it speaks of free attributes alone, such as the keys of a dictionary.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, Inherited = false)]
public sealed class SPojoFreeWriteAttribute : Attribute;
