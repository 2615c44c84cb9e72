namespace MLib;

/// <summary>Names the <see cref="IPluginController"/> of a plug-in.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXPlugInControllerAttribute(Type type) : Attribute, IHasType
{
    public Type TheType => type;
}
