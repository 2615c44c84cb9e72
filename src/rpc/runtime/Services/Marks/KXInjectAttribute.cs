namespace KXFrameWork.Common;

/// <summary>Filled, for each call, with what the caller sends beside the arguments.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class KXInjectAttribute : Attribute;
