namespace MLib;

/// <summary>Names the class of a module that console programs run when the module is loaded.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXHasEntryPointAttribute(Type type) : Attribute, IHasType
{
    public Type TheType => type;
}

/// <summary>Names the <see cref="IPluginController"/> of a plug-in.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXPlugInControllerAttribute(Type type) : Attribute, IHasType
{
    public Type TheType => type;
}

/// <summary>An annotation of a module that names one of its classes.</summary>
public interface IHasType
{
    Type TheType { get; }
}

/// <summary>What a plug-in does when it comes and goes. Each call gets an object of its own.</summary>
public interface IPluginController
{
    void OnLoad(
        bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder, string plugInFolder, string configJson);

    void OnUnload(bool newVerLoaded, string reason);
    void OnLoadInMainDomain(bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder);
}

public interface IRunWhenAsmLoaded
{
    void OnAsmLoaded();
}

/// <summary>The member is stored with the rows of its table although its XML has no place for it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXProtoMemberAttribute : Attribute;

/// <summary>The member isn't stored with the rows of its table although its XML has a place for it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXNoProtoMemberAttribute : Attribute;

/// <summary>Samples of whole object graphs leave out this type or member.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Field | AttributeTargets.Property, Inherited = false)]
public sealed class KXNoDeepCreateAttribute : Attribute;

/// <summary>Says between which whole numbers a value lies, both included.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class ValueRangeAttribute : Attribute
{
    public ValueRangeAttribute(long from, long to) => (From, To) = (from, to);
    public ValueRangeAttribute(ulong from, ulong to) => (From, To) = (from, to);
    public ValueRangeAttribute(long value) : this(value, value) { }
    public ValueRangeAttribute(ulong value) : this(value, value) { }

    /// <summary>A long or a ulong, as it was written.</summary>
    public object From { get; }
    public object To { get; }
}

/// <summary>Says that a number is never below zero.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class NonNegativeValueAttribute : Attribute;

/// <summary>Says that a property holds the style of the items in a list control.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class XamlItemStyleOfItemsControlAttribute : Attribute;
