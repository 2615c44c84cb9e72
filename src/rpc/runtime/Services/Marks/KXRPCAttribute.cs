namespace KXFrameWork.Common;

/// <summary>The same as <see cref="KXSMethodAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXRPCAttribute : Attribute;
