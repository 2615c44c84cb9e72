/*
 * Gets the patch files that are missing: asks the player, downloads file by file into a waiting
 * area, and offers another try after a failure. AskPlayer comes first, then S4_DoStartDownload
 * repeats S5_StartDownload, which calls Download for each file left in _tobeDownloadPatches.
 * Meanwhile somebody has to call Update regularly, since it feeds the TimeoutHelper and cuts off a
 * download that has become too slow. PrepareSelfTest and CheckSelfTest stand before and after the
 * run when made-up patches are tested.
 */
using System.Net.NetworkInformation;

namespace Corvane.ResourceManager;

internal sealed partial class ResourceSyncer
{
    // Getting it.

    private static readonly string[] ActivityChars = ["★", "☆"];

    /// <summary>
    /// Static, so a test prepared through one syncer can still be checked by another; null means
    /// that no test is under way.
    /// </summary>
    private static IHotPatchSelfTest? selfTest;

    private WebDownload? currentWWW;
    private string? problem;
    /// <summary>
    /// Lives only as long as one download. Update sets it to null to tell Download that the file
    /// has been given up.
    /// </summary>
    private TimeoutHelper? _TimeoutHelper;
    /// <summary>
    /// Bytes of files whose sum was right. A failed file adds nothing, so TotalDownloadedSize falls
    /// back when its request is gone.
    /// </summary>
    private long _CompletedFileSize;

    public double CurrentSpeed { get; private set; } = -1;
    public string? CurrentFile { get; private set; }
    public float CurrentFileSizeKB { get; private set; }
    public long CurrentFileDownloadedSize => currentWWW?.Received ?? 0;
    public long TotalDownloadedSize => _CompletedFileSize + CurrentFileDownloadedSize;

    private string SafeCurrentSpeedString =>
        CurrentSpeed < 0 ? Text("ResourceSyncer_CONNECTING", "连接中") : "速度 " + CurrentSpeed.ToMBKBBps().Replace('p', '/');

    public void Update()
    {
        // Without a watcher there are no intervals to measure, so the average over the whole run
        // is shown, or -1 while the clock stands. With DisableNewMethod this is the only path, and
        // no download is cut off for slowness here.
        if (ResourceSynerConfig.DisableNewMethod || _TimeoutHelper is null)
        {
            CurrentSpeed = IsDownloading || ResourceSynerConfig.DisableNewMethod ? Speed : -1;
            return;
        }
        var problem = _TimeoutHelper.Update(Elapsed, TotalDownloadedSize);
        CurrentSpeed = _TimeoutHelper.CurrentSpeed;
        if (problem is null)
            return;
        _Logger.Warn("{0}", problem);
        // Cleared before the abort, so Download sees a timeout even if the request then counts as
        // done with an error of its own.
        _TimeoutHelper = null;
        currentWWW?.Abort();
    }

    /// <summary>False when the player would rather leave.</summary>
    private async Task<bool> AskPlayer()
    {
        _Context!.OnShowHotPatchQueryMsgBox(this);
        var size = (TotalSizeKB / 1024).ToString("0.00", System.Globalization.CultureInfo.InvariantCulture);
        var wanted = await Answer((yes, no) => _Context.ShowHotFixPanel(
            Text("ResourceSyncer_HasHotFix", "有更新补丁，大小为（{0}MB）", size), Patches!.content,
            Text("ResourceSyncer_HasHotFix_Confirm", "下载"), Text("ResourceSyncer_HasHotFix_Cancel", "退出"),
            Text("ResourceSyncer_HasHotFix_NewContentBtn", "本次更新"), Text("ResourceSyncer_HasHotFix_OldContentBtn", "历史更新"), yes, no));
        if (!wanted)
        {
            _Context.OnPlayerDenyDownload(this);
            return false;
        }
        _Context.OnPlayerConfirmDownload(this);
        if (!CostsMoney())
            return true;
        _Context.OnShowNonWifi(this);
        wanted = await Answer((yes, no) => _Context.ShowConfirmPanel(
            Text("ResourceSyncer_ContinueDownload", "当前不是在wifi环境下，是否继续下载"), yes, no, "确定", "取消"));
        if (wanted)
            _Context.OnPlayerConfirmNonWifiDownload(this);
        else
            _Context.OnPlayerDenyNonWifiDownload(this);
        return wanted;
    }

    /// <summary>False when the player would rather play than try again.</summary>
    private async Task<bool> S4_DoStartDownload()
    {
        while (true)
        {
            _Context?.OnStartDownLoadHotPatch(this);
            // Each try goes on where the last one stopped: files that arrived have left the list,
            // and the one that failed is still at its end.
            if (await S5_StartDownload())
                return true;
            if (_Context is null)
                throw new IOException("下载HotPatch失败");
            _Logger.Info("显示网络错误对话框 [{0}]", Message);
            _Context.OnShowNetErrorDialog(this);
            var again = await Answer((yes, no) => _Context.ShowConfirmPanel(
                Text("ResourceSyncer_DownloadError_Title", "错误") + "\r\n" + 
                    (problem == WebDownload.DiskFull ? Text("ResourceSyncer_DiskFull", "存储空间不足，请清理后重试") : Text("ResourceSyncer_DownloadError", "下载资源错误，请检查网络")),
                yes, no, Text("ResourceSyncer_RETRY", "重试"), Text("ResourceSyncer_PlayOn", "直接进入游戏")));
            if (!again)
            {
                _Context.OnPlayerChooseExitNetError(this);
                return false;
            }
            _Context.OnPlayerChooseRetryNetError(this);
        }
    }

    /// <summary>False after the first file that can't be had.</summary>
    private async Task<bool> S5_StartDownload()
    {
        // Checked on each try, before the first request. The exception ends the retries: with a
        // context, DoWorkInner catches it and goes on with the installed files.
        if (!Directory.Exists(KXEngineEnv.PersistentDataPath))
        {
            if (_Context is not null)
            {
                _Context.OnPersistantPathError(this);
                await Answer((read, _) => _Context.ShowMessageBox(
                    "", Text("ResourceSyncer_SaveError", "存储路径读取失败，您需要重启手机，再运行游戏"), Color.Red, read, "确认"));
            }
            throw new IOException("存储路径读取失败");
        }
        _Logger.Info("开始下载热更，还有 [{0}个/{1}]，总共 [{2}个/{3}]. 参数 [{4}]",
            _tobeDownloadPatches.Count, (TotalSizeBytes - _CompletedFileSize).ToMBKBB(), TotalFileCount, TotalSizeBytes.ToMBKBB(), ResourceSynerConfig.ToStringG());
        HotPatchMD5LocalCacheConfig.SkipSave = true;
        if (_Context is not null && Patches!.kickofftype != "silent")
            _MessageDelegate = Downloading;
        // Runs on until Finish after a success, but is stopped after a failure, so the time the
        // player takes to answer doesn't lower Speed.
        StartWatch();
        // The list is sorted backwards by name, so taking from the end goes forwards. A file is
        // removed only after it has arrived.
        while (_tobeDownloadPatches is [.., var file])
        {
            if (!await Download(file))
            {
                StopWatch();
                return false;
            }
            _tobeDownloadPatches.RemoveAt(_tobeDownloadPatches.Count - 1);
            arrived.Add(file);
        }
        return true;
    }

    private async Task<bool> Download(IPatchFile file)
    {
        var url = file.getUrl();
        _Logger.Trace("开始下载{0}", url);
        (CurrentFile, CurrentFileSizeKB) = (file.name, file.size);
        using var request = WebDownload.ToFile(url, files.Waiting(FolderPlace(file.name!)), file.MostBytes(), TimeSpan.FromMinutes(1));
        try
        {
            _TimeoutHelper = new(Elapsed, _CompletedFileSize);
            currentWWW = request;
            // Ends in two ways: the request is done, or Update has given up and cleared the
            // watcher. Both are looked at again below, and a timeout counts first even when the
            // request is done.
            await Frame.Until(() => request.IsDone || _TimeoutHelper is null);
            if (!request.IsDone || _TimeoutHelper is null)
                _Logger.Error("[{0}] 下载失败 [智能判断超时]", url);
            else if (request.Error is { } error)
                _Logger.Error("[{0}] 下载失败 [{1}]", url, error);
            else if (!file.IsMd5(request.Md5))
                _Logger.Fatal("下载的MD5和声明的不同：[{0}]", url);
            else
            {
                _Logger.Trace("{0} 下载完毕", url);
                // No await lies between this and clearing currentWWW below; otherwise
                // TotalDownloadedSize could count the file twice.
                _CompletedFileSize += request.Received;
                return true;
            }
            return false;
        }
        finally
        {
            // Read here because the request is disposed of after this block; S4_DoStartDownload
            // needs it to tell a full disk from other errors.
            problem = request.Error;
            (CurrentFile, CurrentFileSizeKB, currentWWW, _TimeoutHelper) = (null, 0, null, null);
        }
    }

    private string Downloading()
    {
        // With 10 files and 3 left, the eighth is on its way: 10 - 3 + 1. Min keeps the number at
        // 10 when the list is empty, where it would be 11.
        var file = "{0} {1}/{2}".f(ActivityChars[DateTime.UtcNow.Second % 2], Math.Min(TotalFileCount, TotalFileCount - _tobeDownloadPatches.Count + 1), TotalFileCount);
        return Text("ResourceSyncer_Downloading", "正在下载更新包{0}，{1}. 已经下载 {2:0.0}%", file, SafeCurrentSpeedString, Progress * 100);
    }

    private static Task<bool> Answer(Action<Action, Action> ask)
    {
        // One of the two actions has to be called, and only once: without a call the wait never
        // ends, and a second SetResult throws.
        var answer = new TaskCompletionSource<bool>();
        ask(() => answer.SetResult(true), () => answer.SetResult(false));
        return answer.Task;
    }

    /// <summary>The only way to the net is a mobile one.</summary>
    private static bool CostsMoney()
    {
        // Interfaces without a gateway are left out, and one that is up, has a gateway and isn't
        // mobile makes the answer false. An empty list counts as free, which needs its own test
        // because TrueForAll is true for it.
        var ways = NetworkInterface.GetAllNetworkInterfaces()
            .Where(static way => way.OperationalStatus == OperationalStatus.Up && way.GetIPProperties().GatewayAddresses.Count > 0).ToList();
        return ways.Count > 0 && ways.TrueForAll(static way => way.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2);
    }

    // Made-up patches, for builds that test whether updates arrive.

    /// <summary>False when the test can't begin; the game ends then.</summary>
    private async Task<bool> PrepareSelfTest(IGameVersionInfo version)
    {
        if (HotPatchTestConfig.ForceHotPatchTestInAppMode is not { } mode || ResourceSyncerFactory.SelfTest is not { } make)
            return true;
        if (!version.patches.NoPatch())
        {
            _Logger.Warn("因为目前有真正的HotFix，因此无法进行强制HotFix测试。");
            return true;
        }
        _Logger.Warn(mode == "normal" ? "启动HotFix自动测试：正常模式。" : "启动HotFix自动测试：错误模式。");
        selfTest = make(mode);
        (ResourceSynerConfig.UnitTestMode, ResourceSynerConfig.UnitTestPlatform) = (true, KXEngineEnv.CurrentBuildTarget);
        var prepared = new TaskCompletionSource<(IPatchBundle? Bundle, string Message)>();
        _Context!.StartRoutine(selfTest.PrepareFakeHotPatch((bundle, message) => prepared.TrySetResult((bundle, message))));
        var (bundle, message) = await prepared.Task;
        if (bundle is not null)
        {
            // From here the made-up bundle takes the way of a real one, provided that DoWork gets
            // this version object.
            version.patches = bundle;
            return true;
        }
        Fail("严重自测错误", "[{0}]: HotFix自测失败，请联系程序员MW。按确定键关闭程序。".f(message));
        return false;
    }

    /// <summary>False when what arrived isn't what was sent; the game ends then.</summary>
    private async Task<bool> CheckSelfTest()
    {
        if (selfTest is null)
            return true;
        var seen = new TaskCompletionSource<(bool Ok, string Message)>();
        _Context!.StartRoutine(selfTest.CheckAfterHotPatched((ok, message) => seen.TrySetResult((ok, message))));
        var (ok, message) = await seen.Task;
        if (!ok)
        {
            Fail(message, "[{0}]: HotFix自测失败，请联系程序员。按确定键退出游戏。".f(message));
            return false;
        }
        // Nothing of it may be used.
        _GameVersionInfo.patches = null;
        // With no patches, ColdInit leaves an empty set of names; clearing the list then keeps the
        // next start from using the made-up files.
        HotPatch.ColdInit(_GameVersionInfo, "NA", "NA");
        InstalledPatches.Clear();
        selfTest = null;
        (ResourceSynerConfig.UnitTestMode, ResourceSynerConfig.UnitTestPlatform) = (false, null);
        return true;
    }

    private void Fail(string message, string text)
    {
        _Context!.OnSelfTestError(this, message);
        _Context.ShowMessageBox("严重错误", text, Color.White, static () => KXUtilsEx.ExitApp(), "确认");
    }
}

/// <summary>Watches over the download of one file: how fast it is, and whether it is still worth waiting for.</summary>
/// <param name="now">Milliseconds, as those of every update.</param>
/// <param name="received">The bytes of all files before this one.</param>
internal sealed class TimeoutHelper(int now, long received)
{
    /// <summary>
    /// Samples of about the last TimeOutMS, oldest first and without gaps: each Start is the End of
    /// the one before.
    /// </summary>
    private readonly Queue<(int Start, int End, long Bytes)> _LastDowns = new(128);
    private readonly int _Birthday = now;
    private readonly long _BaseTotalDownloadedSize = received;
    private int _LastElapsed = now;
    private long _LastTotalDownloadedSize = received;

    /// <summary>Bytes a second in the last interval; -1 until some have come.</summary>
    public double CurrentSpeed { get; private set; } = -1;

    private string SafeCurrentSpeedStringEasy => CurrentSpeed < 0 ? "NA" : CurrentSpeed.ToMBKBBps().Replace('p', '/');

    /// <summary>Null while it may go on, else what makes it hopeless.</summary>
    public string? Update(int now, long total)
    {
        // Calls that come too soon change nothing, so their time and bytes fall into the next
        // sample.
        var interval = now - _LastElapsed;
        if (interval <= ResourceSynerConfig.SpeedIntervalMS)
            return null;
        var bytes = total - _LastTotalDownloadedSize;
        _LastDowns.Enqueue((_LastElapsed, now, bytes));
        (_LastElapsed, _LastTotalDownloadedSize) = (now, total);
        // 50,000 bytes in 500 ms are 100,000 a second. A pause after the first bytes gives 0, not
        // -1.
        CurrentSpeed = total == _BaseTotalDownloadedSize ? -1 : bytes * 1000f / interval;

        // A sample goes when it ended before the window began. With a limit of 10,000 ms at time
        // 12,000, one from 1,000 to 2,000 stays, so the window is 11,000 long. The sample just
        // added ends now and stays, so Peek finds one.
        while (_LastDowns.TryPeek(out var oldest) && oldest.End < now - ResourceSynerConfig.TimeOutMS)
            _LastDowns.Dequeue();
        var window = now - _LastDowns.Peek().Start;
        // A file gets at least TimeOutMS before it is judged, however slow its start.
        if (window < ResourceSynerConfig.TimeOutMS)
            return null;
        var sum = _LastDowns.Sum(static sample => sample.Bytes);
        // 110,000 bytes in a window of 11,000 ms make 10,000 a second. Only this average can end
        // the download, so a short pause needn't.
        var average = sum * 1000.0 / window;
        if (average >= ResourceSynerConfig.TimeOutSpeed)
            return null;
        return "下载速度缓慢，主动终止. [{0}/{1} = {2}] < [{3}], 实时速度 [{4}], 当前文件总下载[{5:n3}秒/{6}]".f(
            sum.ToMBKBB(), TimeSpan.FromMilliseconds(window).FormatTimeSpanShort(), average.ToMBKBBps(), ((double)ResourceSynerConfig.TimeOutSpeed).ToMBKBBps(),
            SafeCurrentSpeedStringEasy, (now - _Birthday) / 1000.0, (total - _BaseTotalDownloadedSize).ToMBKBB());
    }
}
