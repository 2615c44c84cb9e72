using KXFrameWork.Component;
using KXProtoBuf;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Files that came after the game was installed, and now count instead of the packaged ones.</summary>
public static class HotPatch
{
    internal const string Md5Extension = ".md5";

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("HotPatch");

    private static IReadOnlySet<string> _ABNamesInPatch = new HashSet<string>();
    private static IPatchBundle? _patches;
    private static string? _Platform;
    private static MD5CacheInfo? _MD5CacheInfo;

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

    // The folder that patches lie in.

    /// <summary>Deletes what this version doesn't name.</summary>
    /// <returns>The bytes that are left.</returns>
    public static long DeleteAllWastePatches(IGameVersionInfo gv, string? platform)
    {
        if (!KXEngineEnv.HotPatchFolder.ExistsAsFolder())
        {
            _Logger.Info("本机尚未有热更目录，跳过清理热更垃圾。");
            return 0;
        }
        if (!ReferenceEquals(gv.patches, _patches) || platform != _Platform)
        {
            _Logger.Warn("MW编程错误, patches或者platform不一致，重新复位");
            ColdInit(gv, platform, "NA");
        }
        if (_patches.NoPatch())
        {
            ClearAllHotPatchFiles("服务端当前没有热更");
            return 0;
        }
        var files = FilesOf(_patches, _Platform).ToList();
        if (files.Count == 0)
        {
            ClearAllHotPatchFiles("针对本平台无热更 [{0}]，服务端总热更{1}个".f(_Platform, _patches.Files!.Length));
            return 0;
        }
        var kept = files.SelectMany(static file => new[] { file.name!.ToLowerInvariant(), file.name!.ToLowerInvariant() + Md5Extension })
            .ToHashSet(StringComparer.Ordinal);
        var stale = KXEngineEnv.HotPatchFolder.GetTopFiles().Where(file => !kept.Contains(file.Name.ToLowerInvariant())).ToList();
        stale.ForEach(static file => file.Delete());
        GetHotPatchFolderInfo(out var count, out var size);
        _Logger.Info("平台[{0}: 热更文件{1}个/{2}]. 所有平台总热更{3}个. 清理无效的文件 [{4}]个，还剩下 [{5}]个可能可用AB包, {6}",
            _Platform, files.Count, files.Sum(static file => file.SizeSmart).ToMBKBB(), _patches.Files!.Length, stale.Count, count, size.ToMBKBB());
        return size;
    }

    public static void ClearAllHotPatchFiles(string reason)
    {
        _Logger.Warn("应用删除所有热更文件: 原因[{0}]", reason);
        KXEngineEnv.HotPatchFolder.SafeClearDirectory();
    }

    public static void DelThisPatch(string abName)
    {
        KXEngineEnv.InHotPatchFolder(abName).Delete();
        KXEngineEnv.InHotPatchFolder(abName + Md5Extension).Delete();
    }

    public static void GetHotPatchFolderInfo(out int count, out long size)
    {
        var files = PatchedFiles().ToList();
        (count, size) = (files.Count, files.Sum(static file => file.Length));
    }

    /// <summary>The sums of all patched files, as people compare them with a server's.</summary>
    public static string GetHotPatchFileMd5DictJson()
    {
        var suffix = PlatformAware.TargetPlatform switch
        {
            PlatformKind.IosPlayer => "_ios",
            PlatformKind.Android => "_android",
            _ => ResourceSynerConfig.UnitTestMode ? "_" + ResourceSynerConfig.UnitTestPlatform : null,
        };
        if (suffix is null)
            return "{}";
        var start = SharedG.TS;
        var json = PatchedFiles().ToDictionary(file => file.Name + suffix, static file => GetMd5Cached(file.FullName) ?? "").toJson();
        if (SharedG.SinceS(start) > 1)
            _Logger.Info("本次计算本地AB包MD5耗时 [{0}], 总耗时 [{1}]", SharedG.SinceStr(start), MD5Utils.MD5Cost.FormatTimeSpanShort());
        return json;
    }

    private static IEnumerable<FileInfo> PatchedFiles() =>
        KXEngineEnv.HotPatchFolder.GetTopFiles().Where(static file => !file.Extension.Equals(Md5Extension, StringComparison.OrdinalIgnoreCase));

    /// <summary>A developer asked for it in an earlier run.</summary>
    private static void ClearIfAsked()
    {
        if (KXRuntimeOptions.UnSet("ClearAllHotpatches"))
        {
            ClearAllHotPatchFiles("用户远程要求删除");
            HotPatchMD5LocalCacheConfig.MD5CacheFile.SafeDeleteFile();
        }
        if (KXRuntimeOptions.UnSet("ClearAllManualHotpatches"))
            KXEngineEnv.ManualHotPatchFolder.SafeClearDirectory();
    }

    // The sums of files, which are reckoned again only when a file has changed.

    private static Dictionary<string, MD5Info> Sums
    {
        get
        {
            // The first look at patches comes before anything can read the saved ones.
            if (_MD5CacheInfo is null)
                WarmUpMD5Dict();
            return _MD5CacheInfo!.Cache ??= [];
        }
    }

    /// <summary>Null when there is no such file.</summary>
    public static string? GetMd5Cached(string path)
    {
        if (HotPatchMD5LocalCacheConfig.Disabled)
            return MD5Utils.GetMD5WithFilePath(path);
        if (Sums.TryGetValue(path, out var known) && known.IsOf(path))
            return known.MD5;
        return (Sums[path] = MD5Info.Of(path)).MD5;
    }

    /// <summary>Somebody knows the sum already.</summary>
    public static void UpdateMd5Cache(string path, string md5)
    {
        if (!HotPatchMD5LocalCacheConfig.Disabled)
            Sums[path] = MD5Info.Of(path, md5);
    }

    public static void RemoveMd5Cache(string path) => Sums.Remove(path);

    public static void CreateNewMD5Cache(string reason)
    {
        _Logger.NoTouch().Info("新MD5Cache ☆☆☆ [{0}]", reason);
        _MD5CacheInfo = new() { Cache = [], Birtyday = DateTime.UtcNow.Ticks };
    }

    public static void HardResetSetMD5Cache(string reason)
    {
        HotPatchMD5LocalCacheConfig.DeleteCacheFile("硬复位MD5缓存[{0}]".f(reason));
        CreateNewMD5Cache("硬复位");
    }

    /// <summary>For the next start, which uses it up. False when it can't be written.</summary>
    public static bool SaveMD5Cache(string reason)
    {
        _Logger.Info("系统MD5耗时 {0}", MD5Utils.MD5Cost.FormatTimeSpanShort());
        var unwanted = HotPatchMD5LocalCacheConfig.Disabled ? "MD5Cache被禁用"
            : HotPatchMD5LocalCacheConfig.NoSave ? "MD5Cache文件被禁用"
            : HotPatchMD5LocalCacheConfig.SkipSave ? "本次MD5Cache不存入磁盘" : null;
        if (unwanted is not null)
            return HotPatchMD5LocalCacheConfig.DeleteCacheFile(unwanted);
        try
        {
            var start = SharedG.TS;
            _ = Sums;
            HotPatchMD5LocalCacheConfig.MD5CacheFile.WriteAllBytes(DirectProtoBufTools.Serialize(_MD5CacheInfo!));
            _Logger.Info("MD5Cache存入文件, 耗时[{0}], 原因 [{1}], {2}", SharedG.SinceStr(start), reason, _MD5CacheInfo);
            return true;
        }
        catch (Exception e)
        {
            _Logger.Error(e, "存储MD5Cache异常");
            HotPatchMD5LocalCacheConfig.DeleteCacheFile("存储MD5Cache异常");
            return false;
        }
    }

    private static void WarmUpMD5Dict()
    {
        _Logger.NoTouch().Info("MD5Cache配置 [{0}] 本地文件 [{1}]", HotPatchMD5LocalCacheConfig.ToStringG(), HotPatchMD5LocalCacheConfig.MD5CacheFile);
        if (LoadMD5Cache() is { } reason)
            CreateNewMD5Cache(reason);
        // Whoever changes files without this class spoils at most one start.
        HotPatchMD5LocalCacheConfig.DeleteCacheFile("阅后即焚");
    }

    /// <summary>Null when the saved one can be used, else why not.</summary>
    private static string? LoadMD5Cache()
    {
        var file = HotPatchMD5LocalCacheConfig.MD5CacheFile;
        if (HotPatchMD5LocalCacheConfig.Disabled)
            return "MD5Cache被禁用(备用)";
        if (HotPatchMD5LocalCacheConfig.NoSave)
            return "MD5Cache本地文件被禁用";
        if (!file.ExistsAsFile())
            return "MD5Cache文件不存在";
        try
        {
            var saved = DirectProtoBufTools.Deserialize<MD5CacheInfo>(file.ReadAllBytes())!;
            if (saved.Expired)
                return "时间过期 [{0}]".f(saved);
            if (saved.OverUsed)
                return "使用次数过期 [{0}]".f(saved);
            _Logger.NoTouch().Info("从文件读取MD5Cache ★★★ {0}", saved);
            saved.Count++;
            _MD5CacheInfo = saved;
            return null;
        }
        catch (Exception e)
        {
            return "加载MD5Cache异常。{0}".f(e);
        }
    }

    /// <summary>The sum of a file as it was when it had this length and time.</summary>
    [ProtoContract]
    public sealed class MD5Info
    {
        /// <summary>UTC ticks.</summary>
        [ProtoMember(1)] public long LastModified { get; set; }

        [ProtoMember(2)] public long Length { get; set; }
        [ProtoMember(3)] public string? MD5 { get; set; }

        /// <param name="md5">If it is known. A missing file has none.</param>
        public static MD5Info Of(string path, string? md5 = null) => new FileInfo(path) is { Exists: true } file
            ? new() { LastModified = file.LastWriteTimeUtc.Ticks, Length = file.Length, MD5 = md5 ?? MD5Utils.GetMD5WithFilePath(path) }
            : new();

        public bool IsOf(string path) =>
            new FileInfo(path) is { Exists: true } file && file.LastWriteTimeUtc.Ticks == LastModified && file.Length == Length;
    }

    [ProtoContract]
    public sealed class MD5CacheInfo
    {
        /// <summary>How many starts it has served.</summary>
        [ProtoMember(1)] public int Count { get; set; }

        /// <summary>By the files' paths.</summary>
        [ProtoMember(2)] public Dictionary<string, MD5Info>? Cache { get; set; }

        /// <summary>UTC ticks.</summary>
        [ProtoMember(3)] public long Birtyday { get; set; }

        public bool Expired => Hours > HotPatchMD5LocalCacheConfig.MaxHours;
        public bool OverUsed => Count > HotPatchMD5LocalCacheConfig.MaxUseCount;
        private double Hours => new TimeSpan(DateTime.UtcNow.Ticks - Birtyday).TotalHours;

        public override string ToString() => "使用[{0}/{1}次] 寿命[{2:0.0}/{3:0.0}小时] 文件数[{4}]".f(
            Count, HotPatchMD5LocalCacheConfig.MaxUseCount, Hours, HotPatchMD5LocalCacheConfig.MaxHours, Cache?.Count ?? 0);
    }
}

/// <summary>Lets developers go back to the shipped files of a game, from its next start on.</summary>
[KXService("ResourceManager")]
public static class HotPatchRPCService
{
    [KXRPC]
    public static string _KX_ClearAllHotPatchs() => ClearWithNextStart("ClearAllHotpatches", "删除所有热更文件，需要重启生效");

    [KXRPC]
    public static string ClearManualHotPatch() => ClearWithNextStart("ClearAllManualHotpatches", "删除所有手工热更文件，需要重启生效");

    private static string ClearWithNextStart(string option, string text)
    {
        KXRuntimeOptions.Set(option);
        MainThreadDispatcherHolder.Post(() => ScreenLabel.Instance.Show(text, Color.Red));
        return "success";
    }
}
