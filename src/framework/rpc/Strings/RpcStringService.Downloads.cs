using MLib.Files;

namespace KXFrameWork.Rpc;

// The texts from the server, with a copy of the last ones for bad days.
public sealed partial class RpcStringService
{
    // How long lookups wait before they download again. Anybody can send numbers that no server knows, and a program may run
    // without a server.
    private const int PauseForNumbersMS = 10_000;
    private const int PauseForTextsMS = 60_000;

    private static readonly TimeSpan longestDownload = TimeSpan.FromSeconds(10);

    private static readonly Lock downloading = new();
    private static long nextForNumbers, nextForTexts;

    public static bool Enable_ColdBind() =>
        !RpcStringServiceConfig.DisableAutoDownloadWhenBoot && !StringServiceConstHolder.IsBasaltStringService
        && !StringServiceConstHolder.Setting("Basalt.DisableAutoDownloadWhenBoot", false);

    public static void ColdBind() => Instance.Download("ColdBind", int.MaxValue, false);

    public void Download(string reason, int maxId, bool force) =>
        Task.Run(() => TryDownLoadIf(reason, maxId, force)).CatchAndLogFatal("无法下载并安装StringDict", logger);

    /// <summary>Without a copy.</summary>
    public static async Task Download() => Setup(await Fetch().ConfigureAwait(false));

    /// <summary>Blocks until the texts are there, unless the highest number is this one already.</summary>
    public static void TryDownLoadIf(string reason, int maxId, bool force)
    {
        if (IsThere())
            return;
        lock (downloading)
            if (!IsThere())
                Setup(DownloadOrLoadCopy(reason));

        bool IsThere() => !force && texts?.MaxId == maxId;
    }

    private static byte[] DownloadOrLoadCopy(string reason)
    {
        var url = StringServiceConstHolder.DownLoadUrlPB;
        var copy = PlatformAware.InTemp("_BasaltStrings.bytes");
        byte[] bytes;
        try
        {
            bytes = Task.Run(Fetch).GetAwaiter().GetResult();
        }
        catch (Exception e)
        {
            if (!copy.ExistsAsFile())
                throw new Exception("无法下载[" + url + "] [" + e.Message + "]. 本地尚未有缓存", e);
            if (RpcStringServiceConfig.DisableLocalCache)
                throw new Exception("无法下载[" + url + "] [" + e.Message + "]. 当前配置禁用本地缓存。", e);
            logger.Error("无法下载[" + url + "]，使用本地缓存。");
            return copy.ReadAllBytes();
        }
        var size = bytes.Length.ToMBKBB();
        if (bytes.EqualsG(copy.SafeReadAllBytes()))
            logger.Debug("下载了BasaltString字典PB，没有更新。@" + reason + " " + size);
        else
        {
            copy.ReplaceBy(stream => stream.Write(bytes));
            logger.Success("下载了BasaltString字典PB，并缓存在本地。@" + reason + " " + size);
        }
        return bytes;
    }

    private static async Task<byte[]> Fetch()
    {
        using var end = new CancellationTokenSource(longestDownload);
        return await KXRestful.Http.GetByteArrayAsync(StringServiceConstHolder.DownLoadUrlPB, end.Token).ConfigureAwait(false);
    }

    private static void DownloadForLookup(int index)
    {
        if (TakeTurn(ref nextForNumbers, PauseForNumbersMS))
            TryDownLoadIf(texts is null ? "被动初始化" : "本地库过期", Math.Max(Instance.MaxId, index), false);
        else
            lock (downloading) { }      // somebody may be at it
    }

    private static bool TakeTurn(ref long next, int pauseMS)
    {
        var (turn, now) = (Volatile.Read(ref next), SharedG.LClock);
        return turn <= now && Interlocked.CompareExchange(ref next, now + pauseMS, turn) == turn;
    }
}
