namespace MLib;

/// <summary>Names the <see cref="IPluginController"/> of a plug-in.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXPlugInControllerAttribute(Type type) : Attribute, IHasType
{
    public Type TheType => type;
}

/// <summary>What a plug-in does when it comes and goes. Each call gets an object of its own.</summary>
public interface IPluginController
{
    void OnLoad(
        bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder, string plugInFolder, string configJson);

    void OnUnload(bool newVerLoaded, string reason);
    void OnLoadInMainDomain(bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder);
}

/// <summary>Names the class of a module that console programs run when the module is loaded.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXHasEntryPointAttribute(Type type) : Attribute, IHasType
{
    public Type TheType => type;
}

public interface IRunWhenAsmLoaded
{
    void OnAsmLoaded();
}

/// <summary>An annotation of a module that names one of its classes.</summary>
public interface IHasType
{
    Type TheType { get; }
}
