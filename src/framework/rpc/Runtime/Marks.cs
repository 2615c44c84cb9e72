namespace KXFrameWork.Common;

/// <summary>An action for players who have logged in.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXActionNeedAuthAttribute : Attribute;

/// <summary>Only for callers who have logged in.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class KXAuthAttribute : Attribute;

/// <summary>Plug-ins get a copy of this library of their own.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXGenerallyNotShared : Attribute;

/// <summary>Can be replaced while the program runs.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXHotReloadable : Attribute
{
    public string? Name { get; set; }
}

/// <summary>Filled, for each call, with what the caller sends beside the arguments.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class KXInjectAttribute : Attribute;

/// <summary>Open to everyone in a class that asks for a login.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXNoAuthAttribute : Attribute;

/// <summary>Another name for <see cref="KXSMethodAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXRPCAttribute : Attribute;

/// <summary>Another name for <see cref="KXSMethodLongAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXRPCLongAttribute : Attribute;

/// <summary>A service method, called by an address of its choice.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXSAddressableAttribute(string? address) : Attribute
{
    public string? Address => address;
}

/// <summary>A service method, called by its own name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXSMethodAttribute : Attribute;

/// <summary>A service method, called by the name of its class and its own.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXSMethodLongAttribute : Attribute;

/// <summary>Calls need no order, whatever the class says.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class KXSNoQueue() : KXSQueuedAttribute(0);

/// <summary>Calls arrive in order, through one of the caller's queues. A method's own mark beats that of its class.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public class KXSQueuedAttribute : Attribute
{
    /// <param name="queueId">1 to 7, or 0 for none.</param>
    public KXSQueuedAttribute(int queueId = 1)
    {
        if (queueId is < 0 or > 7)
            throw new Exception("queueId [0,7]");
        QueueId = queueId;
    }

    public int QueueId { get; }
}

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

/// <summary>What is generated for those who call a service.</summary>
[Flags]
public enum CodeGenMode
{
    None = 0,
    /// <summary>A method for each call.</summary>
    NormalCall = 1,
    /// <summary>Packers for calls without a result.</summary>
    VoidPack = 2,
    /// <summary>Packers for calls with a result.</summary>
    ReturnablePack = 4,
    /// <summary>The calls have an RPC client of their own.</summary>
    Member = 8,
    /// <summary>The calls are offered as an IServiceWrapper.</summary>
    Interface = 16,
    All = NormalCall | VoidPack | ReturnablePack | Member | Interface,
}
