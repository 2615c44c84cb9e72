namespace KXFrameWork.Common;

/// <summary>A container bean that is found only by its interfaces that are <see cref="IContainerAware"/>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXRegisterOnlyContainerAwareAttribute : Attribute;
