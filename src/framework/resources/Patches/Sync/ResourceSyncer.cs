/*
 * Runs the whole update once: SmartModifyGameVersionInfo prepares the version, then DoWork starts
 * a routine around DoWorkInner. That calls Sync, which compares, asks the player, downloads,
 * installs and cleans up, and then checks the self-test. With a screen, a failure falls back to
 * the installed patches and the game goes on; without one, it reaches whoever runs the routine.
 * The properties let the screen follow the work by polling.
 */
using System.Collections;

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
    /// <summary>
    /// Guards DoWorkInner against a second run, for which the lists and counters would be wrong.
    /// </summary>
    private readonly StartStopHelper _SSH = new();
    private IResourceSynerContext? _Context;
    private IGameVersionInfo _GameVersionInfo = null!;
    private Func<string>? _MessageDelegate;
    /// <summary>
    /// The timestamp at which the watch was started, or null while it stands. Periods that have
    /// ended are summed in elapsed.
    /// </summary>
    private long? running;
    private TimeSpan elapsed;

    public int NetErrorSeq => -1;
    public bool IsWorking { get; private set; }
    public bool Completed { get; private set; }
    public bool IsDead { get; private set; }
    public bool IsDownloading => running is not null;
    public string Message => _MessageDelegate?.Invoke() ?? "";
    public int Elapsed => (int)(elapsed + (running is { } start ? clock.GetElapsedTime(start) : default)).TotalMilliseconds;
    /// <summary>
    /// 2,000,000 bytes in 4000 ms give 500,000. Below one millisecond it is 0, which avoids a
    /// division by zero.
    /// </summary>
    public double Speed => Elapsed < 1 ? 0 : TotalDownloadedSize * 1000.0 / Elapsed;
    /// <summary>
    /// Completed is asked first, since a sync without downloads has a total of 0. Otherwise 524,288
    /// bytes of 2048 KB are 512 / 2048 = 0.25.
    /// </summary>
    public float Progress => Completed ? 1 : TotalSizeKB == 0 ? 0 : TotalDownloadedSize / 1024f / TotalSizeKB;

    private IPatchBundle? Patches => _GameVersionInfo.patches;
    private string Version => "{0}.{1}".f(_GameVersionInfo.version, Patches?.version ?? 0);

    /// <summary>
    /// When the self-test can't begin, onCompleted isn't called, so the caller doesn't get as far
    /// as DoWork.
    /// </summary>
    public IEnumerator SmartModifyGameVersionInfo(IResourceSynerContext context, IGameVersionInfo version, Action onCompleted) => Run(async () =>
    {
        IsWorking = true;
        _Context = context;
        _Logger.Warn("热更机制配置：[{0}]", ResourceSynerConfig.ToStringG());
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
            // With patches disabled, what is installed is used and the callback runs before DoWork
            // returns. Completed and IsDead stay false on this path.
            HotPatch.UseInstalled();
            callback();
            return;
        }
        context.StartRoutine(Run(() => DoWorkInner(context, version, callback)));
    }

    /// <summary>
    /// Without a context nobody is asked, and the catch in DoWorkInner doesn't apply, so a failure
    /// leaves the routine.
    /// </summary>
    public IEnumerator DoWorkDevOnly(IGameVersionInfo version) => Run(() => DoWorkInner(null, version, null));

    public string? GetPatchPlatform()
    {
        if (ResourceSynerConfig.UnitTestMode)
        {
            _Logger.Warn("当前是测试模式，使用了热更平台 {0}", ResourceSynerConfig.UnitTestPlatform);
            return ResourceSynerConfig.UnitTestPlatform;
        }
        return KXEngineEnv.CurrentBuildTarget is "ios" or "android" ? KXEngineEnv.CurrentBuildTarget : Desktop;
    }

    /// <summary>Whoever runs the routine hears of a failure.</summary>
    private static IEnumerator Run(Func<Task> work)
    {
        // The work begins when the routine is first advanced, not when Run is called. The runner
        // is expected to wait for the yielded task; resumed too early, GetResult would block until
        // the task ends. It also rethrows the exception itself, not wrapped in an
        // AggregateException.
        var task = work();
        yield return task;
        task.GetAwaiter().GetResult();
    }

    private async Task DoWorkInner(IResourceSynerContext? context, IGameVersionInfo version, Action? callback)
    {
        // Stands outside the try, so a second use fails loudly and isn't taken for a failed
        // update.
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
            // If Sync has thrown, leaves is still false, so the callback runs and the game starts
            // with the older patches.
            _Logger.Error("热更失败，使用本地最新的完整版本。{0}", e.Message);
            HotPatch.UseInstalled();
        }
        finally
        {
            // Finish may have stopped the watch already; a second stop adds nothing. After a
            // failure this is the only stop.
            StopWatch();
            IsDead = true;
        }
        if (!leaves)
            callback?.Invoke();
    }

    /// <summary>False when the player leaves the game.</summary>
    private async Task<bool> Sync()
    {
        // True means that the game goes on, not that it is up to date: a player who gives up the
        // download gets true as well, with Completed still false.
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
        if (TotalFileCount == 0)
        {
            _Context?.OnNoNewHotPatch(this);
        }
        else
        {
            if (_Context is not null && Patches.kickofftype != "silent" && !await AskPlayer())
            {
                // The player refused the update as a whole. False keeps the callback from running
                // while the game closes.
                KXUtilsEx.ExitApp();
                return false;
            }
            if (!await S4_DoStartDownload())
            {
                _Logger.Warn("玩家选择不更新，使用本地最新的完整版本。");
                HotPatch.UseInstalled();
                return true;
            }
        }
        // The order matters: old patches are cleaned up only after the new set is in place, and
        // the installed set is taken into use last. If Install throws, neither cleanup nor Finish
        // runs.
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
        // Without patches the local version becomes 0.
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
        // Evaluated at each read of Message, so the text is looked up anew each time.
        _MessageDelegate = () => Text("ResourceSyncer_Downloaded", "更新补丁下载完成。");
        Completed = true;
        StopWatch();
    }

    /// <summary>
    /// Without a screen the given text itself is used. It is formatted only when there are
    /// arguments, so braces in a plain text do no harm.
    /// </summary>
    private string Text(string key, string text, params object?[] args) => _Context?.LoadText(key, text, args) ?? (args.Length == 0 ? text : text.f(args));

    /// <summary>
    /// A watch that already runs keeps its start, so repeated calls lose no time.
    /// </summary>
    private void StartWatch() => running ??= clock.GetTimestamp();

    private void StopWatch()
    {
        if (running is { } start)
            elapsed += clock.GetElapsedTime(start);
        running = null;
    }

    /// <summary>
    /// The cast applies before the multiplication, so fractions of a kilobyte are dropped: 1.9
    /// gives 1024.
    /// </summary>
    private static long KB(float kilobytes) => (long)kilobytes * 1024;
}
