using System.Diagnostics;
using System.Globalization;
using System.Text;
using System.Threading.Channels;

namespace KXFrameWork.Net;

/// <summary>
/// Sends the summary of a link that has ended to whoever collects them, and its logs behind it. It is for those who look for faults: what
/// goes wrong here disturbs nobody.
/// </summary>
public static class KCPSumUploader
{
    /// <summary>Longer files are compressed.</summary>
    private const int PlainSize = 2048;

    private const int MaxUpLoadQueueCap = 262_144;

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("KCPSpy");
    private static readonly bool LogPostErrorAsDebug = KCPSumUploaderConfig.LogPostErrorAsDebug;
    private static readonly Channel<Upload>? _UploadQueue = StartWorker();
    private static int _Posted, _PostedError, _Thrown, _QueuedAll, _MaxQueued;
    private static bool _ErrorLogged;

    public static int PostedOK => _Posted;
    public static int PostedError => _PostedError;

    /// <summary>How many sums found the queue full.</summary>
    public static int Thrown => _Thrown;
    public static int QueuedAll => _QueuedAll;
    public static int MaxQueued => _MaxQueued;
    public static int QueuedNow => _UploadQueue?.Reader.Count ?? 0;

    /// <summary>On the main thread, where there is one.</summary>
    /// <param name="host">With its port. Null leaves it to the settings of all links; without any nothing is sent.</param>
    public static void SafeCreateKCPRunReportAndUpload(this IPlayerLink link, string? host)
    {
        if (PlatformAware.RunInMSConsole)
            Try();
        else if (The<IMainThreadDispatcher>.May is not { } main)
            _Logger.WarnOnce(ref _ErrorLogged, "没有在Container里面注册IMainThreadDispatcher，无法CreateKCPRunReportAndUpload");
        else if (ApplicationEventHub.IsQuiting)
            _Logger.Warn("程序正在退出，忽略KCP报告上传");
        else
            main.Post(Try);

        void Try()
        {
            try
            {
                link.CreateKCPRunReportAndUpload(host);
            }
            catch (Exception e)
            {
                _Logger.Error(e, "CreateKCPRunReportAndUpload");
            }
        }
    }

    /// <inheritdoc cref="SafeCreateKCPRunReportAndUpload"/>
    public static void CreateKCPRunReportAndUpload(this IPlayerLink link, string? host)
    {
        if (BasaltUtils.CreateUploadKCPSumaryAsGuest(_Logger, null, link) is not { } summary)
            return;
        if (_Logger.IsDebugEnabled)
            _Logger.Debug("{0}", KXJsonFacade.ToJson(summary));
        host ??= KCPGlobalOptions.KCPSumUploadHost;
        if (!host.Visible())
        {
            _Logger.WarnOnce("没有定义 KCPGlobalOptions.KCPSumUploadHost, 忽略上传KCP运行报告.");
            return;
        }
        var reported = (IReportable)link;
        var upload = new Upload(host, reported.InstanceSeq, Files(reported, summary), summary);
        if (_UploadQueue is null)
            PostThis(upload).CatchAndLog();
        else if (_UploadQueue.Writer.TryWrite(upload))
        {
            Interlocked.Increment(ref _QueuedAll);
            _MaxQueued = Math.Max(_MaxQueued, QueuedNow);
        }
        else
            Interlocked.Increment(ref _Thrown);
    }

    private static Channel<Upload>? StartWorker()
    {
        if (!KCPSumUploaderConfig.UsingSingleBackgroundRestclient)
        {
            _Logger.Warn("✗✗ 没有使用独立后台线程来上传所有的KCPSummary");
            return null;
        }
        var queue = Channel.CreateBounded<Upload>(MaxUpLoadQueueCap);
        Task.Run(Work).CatchAndLog();
        return queue;

        async Task Work()
        {
            _Logger.Warn("✓✓ 使用独立后台线程来上传所有的KCPSummary");
            await foreach (var upload in queue.Reader.ReadAllAsync())
                try
                {
                    await PostThis(upload);
                }
                catch (Exception e)
                {
                    _Logger.Error(e, "提交KCP运行报告异常 #{0}", upload.Seq);
                }
        }
    }

    /// <summary>Ends when the files are there too, or something went wrong.</summary>
    private static Task PostThis(Upload upload)
    {
        var (host, seq, files, summary) = upload;
        var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        if (The<IKXRestful>.May is not { } restful)
        {
            _Logger.Error("没有在Container里面注册IKXRestful，无法CreateKCPRunReportAndUpload");
            return Task.CompletedTask;
        }
        var time = Stopwatch.StartNew();
        restful.Post(Root(host), "KCP/UploadAsGuest", summary, () =>
        {
            Interlocked.Increment(ref _Posted);
            _Logger.Debug("提交KCP运行报告成功 #{0}>[{1}]. 耗时 {2}.", seq, Name(host), time.Elapsed.FormatTimeSpanShort());
            if (files.Count == 0)
                _Logger.Trace("没有KCP详细运行记录可以上传 #{0}", seq);
            if (!UploadFiles(host, files, (_, _) => ended.TrySetResult()))
                ended.TrySetResult();
        }, e =>
        {
            Interlocked.Increment(ref _PostedError);
            if (LogPostErrorAsDebug)
                _Logger.Debug("提交KCP运行报告异常 {0}", e);
            else
                _Logger.Error(e, "提交KCP运行报告异常 #{0}", seq);
            ended.TrySetResult();
        });
        return ended.Task;
    }

    /// <param name="callback">Gets why it failed, or the names that the files have there. Nobody calls it when nothing is sent.</param>
    /// <returns>Whether they are on their way.</returns>
    public static bool UploadFiles(string host, IReadOnlyList<(string Name, byte[]? Data)> files, Action<Exception?, List<string>?>? callback)
    {
        if (files.Count == 0)
            return false;
        if (The<IKXRestful>.May is not { } restful || The<IEscapeURL>.May is not { } escape)
        {
            _Logger.Error("没有在Container里面注册IKXRestful/IEscapeURL，无法UploadFiles");
            return false;
        }
        var parts = new List<UploadFileCmd>();
        for (var i = 0; i < files.Count; i++)
        {
            var (name, data) = files[i];
            if (data is { Length: > PlainSize })
            {
                var zipped = KXPackTool.DeflateZip(data);
                _Logger.Debug("压缩上传文件 [{0} >压缩> {1}] [{2}]", data.Length.ToMBKBB(), zipped.Length.ToMBKBB(), name);
                parts.Add(new($"zipped{i}", escape.Escape(name), zipped));
            }
            else if (data is { Length: > 0 })
                parts.Add(new($"plain{i}", escape.Escape(name), data));
        }
        var time = Stopwatch.StartNew();
        restful.PostWithFiles<object, UploadFilesResult>(Root(host), "Upload", [.. parts], answer =>
        {
            if (!answer.Success)
            {
                Fail(new IOException(answer.Msg));
                return;
            }
            _Logger.Debug("文件上传成功, 耗时 {0:0.000}秒, {1}>{2} [{3}]",
                time.Elapsed.TotalSeconds, parts.Sum(part => part.Data!.Length).ToMBKBB(), Name(host), string.Join(", ", answer.Files));
            callback?.Invoke(null, answer.Files);
        }, Fail);
        return true;

        void Fail(Exception e)
        {
            if (LogPostErrorAsDebug)
                _Logger.Debug("文件上传失败 {0}", e);
            else
                _Logger.Warn("文件上传失败 {0}", e);
            callback?.Invoke(e, null);
        }
    }

    public static void UploadFiles(string host, params (string Name, string Text)[] files) =>
        UploadFiles(host, [.. files.Where(static file => file.Text.Visible()).Select(static file => (file.Name, (byte[]?)Encoding.UTF8.GetBytes(file.Text)))], null);

    public static void UploadFile(string host, string name, byte[] data, Action<Exception?, string?> callback) =>
        UploadFiles(host, [(name, data)], (e, names) => callback(e, names?.FirstOrDefault()));

    /// <summary>Both ends' files lie beside each other, as <see cref="ComplexSegLogUtils.CombineBinToCSV"/> wants them.</summary>
    internal static string BaseName(IReportable link, bool isClient) => string.Create(
        CultureInfo.InvariantCulture,
        $"{link.UsageDesc.NullIfInvisiable()?.Split('-')[0] ?? "NA"}/{link.RemoteURI}/{link.BirthDay.ToBJString("yyyy-MMdd")}/{link.BirthDay.ToBJString("HHmm-ss.fff")}"
        + $"_{link.ClientIP("NA")}_{FileName(link.UserName)}_{link.ServerSessionId:X4}_{(isClient ? "C" : "S")}");

    private static List<(string, byte[]?)> Files(IReportable link, UploadKCPSummayAsGuest summary)
    {
        if (link.BirthDay == default)
            return [];
        var name = BaseName(link, link is IPlayerLinkClient);
        List<(string, byte[]?)> files =
        [
            (name + "App.bin", summary.AppSendRecvLog), (name + "Seg.bin", summary.SegLog), (name + "SegDel.bin", summary.SegDelLog),
            (name + "UdpRcv.bin", summary.UDPRecvLog), (name + "UdpSnd.bin", summary.UDPSendLog),
        ];
        files.RemoveAll(static file => file.Item2 is not { Length: > 0 });
        return files;
    }

    private static string FileName(string? text) =>
        string.Concat((text ?? "").Split([.. Path.GetInvalidFileNameChars(), '/', '\\', ':'])).NullIfInvisiable() ?? "NA";

    private static string Root(string host) => $"http://{host}/";

    private static string Name(string host) => host.Split(':')[0];

    private sealed record Upload(string Host, int Seq, List<(string, byte[]?)> Files, UploadKCPSummayAsGuest Summary);
}

/// <summary>Counts from the first upload on.</summary>
public static class KCPSumUploaderConfig
{
    /// <summary>Summaries wait in a queue and leave one after the other, as many links may end at once.</summary>
    public static bool UsingSingleBackgroundRestclient { get; set; } = InConsole(nameof(UsingSingleBackgroundRestclient));

    public static bool LogPostErrorAsDebug { get; set; } = InConsole(nameof(LogPostErrorAsDebug));

    /// <summary>Players have one link at a time, and look at their logs.</summary>
    private static bool InConsole(string name) =>
        PlatformAware.RunInMSConsole && AppConfigLoader.SafeLoadAppConfig($"{nameof(KCPSumUploaderConfig)}.{name}", true);
}
