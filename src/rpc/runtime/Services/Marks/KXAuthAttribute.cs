namespace KXFrameWork.Common;

/// <summary>Only for callers who have logged in.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class KXAuthAttribute : Attribute;
