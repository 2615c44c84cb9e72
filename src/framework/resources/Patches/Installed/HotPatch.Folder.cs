/*
 * Keeps the folder of downloaded patches in step with the version that counts.
 * DeleteAllWastePatches compares the folder with the list that ColdInit stored in _patches and
 * _Platform, deletes the rest and measures what remains through PatchedFiles, which hides the .md5
 * files. ClearIfAsked runs from the static constructor, ahead of UseInstalled, so a requested wipe
 * happens before installed patches are looked up.
 */
using MLib.Files;

namespace Corvane.ResourceManager;

// The folder that patches lie in.
public static partial class HotPatch
{
    internal const string Md5Extension = ".md5";

    /// <summary>Deletes what this version doesn't name.</summary>
    /// <returns>The bytes that are left.</returns>
    public static long DeleteAllWastePatches(IGameVersionInfo gv, string? platform)
    {
        if (!KXEngineEnv.HotPatchFolder.ExistsAsFolder())
        {
            _Logger.Info("本机尚未有热更目录，跳过清理热更垃圾。");
            return 0;
        }
        // The cleanup below reads the stored fields, not the arguments, so ColdInit must first
        // make both agree; otherwise files of another version would be kept.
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
        // Each patch protects two names: "Demo_A" keeps "demo_a" and "demo_a.md5". Both sides are
        // lowered, so a difference in case alone deletes nothing.
        var kept = files.SelectMany(static file => new[] { file.name!.ToLowerInvariant(), file.name!.ToLowerInvariant() + Md5Extension })
            .ToHashSet(StringComparer.Ordinal);
        var stale = KXEngineEnv.HotPatchFolder.GetTopFiles().Where(file => !kept.Contains(file.Name.ToLowerInvariant())).ToList();
        stale.ForEach(static file => file.Delete());
        // The size returned leaves out the .md5 files, although they stay in the folder.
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

    /// <summary>
    /// The name stays in _ABNamesInPatch, but TryGetFilePathInPatch also checks that the file
    /// exists, so lookups fall back to the packaged copy.
    /// </summary>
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
        // Other platforms have no suffix outside unit tests, and get an empty JSON object without
        // a sum being reckoned.
        var suffix = PlatformAware.TargetPlatform switch
        {
            PlatformKind.IosPlayer => "_ios",
            PlatformKind.Android => "_android",
            _ => ResourceSynerConfig.UnitTestMode ? "_" + ResourceSynerConfig.UnitTestPlatform : null,
        };
        if (suffix is null)
            return "{}";
        var start = SharedG.TS;
        // On Android "demo_a" is listed as "demo_a_android". A file that vanishes meanwhile gets
        // an empty sum instead of null.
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
            // The saved sums describe files that were just removed, so they go too, before Sums
            // first loads them.
            HotPatchMD5LocalCacheConfig.MD5CacheFile.SafeDeleteFile();
        }
        if (KXRuntimeOptions.UnSet("ClearAllManualHotpatches"))
            KXEngineEnv.ManualHotPatchFolder.SafeClearDirectory();
    }
}
