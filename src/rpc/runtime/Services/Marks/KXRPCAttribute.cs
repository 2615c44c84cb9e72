namespace KXFrameWork.Common;

/// <summary>Another name for <see cref="KXSMethodAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXRPCAttribute : Attribute;
