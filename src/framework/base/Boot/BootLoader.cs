namespace KXFrameWork.Common;

/// <summary>
/// Starts the framework, once: with the program's own boot action, or else with the classes that say by their attributes
/// that they boot. Whoever needs the framework first starts it.
/// </summary>
public static class BootLoader
{
    /// <summary>Where the boot writes what it did as source, if it is asked to.</summary>
    public static string? GenCode => BootLoaderConfig.GenCode ? PlatformAware.InTemp("_BootCode.cs") : null;

    private static void Boot()
    {
        KXBasic.Touch();
        if (BootLoaderConfig.LogStackTrace)
        {
            Mini.Warn("BootLoader()");
            Mini.ShowFullStackTrace(true);
        }
        try
        {
            if (BootLoaderConfig.ManulBootAction is { } action)
            {
                Announce("手工Boot");
                action();
            }
            else
                new AttributeBoot().Do();
        }
        finally
        {
            ApplicationEventHub.InvokeBeforeBootCompleted();
            ApplicationEventHub.InvokeWhenBooted();
        }
    }

    internal static void Announce(string what) =>
        Mini.Warn(BootLoaderConfig.EnableWarnLog, $"★☆★☆★☆★☆★☆★☆  -= {what}!!! =- ☆★☆★☆★☆★☆★☆★☆★☆★");

    public static class Toucher
    {
        private static readonly OneTimeRunHelper boot = new();
        private static readonly OneTimeRunHelper touch = new();

        /// <summary>The boot has begun.</summary>
        public static bool Inited => boot.Runned;

        /// <summary>Who wanted the framework first, and when.</summary>
        public static string? TouchStatus { get; private set; }
        public static DateTime TouchDT { get; private set; }
        public static string TouchAge => (DateTime.UtcNow - TouchDT).FormatTimeSpanShort();

        /// <summary>
        /// Returns when the framework has booted; at once where the boot itself calls, on whatever thread. What the boot
        /// throws reaches only the caller that ran it.
        /// </summary>
        public static void Do(string memo)
        {
            boot.TryRunOnce(Boot);
            touch.TryRunOnce(() =>
            {
                (TouchStatus, TouchDT) = (memo, DateTime.UtcNow);
                AdvBootLogger.Trace("BootLoader.Touch({0})", memo);
            });
        }
    }
}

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
