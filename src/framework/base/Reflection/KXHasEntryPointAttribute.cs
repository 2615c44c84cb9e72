namespace MLib;

/// <summary>Names the class of a module that console programs run when the module is loaded.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXHasEntryPointAttribute(Type type) : Attribute, IHasType
{
    public Type TheType => type;
}
