using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The framework's own folders, the build and the platform. Nothing changes while the program runs.</summary>
public static class KXEngineEnv
{
    // Names of files and assets that tables, resources and patches share. Stored files and servers know them too.

    public const string RuntimeConfigAssetsRoot = "KXFrameWork/RuntimeConfig/";
    public const string OSExtraKey = "KXFrameWork.Common.EngineALiCloudLogSourceAgent.OS.Extra";
    public const string AppVersionKey = "KXFrameWork.Common.EngineALiCloudLogSourceAgent.OS.AppVersion";
    public const string CurrentBuildSysInfoKey = "KXFrameWork/lastbuildsysinfo";
    public const string BasaltStringsPBKey = "KXFrameWork/BasaltStringPB";

    public const string StreamingAssetsKeyRoot = "Assets/StreamingAssets";
    public const string ResourceOutputKeyRoot = "Assets/BuildSource/NO_SVN_Corvan";
    public const string ResourceABIndexFile = ResourceOutputKeyRoot + "/resourceindex.bytes";
    public const string ResourceABIndexFileV2 = ResourceOutputKeyRoot + "/resourceindex_v2.bytes";
    public const string ResourceABIndexABName = "kxframework_resourceabindex.bundle";
    public const string ResourceABIndexABNameV2 = "kxframework_resourceabindex_v2.bundle";
    public const string ResourceABIndexABNameV3 = "kxframework_resourceabindex_v3.bytes";

    public const string ValuesFileShortName = "values.bytes";
    public const string ValuesFileListVerShortName = "listver_values.bytes";
    public const string ValuesFileListVerPatchShortName = "listver_values_patch.bytes";
    public const string CEValuesABName = "kxframework_cevalues.bytes";
    public const string CEValuesV2ABName = "kxframework_cevalues_{0}.bytes";
    public const string CEValuesV2ABNameFilter = "kxframework_cevalues_*.bytes";
    public const string CEValuesABNameListVer = "listver_kxframework_cevalues.bytes";
    public const string CEValuesABNameListVerPatch = "listver_kxframework_cevalues_patch.bytes";
    public const string CEValuesABNameListVerV3 = "listintern_kxframework_cevalues.bytes";
    public const string CEValuesABNameListVerV4 = "listtrump_kxframework_cevalues.bytes";
    public const string CEValuesABNameListVerV4Full = "listtrumpfull_kxframework_cevalues.bytes";
    public const string CEValuesV2ABNameListVer = "listver_kxframework_cevalues_{0}.bytes";
    public const string CEValuesV2ABNameFilterListVer = "listver_kxframework_cevalues_*.bytes";
    public const string CELuaABName = "kxframework_lua.bytes";
    public const string CEFilterABName = "kxframework_filter.bytes";

    public const string CEValuesPath = StreamingAssetsKeyRoot + "/" + CEValuesABName;
    public const string CEValuesPathListVer = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVer;
    public const string CEValuesPathListVerV3 = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerV3;
    public const string CEValuesPathListVerV4 = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerV4;
    public const string CEValuesPathListVerV4Full = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerV4Full;
    public const string CEValuesPathListVerPatch = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerPatch;
    public const string CEValuesV2Path = StreamingAssetsKeyRoot + "/" + CEValuesV2ABName;
    public const string CEValuesV2PathListVer = StreamingAssetsKeyRoot + "/" + CEValuesV2ABNameListVer;
    public const string CELuaPath = StreamingAssetsKeyRoot + "/" + CELuaABName;
    public const string CEFilterPath = StreamingAssetsKeyRoot + "/" + CEFilterABName;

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

    // What authoring tools prepare for a build.

    /// <summary>Keeps who builds now, where and when, as a text that comes with the program.</summary>
    public static void WriteCurrentBuildInfo()
    {
        ThrowInNotInEditor(nameof(WriteCurrentBuildInfo));
        var now = DateTime.Now;
        var info = string.Create(CultureInfo.InvariantCulture,
            $"Built by [{PlatformAware.SysUser}] from [{Path.GetFullPath(".")}] at [{now:yyyy-MM-dd HH:mm:ss.fff}] {now:MMdd-HHmm}");
        AdvBootLogger.Trace("{0}", info);
        BuildInfoFile.WriteAllText(info);
    }

    public static string ReadCurrentBuildInfo()
    {
        ThrowInNotInEditor(nameof(ReadCurrentBuildInfo));
        return BuildInfoFile.ExistsAsFile() ? BuildInfoFile.ReadAllText() : "NA";
    }

    /// <summary>Packs the names that servers use for methods and types, as far as they have changed.</summary>
    public static void WriteBasaltStringsToResource()
    {
        ThrowInNotInEditor(nameof(WriteBasaltStringsToResource));
        var cache = PlatformAware.InTemp("_BasaltStrings.bytes");
        if (!cache.ExistsAsFile())
            return;
        var bytes = File.ReadAllBytes(cache);
        var packed = ResourcesPath.Sub(BasaltStringsPBKey + ".bytes");
        if (packed.ExistsAsFile() && bytes.AsSpan().SequenceEqual(File.ReadAllBytes(packed)))
            return;
        DefaultLogger.One.Success("更新了BasaltString");
        packed.WriteAllBytes(bytes);
    }

    /// <summary>Makes the packed settings equal to the authored ones, and tells whether they weren't.</summary>
    public static bool MirrorConfigToResources()
    {
        ThrowInNotInEditor(nameof(MirrorConfigToResources));
        // Whoever wants to keep a setting but not ship it writes a 1 after its name.
        var authored = ConfigPath.GetTopFiles().Where(file => file.Extension == "" && !file.Name.EndsWith('1')).ToList();
        var packed = ResourcesPath.Sub(RuntimeConfigAssetsRoot).CreateDir();
        var names = authored.SelectMany(file => (string[])[file.Name + ".txt", file.Name + ".txt.meta"]).ToHashSet(StringComparer.Ordinal);
        var changed = false;
        foreach (var stale in packed.GetTopFiles().Where(file => !names.Contains(file.Name)))
        {
            stale.Delete();
            changed = true;
        }
        foreach (var file in authored)
        {
            var text = File.ReadAllText(file.FullName);
            var copy = packed.Sub(file.Name + ".txt");
            if (copy.ExistsAsFile() && File.ReadAllText(copy) == text)
                continue;
            copy.WriteAllText(text);
            changed = true;
        }
        return changed;
    }

    public static void ThrowInNotInEditor(string name) => Mini.ThrowIfFalse(IsEditor, "MW编程错误:{0}只能在Editor下运行", name);

    private static string BuildInfoFile => ResourcesPath.Sub(CurrentBuildSysInfoKey + ".txt");
}

/// <summary>
/// The settings that a build of the game was packed with: texts in content/Resources/KXFrameWork/RuntimeConfig, whose names
/// are in small letters.
/// </summary>
public sealed class AppConfigProviderEngine : SingletonI<AppConfigProviderEngine, IAppConfigProvider>, IAppConfigProvider
{
    public string[] Keys =>
    [
        .. (World.CurrentOrNull?.Assets.BuiltIn.Keys ?? [])
            .Where(key => key.StartsWith(KXEngineEnv.RuntimeConfigAssetsRoot, StringComparison.Ordinal))
            .Select(Path.GetFileNameWithoutExtension)!,
    ];

    public string? Get(string key) => KXEngineEnv.GetRuntimeConfig(key)?.Trim();
}
