namespace KXFrameWork.Common;

/// <summary>The static method that a class marked with <see cref="KXInitOnBootAttribute"/> runs at the boot.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class KXAutoInvokeMethodAttribute : Attribute;

/// <summary>Keeps a class that boots out of the scan: somebody names it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXExcludeFromScanAttribute : Attribute;

/// <summary>A self-test.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class KXFixtureAttribute : Attribute;

/// <summary>A class of self-tests.</summary>
/// <param name="includeAll">Every method is one, marked or not.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXFixtureClassAttribute(bool includeAll = false) : Attribute
{
    public bool IncludeAll => includeAll;
}

/// <summary>A class that boots, with its methods that are marked <see cref="KXAutoInvokeMethodAttribute"/>.</summary>
/// <param name="order">Smaller runs first.</param>
/// <param name="name">Says in logs what it is for.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXInitOnBootAttribute(int order, string name = "") : Attribute
{
    public const int SYS_DEFAULT_ORDER = 256;
    public const int APP_DEFAULT_ORDER = 1024;

    public int Order => order;
    public string Name => name;
}

/// <summary>A method that people call from a tool.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class KXManualInvokeMethodAttribute : Attribute;

/// <summary>A class that boots and that the main module's list may leave out.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXOptionalAttribute : Attribute;

/// <summary>A container bean that is found by its class too, see <see cref="IOCBeanComplex{T}"/>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXRegisterClassAttribute : Attribute;

/// <summary>A container bean that is found only by its interfaces that are <see cref="IContainerAware"/>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXRegisterOnlyContainerAwareAttribute : Attribute;
