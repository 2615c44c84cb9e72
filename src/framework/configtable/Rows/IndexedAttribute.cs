namespace KXFrameWork.ConfigTable;

/// <summary>Rows of this type are found by their key also when they are inside other rows.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class IndexedAttribute : Attribute;
