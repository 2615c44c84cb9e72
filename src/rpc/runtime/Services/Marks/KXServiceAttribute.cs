namespace KXFrameWork.Common;

/// <summary>Makes the marked methods of a class callable by name, also from other processes.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXServiceAttribute(
    string? category = null, CodeGenMode codeGenMode = CodeGenMode.None, string? format = null,
    bool asClass = false, bool disabledByDefault = false, bool noGlobal = false) : Attribute
{
    public KXServiceAttribute(
        string? category, string? extFormat, CodeGenMode codeGenMode = CodeGenMode.None, string? format = null,
        bool disabledByDefault = false, bool noGlobal = false)
        : this(category, codeGenMode, format, false, disabledByDefault, noGlobal) => ExtFormat = extFormat;

    /// <summary>Groups methods in lists; those that begin with "_" are left out unless asked for.</summary>
    public string? Category => category;

    /// <summary>Nobody finds the methods before the class is enabled in their context.</summary>
    public bool DisabledByDefault => disabledByDefault;

    /// <summary>Keeps the class out of the default context.</summary>
    public bool NoGlobal => noGlobal;

    // These say what is generated for callers: folder/namespace.class, each part optional.

    public string? Format => format;
    public string? ExtFormat { get; }
    public CodeGenMode CodeGenMode => codeGenMode;
    public bool AsClass => asClass;
}
