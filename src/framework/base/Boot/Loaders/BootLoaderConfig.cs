namespace KXFrameWork.Common;

public static class BootLoaderConfig
{
    /// <summary>Assemblies of the platform, which have nothing that boots.</summary>
    private static readonly List<string> names = ["system.", "microsoft.", "mscorlib", "netstandard"];

    /// <summary>What the boot does. Without it, it looks for classes marked with <see cref="KXInitOnBootAttribute"/>.</summary>
    public static Action? ManulBootAction { get; set; }

    /// <summary>Writes what the marked classes did as source, for a boot action that does the same.</summary>
    public static bool GenCode { get; set; } = KXRuntimeOptions.Has("GenBootCode", false);

    public static bool EnableLog { get; set; } = KXRuntimeOptions.Has("Log_BootLoader_Info", false);
    public static bool EnableWarnLog { get; set; } = KXRuntimeOptions.Has("Log_BootLoader_Warn", false);

    /// <summary>Tells who started the boot.</summary>
    public static bool LogStackTrace { get; set; } = KXRuntimeOptions.Has("Log_BootLoader_StackTrace", false);

    /// <summary>When there are some, only these marked classes boot and nobody searches for others.</summary>
    public static HashSet<Type> IncludeTypes { get; } = [];

    public static void AddIncludeTypes(IEnumerable<Type> types) => IncludeTypes.UnionWith(types);

    /// <summary>Leaves out the assemblies whose name begins like this, in any case.</summary>
    public static void AddNameBegin(string name) => names.Add(name);

    public static bool Skip(string name) => names.Any(one => name.StartsWith(one, StringComparison.OrdinalIgnoreCase));
    public static bool NeedScan(string name) => !Skip(name);
}
