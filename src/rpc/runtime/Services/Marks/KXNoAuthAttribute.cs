namespace KXFrameWork.Common;

/// <summary>Open to everyone in a class that asks for a login.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXNoAuthAttribute : Attribute;
