/*
 * Compares the patches of a version with the files in the patch folder, shipped or waiting, and
 * has the missing ones downloaded and installed together. SmartModifyGameVersionInfo may first put
 * made-up test patches into the version; then DoWork or DoWorkDevOnly leads through DoWorkInner to
 * Sync, which sorts the files with FilterPatchesNeedDown, gets them, and calls Install,
 * UseInstalled and Finish in that order. The lists filled while sorting drive both the download
 * and the installation. An object does this work once: a second DoWorkInner throws.
 */
using System.Collections;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// Looks which patches are missing, downloads them, and puts them into their places when all of them are there. Until then,
/// and after any failure, the game has the patches of the version before.
/// </summary>
internal sealed partial class ResourceSyncer(TimeProvider clock) : IResourceSyncer
{
    /// <summary>Content is the same on all desktops.</summary>
    public const string Desktop = "desktop";

    private readonly IKXLogger _Logger = KXLogManager.GetLogger("HotPatch");
    private readonly StartStopHelper _SSH = new();
    private IResourceSynerContext? _Context;
    private IGameVersionInfo _GameVersionInfo = null!;
    private Func<string>? _MessageDelegate;
    /// <summary>
    /// Timestamp of the start while the clock runs, else null; elapsed holds the sum of the runs
    /// that have ended.
    /// </summary>
    private long? running;
    private TimeSpan elapsed;

    /// <summary>
    /// Once sorted, a wanted file is in just one of _tobeDownloadPatches, arrived, current and
    /// inner. It is in outdated as well when the patch folder has another version of it.
    /// </summary>
    private readonly List<IPatchFile> _tobeDownloadPatches = [], arrived = [], outdated = [], current = [], inner = [];
    private readonly StagedFiles files = new(KXEngineEnv.PersistentDataPath, "hotpatch");
    private int _AllFileCountSvrForMe;
    private float _TotalSizeSvrKBForMe;

    public int NetErrorSeq => -1;
    public bool IsWorking { get; private set; }
    /// <summary>
    /// Stays false after a failed update or when the player plays on without it; IsDead is set in
    /// those cases too.
    /// </summary>
    public bool Completed { get; private set; }
    public bool IsDead { get; private set; }
    public bool IsDownloading => running is not null;
    public string Message => _MessageDelegate?.Invoke() ?? "";
    public int Elapsed => (int)(elapsed + (running is { } start ? clock.GetElapsedTime(start) : default)).TotalMilliseconds;
    /// <summary>
    /// 5,000,000 bytes in 2,000 ms are 2,500,000 a second; below 1 ms it is 0, which avoids
    /// dividing by zero.
    /// </summary>
    public double Speed => Elapsed < 1 ? 0 : TotalDownloadedSize * 1000.0 / Elapsed;
    public float Progress => Completed ? 1 : TotalSizeKB == 0 ? 0 : TotalDownloadedSize / 1024f / TotalSizeKB;

    private IPatchBundle? Patches => _GameVersionInfo.patches;
    private string Version => "{0}.{1}".f(_GameVersionInfo.version, Patches?.version ?? 0);

    public IEnumerator SmartModifyGameVersionInfo(IResourceSynerContext context, IGameVersionInfo version, Action onCompleted) => Run(async () =>
    {
        IsWorking = true;
        _Context = context;
        _Logger.Warn("热更机制配置：[{0}]", ResourceSynerConfig.ToStringG());
        // Needs _Context, set above. When the test can't begin, onCompleted isn't called, so the
        // caller doesn't go on.
        if (!HotPatchTestConfig.DisableHotPatch && !await PrepareSelfTest(version))
            return;
        if (version.patches is null)
            _Logger.Info("目前没有热更。");
        else
            _Logger.Warn(version.patches.NoPatch() ? "目前有热更，然而热更内容是空。" : "目前有热更。");
        onCompleted();
    });

    public void DoWork(IResourceSynerContext context, IGameVersionInfo version, Action callback)
    {
        if (HotPatchTestConfig.DisableHotPatch)
        {
            HotPatch.GetHotPatchFolderInfo(out var count, out var size);
            _Logger.Warn("当前配置禁用热更. 版本[线上{0} 本地{1}] 本地有 [{2}]个AB包, {3}", version.DetailVersion, context.LocalPatchVersion, count, size.ToMBKBB());
            // Switched off means that nothing new is fetched; patches already installed whole
            // still count. The callback runs at once, without a routine.
            HotPatch.UseInstalled();
            callback();
            return;
        }
        context.StartRoutine(Run(() => DoWorkInner(context, version, callback)));
    }

    /// <summary>
    /// Without a context nobody is asked, texts fall back to the built-in ones, and a failure is
    /// thrown to whoever runs the routine.
    /// </summary>
    public IEnumerator DoWorkDevOnly(IGameVersionInfo version) => Run(() => DoWorkInner(null, version, null));

    public string? GetPatchPlatform()
    {
        if (ResourceSynerConfig.UnitTestMode)
        {
            _Logger.Warn("当前是测试模式，使用了热更平台 {0}", ResourceSynerConfig.UnitTestPlatform);
            return ResourceSynerConfig.UnitTestPlatform;
        }
        // The names ios and android are kept; any other target gives desktop.
        return KXEngineEnv.CurrentBuildTarget is "ios" or "android" ? KXEngineEnv.CurrentBuildTarget : Desktop;
    }

    /// <summary>Whoever runs the routine hears of a failure.</summary>
    private static IEnumerator Run(Func<Task> work)
    {
        // The work begins when the routine is first advanced. The runner has to wait for the
        // yielded task, or GetResult would block; after that it rethrows the task's own exception.
        var task = work();
        yield return task;
        task.GetAwaiter().GetResult();
    }

    private async Task DoWorkInner(IResourceSynerContext? context, IGameVersionInfo version, Action? callback)
    {
        _SSH.Start_ExceptionIfStarted("应用编程错误：ResourceSyncer只能用一次");
        _Logger.Info("开始同步热更");
        (_Context, _GameVersionInfo, IsWorking) = (context, version, true);
        var leaves = false;
        try
        {
            leaves = !await Sync();
            if (!leaves && !await CheckSelfTest())
                leaves = true;
        }
        catch (Exception e) when (context is not null)
        {
            // Without a context the filter lets the exception through. With one the callback still
            // runs, and the game goes on with the newest whole version.
            _Logger.Error("热更失败，使用本地最新的完整版本。{0}", e.Message);
            HotPatch.UseInstalled();
        }
        finally
        {
            StopWatch();
            IsDead = true;
        }
        // Outside the try, so an exception of the callback isn't taken for a failed update.
        if (!leaves)
            callback?.Invoke();
    }

    /// <summary>False when the player leaves the game.</summary>
    private async Task<bool> Sync()
    {
        var platform = GetPatchPlatform();
        if (Patches.NoPatch())
        {
            // From now on the packaged files count, whatever happens to the others.
            InstalledPatches.Clear();
            if (KXRuntimeOptions.Has("HotPatch_KeepWhenNoHotfix"))
                _Logger.Warn("目前没有热更。设置不删除热更，故此保留。");
            else
                HotPatch.DeleteAllWastePatches(_GameVersionInfo, platform);
            Finish();
            return true;
        }
        var packaged = new PackagedFiles();
        FilterPatchesNeedDown(packaged, platform);
        // Nothing to download doesn't mean nothing to install: files may be waiting since an
        // earlier start, so Install is reached in both cases.
        if (TotalFileCount == 0)
        {
            _Context?.OnNoNewHotPatch(this);
        }
        else
        {
            if (_Context is not null && Patches.kickofftype != "silent" && !await AskPlayer())
            {
                KXUtilsEx.ExitApp();
                return false;
            }
            if (!await S4_DoStartDownload())
            {
                _Logger.Warn("玩家选择不更新，使用本地最新的完整版本。");
                // Finish is left out, so LocalPatchVersion stays as it was. Files that arrived
                // keep waiting, and the next start can use them if they still match.
                HotPatch.UseInstalled();
                return true;
            }
        }
        // Install goes first: if it throws, the cleaning after it doesn't run. UseInstalled then
        // reads the list that Install wrote.
        Install(packaged);
        HotPatch.DeleteAllWastePatches(_GameVersionInfo, platform);
        HotPatch.UseInstalled();
        HotPatch.SaveMD5Cache("热更同步完成");
        Finish();
        if (TotalFileCount > 0)
            await Frame.Count(2);
        return true;
    }

    private void Finish()
    {
        if (_Context is not null)
            _Context.LocalPatchVersion = Patches?.version ?? 0;
        HotPatch.GetHotPatchFolderInfo(out var count, out var size);
        if (TotalFileCount > 0)
            _Logger.Info("远端热更版本[{8}]. 热更全部下载完成。[下载{0}个/{1}, 平均速度 {2}, 耗时 {3:n3}秒]. 本地文件{4}/{5}, 远端{6}/{7}",
                TotalFileCount, TotalSizeBytes.ToMBKBB(), Speed.ToMBKBBps(), Elapsed / 1000.0, count, size.ToMBKBB(),
                _AllFileCountSvrForMe, KB(_TotalSizeSvrKBForMe).ToMBKBB(), Version);
        else if (Patches is not null)
            _Logger.Info("远端热更版本[{0}]. 没有新需要下载的热更。", Version);
        else
            _Logger.Info("远端没有热更. ");
        _MessageDelegate = () => Text("ResourceSyncer_Downloaded", "更新补丁下载完成。");
        Completed = true;
        StopWatch();
    }

    /// <summary>
    /// Without a context the built-in text is used, and formatted only if there are arguments.
    /// </summary>
    private string Text(string key, string text, params object?[] args) => _Context?.LoadText(key, text, args) ?? (args.Length == 0 ? text : text.f(args));

    private void StartWatch() => running ??= clock.GetTimestamp();

    private void StopWatch()
    {
        if (running is { } start)
            elapsed += clock.GetElapsedTime(start);
        running = null;
    }

    /// <summary>
    /// The cast binds first, so only whole kilobytes count: 1.9 gives 1024.
    /// </summary>
    private static long KB(float kilobytes) => (long)kilobytes * 1024;

    // What is missing.

    public int TotalFileCount { get; private set; }
    public float TotalSizeKB { get; private set; }
    private long TotalSizeBytes => KB(TotalSizeKB);

    /// <summary>The places of a file and of its sum.</summary>
    private static string[] Places(IPatchFile file) => [FolderPlace(file.name!), FolderPlace(file.name + HotPatch.Md5Extension)];

    /// <summary>
    /// Relative to the data folder that files was made with. Only the last part of HotPatchFolder
    /// is kept: with a folder abc, ui.ab becomes abc/ui.ab.
    /// </summary>
    private static string FolderPlace(string name) => $"{Path.GetFileName(KXEngineEnv.HotPatchFolder)}/{name}";

    private void FilterPatchesNeedDown(PackagedFiles packaged, string? platform)
    {
        var start = SharedG.TS;
        var mine = HotPatch.FilesOf(Patches, platform).ToList();
        // Checked before any file is looked at, because names become paths. One bad name rejects
        // the whole update; a name that ends like a sum's file could collide with the sum of
        // another patch.
        if (mine.Find(static file => !SafePath.IsName(file.name) || file.name!.EndsWith(HotPatch.Md5Extension, StringComparison.OrdinalIgnoreCase)) is { } bad)
            throw new InvalidDataException($"更新文件名[{bad.name}]不合法，拒绝下载");
        // Names that differ only in case count as one file, and the first entry wins.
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
        // Both totals stay fixed while the list shrinks. Files already waiting aren't in it, so
        // Progress doesn't include them.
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

    private void S2_AddDownloadList(IPatchFile file, PackagedFiles packaged)
    {
        // The patch folder is looked at first, then the shipped files, then the waiting ones; the
        // first match decides.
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
            // Only noted, not deleted: the old copy has to stay until Install has everything.
            outdated.Add(file);
        }
        else
        {
            HotPatch.RemoveMd5Cache(local);
        }
        var shipped = packaged.Md5(file.name!);
        if (shipped is not null && file.IsMd5(shipped))
        {
            _Logger.Trace("{0}与SteamAssets目录下md5检测一致，跳过下载", file.name);
            // Files in inner are left out of the installed list, so the packaged copy counts. If
            // the file is in outdated too, Install has the old patch removed.
            inner.Add(file);
            return;
        }
        _Logger.Trace(shipped is null ? "{0}原有StreamAssets目录下无此Ab包，需要下载" : "{0}与SteamAssets目录下不一致，需要下载", file.name);
        // An earlier start of the game may have got it already.
        var waiting = files.Waiting(FolderPlace(file.name!));
        (File.Exists(waiting) && file.IsMd5(MD5Utils.GetMD5WithFilePath(waiting)) ? arrived : _tobeDownloadPatches).Add(file);
    }

    private void MendSideFile(string local, IPatchFile file, string md5)
    {
        // The patch itself has matched; only its side file is missing or differs, so that is
        // rewritten and nothing is downloaded.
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
        // Size and write time are taken where each file lies now. If moving changed the time,
        // InstalledPatches would have to compare the sum instead.
        var list = InstalledPatches.Describe(packaged, [
            .. current.Select(static file => (file.name!, file.md5!, KXEngineEnv.InHotPatchFolder(file.name!))),
            .. arrived.Select(file => (file.name!, file.md5!, files.Waiting(FolderPlace(file.name!)))),
        ]);
        // The same text leaves the count of tries alone, so a version that couldn't start gets no
        // new ones.
        if (!InstalledPatches.IsNew(list))
            return;
        foreach (var file in arrived)
            files.Waiting(FolderPlace(file.name + HotPatch.Md5Extension)).WriteAllText(file.md5!);
        files.Waiting(InstalledPatches.ListFile).WriteAllText(list);
        // The list goes into place together with its files. To be removed are outdated files that
        // no arrived one replaces, which are those whose shipped copy matches, and the tries of
        // the version before, so that the new one starts at zero.
        files.Commit(
            [.. arrived.SelectMany(Places), InstalledPatches.ListFile],
            [.. outdated.Except(arrived).SelectMany(Places), InstalledPatches.TriesFile]);
        foreach (var file in arrived)
            HotPatch.UpdateMd5Cache(KXEngineEnv.InHotPatchFolder(file.name!), file.md5!.ToLowerInvariant());
    }
}

/// <summary>
/// While SelfTest is null no test runs, whatever mode is configured.
/// </summary>
public static class ResourceSyncerFactory
{
    /// <summary>Makes the test for a mode, "normal" or one that goes wrong.</summary>
    public static Func<string, IHotPatchSelfTest>? SelfTest { get; set; }

    /// <param name="clock">Tells how long downloads take.</param>
    public static IResourceSyncer CreateNew(TimeProvider? clock = null) => new ResourceSyncer(clock ?? TimeProvider.System);
}
