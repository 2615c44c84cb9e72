namespace Corvane.ResourceManager;

/// <summary>Files that came after the game was installed, and now count instead of the packaged ones.</summary>
public static partial class HotPatch
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("HotPatch");

    private static IReadOnlySet<string> _ABNamesInPatch = new HashSet<string>();
    private static IPatchBundle? _patches;
    private static string? _Platform;

    static HotPatch()
    {
        ClearIfAsked();
        HotPatchMD5LocalCacheConfig.HotPatchBorn = true;
        UseInstalled();
    }

    /// <summary>With the number of its patches, once somebody knows the newest.</summary>
    public static string? CurrentVersion { get; set; }

    /// <summary>Every file in the folder counts, listed or not.</summary>
    public static bool UnsafeHotPatch { get; set; }

    /// <summary>Does what is done once, now.</summary>
    public static void Warmup() { }

    /// <summary>From now on the files of this version count, as far as they are there.</summary>
    /// <param name="indexSvr">Who says so, for the log.</param>
    public static void ColdInit(IGameVersionInfo gv, string? platform, string indexSvr)
    {
        (_patches, _Platform) = (gv.patches, platform);
        _ABNamesInPatch = FilesOf(_patches, platform).Select(static file => file.name!).ToHashSet(StringComparer.Ordinal);
        CurrentVersion = gv.DetailVersion;
        _Logger.Warn("最新热更版本 {0}:{1} {2}个AB包 @{3}", CurrentVersion, platform, _ABNamesInPatch.Count, indexSvr);
    }

    /// <summary>From now on the newest version counts of which every file has arrived.</summary>
    public static void UseInstalled() => _ABNamesInPatch = InstalledPatches.Names();

    /// <summary>Where the newest copy of a packaged file lies.</summary>
    public static string GetABFilePath(string abName) => TryGetFilePathInPatch(abName) ?? KXEngineEnv.InStreamingAssetsFolder(abName);

    /// <summary>Null when the packaged copy is the newest.</summary>
    public static string? TryGetFilePathInPatch(string abName)
    {
        if (HotPatchTestConfig.ManualHotPatchEnabled && KXEngineEnv.InManualHotPatchFolder(abName) is var manual && File.Exists(manual))
        {
            _Logger.NoTouch().WarnOnce("[{0}] 从手工热更目录加载, 最后修改 [{1:yyyy-MMdd HH:mm:ss.fff}]", abName, File.GetLastWriteTime(manual));
            return manual;
        }
        if (!ExistInPatchConfig(abName) || KXEngineEnv.InHotPatchFolder(abName) is var patched && !File.Exists(patched))
            return null;
        _Logger.NoTouch().DebugOnce("从热更目录加载 {0}", abName);
        return KXEngineEnv.InHotPatchFolder(abName);
    }

    public static bool ExistInPatchConfig(string abName) => UnsafeHotPatch || _ABNamesInPatch.Contains(abName);

    /// <summary>Files for a platform; none for no platform.</summary>
    internal static IEnumerable<IPatchFile> FilesOf(IPatchBundle? bundle, string? platform) => platform.Visible()
        ? (bundle?.Files ?? []).Where(file => file.platform?.Contains(platform, StringComparison.Ordinal) == true) : [];
}
