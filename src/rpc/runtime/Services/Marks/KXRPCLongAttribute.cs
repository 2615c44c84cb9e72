namespace KXFrameWork.Common;

/// <summary>The same as <see cref="KXSMethodLongAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXRPCLongAttribute : Attribute;
