namespace KXFrameWork.Common;

/// <summary>A service method, called by its own name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXSMethodAttribute : Attribute;
