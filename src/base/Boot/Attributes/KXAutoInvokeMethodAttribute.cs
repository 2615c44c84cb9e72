namespace KXFrameWork.Common;

/// <summary>The static method that a class marked with <see cref="KXInitOnBootAttribute"/> runs at the boot.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class KXAutoInvokeMethodAttribute : Attribute;
