namespace KXFrameWork.Common;

/// <summary>A class that boots and that the main module's list may leave out.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXOptionalAttribute : Attribute;
