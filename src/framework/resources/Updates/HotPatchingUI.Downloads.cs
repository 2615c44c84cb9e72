using Corvane.ResourceManager;

namespace Booter;

public sealed partial class HotPatchingUI
{
    private const int MostAtOnce = 10;

    private CancellationTokenSource _cancellationTokenSource = new();
    private Task<bool>? retry;

    /// <summary>What all downloads together received in their last second.</summary>
    private long totalDownloadSpeed;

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
