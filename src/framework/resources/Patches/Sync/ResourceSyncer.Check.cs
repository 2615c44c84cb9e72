/*
 * Decides which patches must be downloaded, and puts the complete set into place.
 * FilterPatchesNeedDown compares MD5 sums and sorts the files of this platform into lists; Install
 * later reads the same lists to tell what to move and what to delete. Sync calls the two in this
 * order, with the download between them. Until Install commits, new files wait in the staging
 * folder and the hot patch folder keeps its old content, apart from mended side files.
 */
using MLib.Files;

namespace Corvane.ResourceManager;

// What is missing.
internal sealed partial class ResourceSyncer
{
    /// <summary>
    /// The check puts a file into one of four lists: to be downloaded, arrived, current or inner. A
    /// file in outdated is in one of the others too, because its old copy must go wherever the new
    /// content comes from.
    /// </summary>
    private readonly List<IPatchFile> _tobeDownloadPatches = [], arrived = [], outdated = [], current = [], inner = [];
    private readonly StagedFiles files = new(KXEngineEnv.PersistentDataPath, "hotpatch");
    /// <summary>
    /// These two count what the server has for this platform, including files that need no
    /// download.
    /// </summary>
    private int _AllFileCountSvrForMe;
    private float _TotalSizeSvrKBForMe;

    public int TotalFileCount { get; private set; }
    public float TotalSizeKB { get; private set; }
    private long TotalSizeBytes => KB(TotalSizeKB);

    /// <summary>The places of a file and of its sum.</summary>
    private static string[] Places(IPatchFile file) => [FolderPlace(file.name!), FolderPlace(file.name + HotPatch.Md5Extension)];

    /// <summary>
    /// Relative to the root of the staged files and with a forward slash, as StagedFiles expects
    /// its places.
    /// </summary>
    private static string FolderPlace(string name) => $"{Path.GetFileName(KXEngineEnv.HotPatchFolder)}/{name}";

    /// <summary>
    /// Adds to lists and counters without emptying them first, so it may run only once for a
    /// syncer.
    /// </summary>
    private void FilterPatchesNeedDown(PackagedFiles packaged, string? platform)
    {
        var start = SharedG.TS;
        var mine = HotPatch.FilesOf(Patches, platform).ToList();
        // The names become paths, so a bad one stops the sync before anything is fetched. A name
        // with the MD5 extension is refused too, since it could collide with the side file of
        // another patch.
        if (mine.Find(static file => !SafePath.IsName(file.name) || file.name!.EndsWith(HotPatch.Md5Extension, StringComparison.OrdinalIgnoreCase)) is { } bad)
            throw new InvalidDataException($"更新文件名[{bad.name}]不合法，拒绝下载");
        // Names that differ only in case are one file on some systems; the first entry counts.
        foreach (var file in mine.DistinctBy(static file => file.name, StringComparer.OrdinalIgnoreCase))
        {
            S2_AddDownloadList(file, packaged);
            _AllFileCountSvrForMe++;
            _TotalSizeSvrKBForMe += file.size;
        }
        if (_Logger.IsDebugEnabled)
            DumpAddresses(platform, [.. mine.Select(static file => file.url ?? "")]);
        // Taken from the end.
        _tobeDownloadPatches.Sort(static (a, b) => StringComparer.InvariantCultureIgnoreCase.Compare(b.name, a.name));
        TotalFileCount = _tobeDownloadPatches.Count;
        TotalSizeKB = _tobeDownloadPatches.Sum(static file => file.size);
        _Logger.Info("检查本地热更耗时 {0}, {1}, 本地删除{2}, 本地可用{3}, 内置可用{4}, 已经下载{5}, 平台[{6}, 远端总{7}/{8}].\r\n下载列表\r\n{9}\r\n本地列表\r\n{10}\r\nInner列表\r\n{11}\r\n删除列表\r\n{12}",
            SharedG.SinceStr(start), TotalFileCount == 0 ? "不需下载" : "需要下载" + Amount(_tobeDownloadPatches),
            Amount(outdated), Amount(current), Amount(inner), Amount(arrived), platform, _AllFileCountSvrForMe, KB(_TotalSizeSvrKBForMe).ToMBKBB(),
            string.Join("\r\n", _tobeDownloadPatches.OrderByDescending(static file => file.size).Select(static file => "{0,7}\t{1}".f(file.SizeSmart.ToMBKBB(), file.name))),
            Names(current), Names(inner), Names(outdated));

        static string Amount(List<IPatchFile> files) => "{0}/{1}".f(files.Count, files.Sum(static file => file.SizeSmart).ToMBKBB());
        static string Names(List<IPatchFile> files) => string.Join("\r\n", files.Select(static file => file.name).Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// Looks for the right content in the hot patch folder, then in the package, then among files
    /// that wait from an earlier start. Only when all three fail is the file downloaded.
    /// </summary>
    private void S2_AddDownloadList(IPatchFile file, PackagedFiles packaged)
    {
        var local = KXEngineEnv.InHotPatchFolder(file.name!);
        if (File.Exists(local))
        {
            var md5 = HotPatch.GetMd5Cached(local)!;
            if (file.IsMd5(md5))
            {
                _Logger.Trace("MD5检测一致，跳过下载 [{0}]", file.name);
                current.Add(file);
                MendSideFile(local, file, md5);
                return;
            }
            _Logger.Trace("有新版本的AB包，删除旧的重新下载. [{0}]", file.name);
            // No return here: the package or the staging folder may still have the right content.
            // If the package has it, the file ends up in outdated and inner, and Install deletes
            // the old copy.
            outdated.Add(file);
        }
        else
        {
            // A sum remembered for a file that is gone must not be taken for that of a later one.
            HotPatch.RemoveMd5Cache(local);
        }
        var shipped = packaged.Md5(file.name!);
        if (shipped is not null && file.IsMd5(shipped))
        {
            _Logger.Trace("{0}与SteamAssets目录下md5检测一致，跳过下载", file.name);
            inner.Add(file);
            return;
        }
        _Logger.Trace(shipped is null ? "{0}原有StreamAssets目录下无此Ab包，需要下载" : "{0}与SteamAssets目录下不一致，需要下载", file.name);
        // An earlier start of the game may have got it already.
        var waiting = files.Waiting(FolderPlace(file.name!));
        (File.Exists(waiting) && file.IsMd5(MD5Utils.GetMD5WithFilePath(waiting)) ? arrived : _tobeDownloadPatches).Add(file);
    }

    /// <summary>
    /// The sum in the side file is compared with the one of the content, ignoring case. The content
    /// has already matched the patch, so only the side file is rewritten.
    /// </summary>
    private void MendSideFile(string local, IPatchFile file, string md5)
    {
        var side = local + HotPatch.Md5Extension;
        if (side.ExistsAsFile() && side.ReadAllText().Equals(md5, StringComparison.OrdinalIgnoreCase))
            return;
        _Logger.Warn("AB包或者MD5文件损坏，重写[{0}.md5]", file.name);
        side.WriteAllText(file.md5!);
    }

    private void DumpAddresses(string? platform, string[] urls)
    {
        var (common, rests) = urls.Length == 0 ? ("", []) : StrUtils.FindCommon(urls);
        var text = "{0}共有更新{1}个. {2}\r\n{3}".f(platform, urls.Length, common, string.Join("\r\n", rests.Order(StringComparer.Ordinal)));
        text.SafeSaveToFile(KXAppEngine.InTemp("_mypatches.txt"), _Logger);
        _Logger.Debug("{0}", text);
    }

    /// <summary>Everything is there: the new version takes the place of the old one.</summary>
    private void Install(PackagedFiles packaged)
    {
        // Arrived files are described from where they wait, because they move only in Commit.
        var list = InstalledPatches.Describe(packaged, [
            .. current.Select(static file => (file.name!, file.md5!, KXEngineEnv.InHotPatchFolder(file.name!))),
            .. arrived.Select(file => (file.name!, file.md5!, files.Waiting(FolderPlace(file.name!)))),
        ]);
        if (!InstalledPatches.IsNew(list))
            return;
        // The sums and the list must wait in the staging folder before Commit, which skips a place
        // for which nothing waits there.
        foreach (var file in arrived)
            files.Waiting(FolderPlace(file.name + HotPatch.Md5Extension)).WriteAllText(file.md5!);
        files.Waiting(InstalledPatches.ListFile).WriteAllText(list);
        // A file that has arrived overwrites its old copy, so only the other outdated ones are
        // deleted.
        files.Commit(
            [.. arrived.SelectMany(Places), InstalledPatches.ListFile],
            [.. outdated.Except(arrived).SelectMany(Places), InstalledPatches.TriesFile]);
        // Only after Commit does the new content lie at these paths; if Commit throws, the cache
        // isn't touched.
        foreach (var file in arrived)
            HotPatch.UpdateMd5Cache(KXEngineEnv.InHotPatchFolder(file.name!), file.md5!.ToLowerInvariant());
    }
}
