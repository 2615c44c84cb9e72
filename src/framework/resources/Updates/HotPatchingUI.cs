using Corvane.ResourceManager;
using KXFrameWork.Code;
using MLib.Files;

namespace Booter;

/// <summary>
/// The first screen of a game with an update server. It brings the files up to date that the game needs before its own code
/// runs, then starts it. Nothing of the framework is there yet.
/// </summary>
[OwnContent]
public sealed class HotPatchingUI : Component
{
    private const string Retry = "确认", PlayOn = "直接进入游戏";

    private const int MostAtOnce = 10;

    private static readonly List<string> untold = [];
    private static Action<string>? gameStarted;

    public HotFixContentPanel m_ContentPanel = null!;
    public MessageBox m_MessageBoxPanel = null!;
    public ProgressBar m_Slider = null!;
    public Label m_Text = null!;
    public Label m_SpeedText = null!;

    public string branch = "veloratest";
    public string _indexFile = CodeIndex.FileName;

    private readonly StagedFiles files = new(KXAppEngine.PersistentDataPath, "booter");
    private readonly bool[] _PercentReported = new bool[6];
    private float lastProgress;

    private CancellationTokenSource _cancellationTokenSource = new();
    private Task<bool>? retry;

    /// <summary>What all downloads together received in their last second.</summary>
    private long totalDownloadSpeed;

    /// <summary>Each step by its name, for statistics. Who listens hears of those before, too: most come before the game's own code.</summary>
    public static event Action<string>? GameStarted
    {
        add
        {
            gameStarted += value;
            untold.ForEach(step => value?.Invoke(step));
            untold.Clear();
        }
        remove => gameStarted -= value;
    }

    private string IndexUrl => $"{UpdateServer.Address}/rv58index/{branch}/{_indexFile}";

    protected override void OnStart() => Start().Forget();

    /// <summary>Ends when the game's own code has begun, or the player has left.</summary>
    public async Task CheckVersion()
    {
        EngineConsole.KeepStack(LineKind.Info, false);
        EngineConsole.KeepStack(LineKind.Warning, false);
        var isWanted = !KXCodeBooterUtils.HasRuntimeOptions("Skip_CheckVersion");
        if (!isWanted)
            EngineConsole.Warn("当前配置禁用版本检查，直接启动Plugin");
        while (isWanted && !UpdateServer.IsSkipped)
        {
            try
            {
                if (!await Update())
                    return;
                break;
            }
            catch (Exception e) when (!UpdateServer.IsSkipped)
            {
                EngineConsole.Error(e.Message);
                TrackGameStartAndFlush("download_exception", false);
                UpdateServer.IsSkipped = !await m_MessageBoxPanel.ShowConfirmPanelAsync("网络异常", "网络异常，是否重试？", Retry, PlayOn);
            }
            catch (OperationCanceledException)
            {
                // The player chose to play on while files were coming.
            }
        }
        await KXCodeBooterUtils.Start(null, ShowProgress);
    }

    /// <summary>The file isn't there, or another one than the index describes.</summary>
    public static bool NeedDownLoad(Patch patch) =>
        Path.Combine(KXAppEngine.PersistentDataPath, patch.Place()) is var file && (!File.Exists(file) || Helper.CalculateMD5(file) != patch.md5);

    private async Task Start()
    {
        try
        {
            await CheckVersion();
        }
        catch (Exception e)
        {
            EngineConsole.Error($"CheckVersion异常: {e}");
        }
    }

    /// <summary>False when the player leaves.</summary>
    private async Task<bool> Update()
    {
        ShowProgress("正在连接服务器", 0);
        TrackGameStartAndFlush("begin_connect_server", false);
        UpdateServer.MustBeSafe(IndexUrl);
        var index = await WebDownload.Text(IndexUrl, TimeSpan.FromSeconds(8));

        ShowProgress("数据校验中", 0);
        var patches = (Helper.DeserializeXML<GameVersionInfo>(index) ?? throw new InvalidDataException("Error parsing server files info")).patches;
        // One file twice is one file.
        var listed = (patches?.files ?? []).DistinctBy(static patch => patch.Place(), StringComparer.OrdinalIgnoreCase).ToList();
        var (needed, removed) = (listed.Where(NeedDownLoad).ToList(), CodeIndex.NotIn(listed));
        var missing = needed.Where(patch => !HasArrived(patch)).ToList();
        if (missing.Count > 0)
        {
            TrackGameStartAndFlush("show_hotfix_panel", false);
            var hint = "有热更需要下载,共{0}个文件，共{1:F2}M".f(missing.Count, missing.Sum(static patch => patch.size) / 1024);
            if (!await m_ContentPanel.ShowHotFixPanelAsync(hint, patches!.content, "下载", "退出"))
            {
                TrackGameStartAndFlush("click_hotfix_panel_quit", false);
                World.App.Quit();
                return false;
            }
            TrackGameStartAndFlush("begin_download_hotfix", false);
            ShowProgress("开始下载热更文件", 0);
            await DownLoadFiles(missing);
        }
        ShowProgress("热更文件下载完成", 0);
        if (needed.Count + removed.Count == 0)
        {
            Path.Combine(KXAppEngine.PersistentDataPath, CodeIndex.FileName).WriteAllText(index);
            return true;
        }
        files.Waiting(CodeIndex.FileName).WriteAllText(index);
        files.Commit([.. needed.Select(static patch => patch.Place()), CodeIndex.FileName], removed);
        return true;
    }

    private bool HasArrived(Patch patch) =>
        files.Waiting(patch.Place()) is var file && File.Exists(file) && patch.IsMd5(Helper.CalculateMD5(file));

    public void ShowProgress(string msg, float progress)
    {
        m_Slider.Value = lastProgress = progress;
        m_Text.Text = msg;
    }

    /// <summary>A part of one file came, which has this share in the whole.</summary>
    public void ShowDownloadProgress(float progress, float weight) => m_Slider.Value = lastProgress += progress * weight;

    /// <summary>Reports each fifth once.</summary>
    public void TrackHotPatchProgress(float progress)
    {
        var fifth = (int)(Math.Clamp(progress, 0, 1) / 0.2);
        if (_PercentReported[fifth])
            return;
        _PercentReported[fifth] = true;
        TrackGameStartAndFlush("XS_下载热更{0}".f(fifth * 2), false);
    }

    /// <param name="eventName">The step.</param>
    /// <param name="sendChannelInfo">Of no effect.</param>
    public static void TrackGameStartAndFlush(string eventName, bool sendChannelInfo) => (gameStarted ?? untold.Add)(eventName);

    /// <summary>Ends when every file has arrived. The first one that can't be written ends all.</summary>
    public async Task DownLoadFiles(IReadOnlyCollection<Patch> needDownLoadPatches)
    {
        var (totalFiles, totalSize) = (needDownLoadPatches.Count, needDownLoadPatches.Sum(static patch => patch.size));
        var (totalDownloadedFiles, totalDownloaded) = (0, 0f);
        var permits = new SemaphoreSlim(MostAtOnce);
        using var monitor = new CancellationTokenSource();
        MonitorTotalDownloadSpeed(monitor.Token).Forget();
        _cancellationTokenSource = new();
        ShowCount();
        List<Task> downloads = [.. needDownLoadPatches.Select(Download)];
        try
        {
            await foreach (var download in Task.WhenEach(downloads))
                await download;
        }
        finally
        {
            await _cancellationTokenSource.CancelAsync();
            // Only then no file is written to any more.
            await Task.WhenAll(downloads).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            await monitor.CancelAsync();
            m_SpeedText.Text = "";
        }

        async Task Download(Patch patch)
        {
            var cancel = _cancellationTokenSource.Token;
            await permits.WaitAsync(cancel);
            try
            {
                await DownloadFile(patch, totalSize > 0 ? patch.size / totalSize : 0, cancel);
            }
            finally
            {
                permits.Release();
            }
            totalDownloaded += patch.size;
            totalDownloadedFiles++;
            TrackHotPatchProgress((float)totalDownloadedFiles / totalFiles);
            ShowProgress("正在下载热更文件", totalSize > 0 ? totalDownloaded / totalSize : (float)totalDownloadedFiles / totalFiles);
            ShowCount();
        }

        void ShowCount() => m_Text.Text = "下载中...{0}/{1} 共计：{2:F0}M/{3:F0}M".f(
            totalDownloadedFiles, totalFiles, totalDownloaded / 1024, totalSize / 1024);
    }

    /// <summary>Until it is there, or the player no longer wants it.</summary>
    public async Task DownloadFile(Patch patch, float weight, CancellationToken cancellationToken)
    {
        while (true)
        {
            using var request = WebDownload.ToFile(patch.url!, files.Waiting(patch.Place()), patch.MostBytes());
            await Follow(request, weight, cancellationToken);
            var problem = request.Error ?? (patch.IsMd5(request.Md5) ? null : $"[{patch.url}]的MD5与声明的不同");
            if (problem is null)
                return;
            TrackGameStartAndFlush("download_hotfix_fail", false);
            EngineConsole.Error("Error downloading file: " + problem);
            if (!await ShowRetryDownloadDialog(problem == WebDownload.DiskFull ? "存储空间不足，请清理后重试。" : "下载失败，是否重试？"))
            {
                UpdateServer.IsSkipped = true;
                throw new OperationCanceledException();
            }
            await Frame.WaitUnscaled(0.5f, cancellationToken);
        }
    }

    /// <summary>One question for all files that fail meanwhile. False when the player would rather play.</summary>
    public Task<bool> ShowRetryDownloadDialog(string question) =>
        retry is { IsCompleted: false } ? retry : retry = m_MessageBoxPanel.ShowConfirmPanelAsync("下载失败", question, Retry, PlayOn);

    public async Task MonitorTotalDownloadSpeed(CancellationToken cancellationToken)
    {
        while (!cancellationToken.IsCancellationRequested)
        {
            m_SpeedText.Text = "下载速度: {0:F2} KB/s".f(totalDownloadSpeed / 1024);
            await Frame.WaitUnscaled(0.1f, cancellationToken);
        }
    }

    /// <summary>Once a second it shows what came.</summary>
    private async Task Follow(WebDownload request, float weight, CancellationToken cancel)
    {
        var (received, progress) = (0L, 0f);
        while (!request.IsDone)
        {
            var speed = request.Received - received;
            received += speed;
            totalDownloadSpeed += speed;
            try
            {
                var next = World.Time.UnscaledNow + 1;
                await Frame.Until(() => request.IsDone || World.Time.UnscaledNow >= next, cancel);
            }
            finally
            {
                totalDownloadSpeed -= speed;
            }
            ShowDownloadProgress(request.Progress - progress, weight);
            progress = request.Progress;
        }
    }
}
