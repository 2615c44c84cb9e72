namespace KXFrameWork.Common;

/// <summary>A class of self-tests.</summary>
/// <param name="includeAll">Every method is one, marked or not.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXFixtureClassAttribute(bool includeAll = false) : Attribute
{
    public bool IncludeAll => includeAll;
}
