namespace KXFrameWork.Common;

/// <summary>A service method, called by the name of its class and its own.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXSMethodLongAttribute : Attribute;
