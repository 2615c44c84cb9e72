namespace KXFrameWork.Common;

/// <summary>A container bean that is found by its class too, see <see cref="IOCBeanComplex{T}"/>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXRegisterClassAttribute : Attribute;
