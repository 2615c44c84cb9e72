namespace KXFrameWork.Common;

/// <summary>A self-test.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class KXFixtureAttribute : Attribute;
