using System.Reflection;
using System.Text.RegularExpressions;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The framework's own folders, the build and the platform. Nothing changes while the program runs.</summary>
public static partial class KXEngineEnv
{
    public static string ProjectPath { get; } = KXAppEngine.ProjectRoot;
    public static string DebugPath { get; } = KXAppEngine.DebugPath;

    /// <summary>Where the texts are authored that come with the program.</summary>
    public static string ResourcesPath { get; } = KXAppEngine.DataPath.Sub("Resources/");

    public static string ConfigPath { get; } = ProjectPath.Sub("/data/KXConfigTable/");

    /// <summary>Downloaded files that replace shipped ones.</summary>
    public static string HotPatchFolder { get; } = KXAppEngine.PersistentDataPath.Sub("corvan_hotpatch");

    /// <summary>Files that somebody put there by hand, to replace shipped ones.</summary>
    public static string ManualHotPatchFolder { get; } =
        KXRuntimeOptions.ReadOrDefault("HotPatchFolder.txt", KXAppEngine.PersistentDataPath).Trim().Sub("StreamingAssets");

    public static string PersistentDataPath { get; } = KXAppEngine.PersistentDataPath;
    public static string StreamingAssetsPath { get; } = KXAppEngine.StreamingAssetsPath;
    public static string ProductName { get; } = KXAppEngine.ProductName;
    public static string EngineVersion { get; } = KXAppEngine.EngineVersion.Replace("2018.", "", StringComparison.Ordinal);
    public static int Platform { get; } = KXAppEngine.Platform;
    public static string PlatformShortName { get; } = GetPlatformShortName();
    public static bool IsEditor { get; } = KXAppEngine.IsEditor;
    public static bool IsEditorOrStandardWin { get; } = IsEditor || PlatformAware.IsTargetWindowsPlayer;
    public static bool IsEditorOrIOS { get; } = IsEditor || PlatformAware.TargetPlatform == PlatformKind.IosPlayer;
    public static int TargetFrameRate { get; } = KXAppEngine.TargetFrameRate;

    /// <summary>From which commit the program was published, and when; "NA" for one that wasn't.</summary>
    public static string CurrentBuildSysInfo { get; } =
        IsEditor ? ReadCurrentBuildInfo() : PackagedText(CurrentBuildSysInfoKey) ?? NotedByPublishing() ?? "NA";

    /// <summary>The stamp at its end, "1223-0925".</summary>
    public static string CurrentBuildMMDD => CurrentBuildSysInfo[(CurrentBuildSysInfo.LastIndexOf(' ') + 1)..];

    public static string CurrentBuildTarget => PlatformAware.GetCurrentTargetPlatformStr();

    /// <summary>Desktops end in an orderly way; phones just stop.</summary>
    public static bool NeedElegantDispose => (EnginePlatform)Platform is EnginePlatform.MacEditor or EnginePlatform.Mac
        or EnginePlatform.Windows or EnginePlatform.WindowsEditor or EnginePlatform.Linux or EnginePlatform.LinuxEditor;

    public static bool RunInPureClient => !NeedElegantDispose;
    public static bool IsRuningInIOS => PlatformAware.TargetPlatform == PlatformKind.IosPlayer && !IsEditor;

    public static Regex CEvaluesV2TagRegex { get; } = new("kxframework_cevalues_(.+).bytes", RegexOptions.CultureInvariant);
    public static Regex CEvaluesV2TagRegexListVer { get; } = new("listver_kxframework_cevalues_(.+).bytes", RegexOptions.CultureInvariant);

    public static string InPersistentDataFolder(string file) => PersistentDataPath.EasySub(file);
    public static string InStreamingAssetsFolder(string file) => StreamingAssetsPath.EasySub(file);
    public static string InHotPatchFolder(string file) => HotPatchFolder.EasySub(file);
    public static string InManualHotPatchFolder(string file) => ManualHotPatchFolder.EasySub(file);

    public static string EasySub(string dir, string file) => PathStrExts.EasySub(dir, file);

    /// <summary>A setting that was packed with the program.</summary>
    public static string? GetRuntimeConfig(string key) =>
        PackagedText(RuntimeConfigAssetsRoot + key)
        // What follows a dot in its name isn't the file's extension.
        ?? (key.Contains('.') ? PackagedText($"{RuntimeConfigAssetsRoot}{key}.txt") : null);

    public static bool IsRuntimeConfig(string key) => GetRuntimeConfig(key) is not null;

    /// <summary>The language of a table's file: "en" of "kxframework_cevalues_en.bytes".</summary>
    public static string? GetV2Tag(string bundleName) => Tag(CEvaluesV2TagRegex, bundleName);

    public static string? GetV2TagListVer(string bundleName) => Tag(CEvaluesV2TagRegexListVer, bundleName);

    public static string GetPlatformShortName() => (EnginePlatform)Platform switch
    {
        EnginePlatform.MacEditor => "果编",
        EnginePlatform.Windows => "微",
        EnginePlatform.WindowsEditor => "编",
        EnginePlatform.IPhone => "果",
        EnginePlatform.Android => "安",
        var other => other.ToString(),
    };

    private static string? Tag(Regex pattern, string name) => pattern.Match(name) is { Success: true } match ? match.Groups[1].Value : null;

    private static string? NotedByPublishing() => Assembly.GetEntryAssembly()?
        .GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(static note => note.Key == "Build")?.Value;

    private static string? PackagedText(string key) => PlatformAware.EngineContext ? PlatformImpl.Host.PackagedText(key) : null;
}
