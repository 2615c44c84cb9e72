using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The facts that the framework starts from: versions, build time, folders.</summary>
public static partial class KXBasic
{
    public const string KXVersion = "KX 1.0";
    public const string VersionLong = "23-0420/HotFromDownLoad";

    private static readonly Lazy<DateTime?> buildDT = new(() => typeof(KXBasic).Assembly.GetBuildDateMW());
    private static string? projectRoot;
    private static string? tempFolder;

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
}
