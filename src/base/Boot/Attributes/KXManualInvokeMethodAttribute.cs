namespace KXFrameWork.Common;

/// <summary>A method that people call from a tool.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class KXManualInvokeMethodAttribute : Attribute;
