using System.Runtime.CompilerServices;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The facts that the framework starts from: versions, build time, folders.</summary>
public static class KXBasic
{
    public const string KXVersion = "KX 1.0";
    public const string VersionLong = "23-0420/HotFromDownLoad";

    private const int MaxDescription = 79;

    private static readonly Lazy<DateTime?> buildDT = new(() => typeof(KXBasic).Assembly.GetBuildDateMW());
    private static string? projectRoot;
    private static string? tempFolder;
    private static readonly InterlockedFlag hooksRun = new();
    private static readonly OneTimeRunHelper banner = new();
    private static volatile bool started;

    public static IMLibBasicSupport MLibBasicSupport => MLibMin.MLibBasicSupport;
    public static IMLibSupport MLibSupport => MLibMin.MLibSupport;

    /// <summary>When the framework was built (UTC), if the build says so.</summary>
    public static DateTime? BuildDT => buildDT.Value;
    public static string? BuildTime => BuildDT?.ToLocalTime().DTToStringShort();
    public static string BuildAge => BuildDT is { } built ? (DateTime.UtcNow - built).FormatTimeSpanShort() : "NA";

    /// <summary>Null until the platform knows it; then it stays.</summary>
    public static string? ProjectRoot => projectRoot ??= MLibSupport.ProjectRoot?.FullPathG();

    /// <summary>Where diagnostic files go: the platform's folder for such things, else "_KXTemp" below the project root.</summary>
    public static string? TempFolder => tempFolder ??= MLibSupport.TempRoot?.FullPathG() ?? ProjectRoot?.Sub("_KXTemp");

    /// <summary>
    /// Everything that prints, binds or links calls this first, so that the banner is the first thing to be seen. The
    /// framework's state doesn't depend on it.
    /// </summary>
    public static void Touch()
    {
        if (started)
            return;
        // A hook may wait for a thread that logs, so nobody waits for the hooks.
        if (hooksRun.TrySetFlag())
            RunLoadHooks();
        banner.TryRunOnce(static () =>
        {
            try { Start(); }
            finally { started = true; }
        });
    }

    private static void RunLoadHooks()
    {
        if (!PlatformImpl.RunInMSConsole)
            return;
        AppDomain.CurrentDomain.AssemblyLoad += (_, loaded) => loaded.LoadedAssembly.TryInvokeKXOnLoaded();
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            assembly.TryInvokeKXOnLoaded();
    }

    private static void Start()
    {
        SharedG.Touch();
        ApplicationEventHub.OnExitEditMode += SharedG.MarkAppStart;
        if (KXBasicConfig.NoLogo)
            return;
        if (PlatformImpl.IsEditor)
        {
            MLibBasicSupport.Success($"KX 2026 $[{PlatformImpl.TargetPlatform}/{AheadOfTimeHolder.Desc}]");
            return;
        }
        MLibBasicSupport.SuppressStackTrace();
        MLibBasicSupport.Info(Banner(Description(), Mini.ProcessAge));
        if (!PlatformImpl.RunInMSConsole || KXBasicConfig.ShowStacktraceInConsole)
            Mini.ShowFullStackTrace(false);
        if (ProjectRoot?.Sub("KXAppInfo.txt").SafeReadAllText() is { } info)
            info.InfoToMini();
    }

    private static string Description() =>
        (PlatformImpl.RunInMSConsole
            ? $"[{RuntimeInfoHolder.SafeFrameWorkDesc}] [{RuntimeInfoHolder.SafeOSDesc}]"
            : $"[{PlatformImpl.TargetPlatform}] [{AheadOfTimeHolder.Desc}] V[{Environment.Version}]")
        .Replace("microsoft-standard-WSL2", "MS-WSL2", StringComparison.Ordinal)
        .Replace("Microsoft Windows", "MSWin", StringComparison.Ordinal)
        .Replace("Microsoft", "MS", StringComparison.Ordinal);

    // CR LF line ends, whatever the source file has. The description goes over the line that begins with X, the age to Y.
    private static readonly string KXLogo = string.Join("\r\n",
        "",
        "",
        "         X   ",
        "                                                                                ",
        "         ██╗  ██╗██╗  ██╗                  __",
        "         ██║ ██╔╝╚██╗██╔╝              ___( o)>",
        "         █████╔╝  ╚███╔╝               \\ <_. )",
        "         ██╔═██╗  ██╔██╗                `---'",
        "         ██║  ██╗██╔╝ ██╗                2026",
        "         ╚═╝  ╚═╝╚═╝  ╚═╝",
        "                Y",
        "  ");

    /// <summary>The description covers as much of the logo as it is long, from the X on.</summary>
    internal static string Banner(string description, string age)
    {
        if (description.Length > MaxDescription)
            description = description[..MaxDescription];
        var x = KXLogo.IndexOf('X', StringComparison.Ordinal);
        var y = KXLogo.IndexOf('Y', StringComparison.Ordinal);
        return $"{KXLogo[..x]}{description}{KXLogo[(x + description.Length)..y]}@{age}{KXLogo[(y + 1)..]}";
    }
}

public static class KXBasicConfig
{
    /// <summary>Starts without the banner.</summary>
    public static bool NoLogo { get; set; }

    /// <summary>Tells in a console program too who first used the framework.</summary>
    public static bool ShowStacktraceInConsole { get; set; }
}

/// <summary>The engine's side calls this first of all, so that the banner can say how the code was compiled.</summary>
public static class KXBasicEngineSetter
{
    public static void Touch()
    {
        AheadOfTimeHolder.Enabled ??= !RuntimeFeature.IsDynamicCodeCompiled;
        KXBasic.Touch();
    }
}
