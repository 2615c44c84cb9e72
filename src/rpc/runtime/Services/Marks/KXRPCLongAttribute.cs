namespace KXFrameWork.Common;

/// <summary>Another name for <see cref="KXSMethodLongAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXRPCLongAttribute : Attribute;
