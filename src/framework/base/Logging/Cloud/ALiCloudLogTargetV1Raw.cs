using System.Collections.Concurrent;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Sends log lines to the cloud log service. They wait in batches, which go out in the background, oldest first; one that
/// fails goes again, whole, once more lines have come. While the service doesn't answer, lines pile up only so far.
/// </summary>
public sealed partial class ALiCloudLogTargetV1Raw
{
    private const int MostBatches = 16;
    private const int LongestHistory = 100;
    private const string OwnLogger = "ALiLog";

    private static readonly ConcurrentQueue<WriteLog> history = [];

    private readonly object sync = new();
    private readonly ICloudLogClient? client;
    private readonly string project, logStoreDefault;

    /// <summary>The newest is the last.</summary>
    private readonly List<PutLogsRequestEx> batches = [];

    private Task sending = Task.CompletedTask;
    private bool isSending, hasNews;
    private int sendSeq;
    private int unreportedDrops;

    /// <param name="client">The service, if not that of the bound settings.</param>
    public ALiCloudLogTargetV1Raw(ICloudLogClient? client = null)
    {
        IALiCloudBasicSettings settings = Solo<IALiCloudBasicSettings>.One ?? new DefaultALiCloudBasicSettings();
        if (client is null && settings is { EndPoint: { } host, AccesskeyId: { } id, AccessKey: { } key } && host.Visible())
            client = new CloudLogClient(host, id, key);
        this.client = client;
        (project, logStoreDefault) = (settings.Project, settings.LogStore);
        AliLogHelper.AliCloudLogTargetEverRunned = true;
        AliLogHelper.DeviceIdUsing = deviceId;
        Instance = this;
    }

    /// <summary>The newest one.</summary>
    public static ALiCloudLogTargetV1Raw? Instance { get; private set; }

    /// <summary>The last attempts to send, see <see cref="ALiCloudLogTargetV1Config.EnableWriteLog"/>.</summary>
    public static IReadOnlyCollection<WriteLog> History => history;

    /// <summary>The store that the log configuration names.</summary>
    public string? LogStoreUD { get; set; }

    public string LogStoreUsing => LogStoreUD.Visible() ? LogStoreUD : logStoreDefault;

    public AliLogStatus Status { get; } = new();

    /// <summary>How long a batch that failed so many times waits at least.</summary>
    internal Func<int, TimeSpan> RetryDelay { get; init; } = static attempts => TimeSpan.FromSeconds(Math.Min(attempts, 60));

    /// <summary>How long <see cref="Settle"/> waits at most.</summary>
    internal TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(2);

    public void InitializeTarget(string name)
    {
        Mini.Info("Osprey V20210621 APP[{6}]  KXFV=[{3} {4}] OS[{5}] [{0}] 仓库[{1}] 标识[ {2} ]",
            name, LogStoreUsing, deviceId, Platform?.KXShortVersion ?? "NA", Platform?.KXVersion ?? "NA",
            Source.OS, Source.ApplicationName);
        Mini.Warn(client is null, "云日志没有配置服务器和密钥，不会提交");
        AliLogStatus.Dict[name] = Status;
    }

    /// <summary>Takes lines and returns at once.</summary>
    public void Write(IEnumerable<CloudLogLine> lines)
    {
        if (ALiCloudLogTargetV1Config.Fake || client is null)
            return;
        AliLogHelper.CountPost();
        lock (sync)
        {
            MeasureMemory();
            foreach (var line in lines)
                Add(line);
            hasNews = true;
            if (isSending)
                return;
            isSending = true;
            sending = Task.Run(Send);
        }
    }

    /// <summary>Waits until what can be sent has been, but not long.</summary>
    public Task Settle()
    {
        lock (sync)
            return Task.WhenAny(sending, Task.Delay(Patience));
    }

    private void Add(CloudLogLine line)
    {
        if (LogWithKey.FromLegacy(line.Text) is not { Count: > 0 } pairs)
            return;
        if (batches is not [.., { TakesMore: true }])
        {
            if (batches.Count == MostBatches)
            {
                unreportedDrops++;
                Status.Dropped++;
                return;
            }
            batches.Add(new(new()
            {
                Project = project,
                LogStore = LogStoreUsing,
                Topic = Source.ApplicationName ?? "",
                Source = Source.UserName ?? "",
            }, sendSeq++));
        }
        Status.SendSize += line.Text!.Length;
        batches[^1].Add(CreateLogItem(batches[^1].SeqId, line, pairs), line.Text.Length);
    }

    private void AddNote(string level, string format, params object?[] args) =>
        Add(new(DateTime.UtcNow, OwnLogger, level, format.f(args)));

    private async Task Send()
    {
        try
        {
            while (BeginRound())
                while (TakeOldest() is { } batch)
                    if (!await Post(batch).ConfigureAwait(false))
                    {
                        await Task.Delay(RetryDelay(batch.PostCount)).ConfigureAwait(false);
                        break;
                    }
        }
        catch (Exception e)
        {
            // The application, which tells whose lines they are, failed. The next lines start anew.
            Mini.Error(e, "云日志提交异常");
            lock (sync)
                isSending = false;
        }
    }

    /// <summary>False when no lines have come since the last round.</summary>
    private bool BeginRound()
    {
        lock (sync)
        {
            if (!hasNews)
                return isSending = false;
            hasNews = false;
            if (batches.Count > 1)
                AddNote("Debug", "需要连续提交 {0} 批记录: [{1}]", batches.Count,
                    string.Join(", ", batches.Select(static one => one.SeqId).Reverse()));
            return true;
        }
    }

    private PutLogsRequestEx? TakeOldest()
    {
        lock (sync)
        {
            if (ALiCloudLogTargetV1Config.Suspended || batches is not [{ Count: > 0 } oldest, ..])
                return null;
            oldest.Sending = true;
            return oldest;
        }
    }

    /// <summary>False when it failed and the batch stays.</summary>
    private async Task<bool> Post(PutLogsRequestEx batch)
    {
        Exception? failure = null;
        batch.PostCount++;
        try
        {
            Mini.ThrowIfTrue(ALiCloudLogTargetDevTrigger.EnumPutLogException, "kupziyb");
            await client!.PutLogs(batch.Value).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            failure = e;
        }
        Tell(batch, failure);
        lock (sync)
        {
            batch.Sending = false;
            if (failure is not null)
            {
                AddNote("Warn", "{3}..ම..Seq#{0} 第{1}次提交失败, {2} 条记录。ඉ", batch.SeqId, batch.PostCount, batch.Count, failure);
                return false;
            }
            batches.Remove(batch);
            if (unreportedDrops > 0)
                AddNote("Warn", "积压过多，丢弃了 {0} 条记录", unreportedDrops);
            unreportedDrops = 0;
            return true;
        }
    }

    /// <summary>For those who look into the cloud log itself.</summary>
    private static void Tell(PutLogsRequestEx batch, Exception? failure)
    {
        if (failure is not null && ALiCloudLogTargetV1Config.PostExceptionFile is { } file)
            Mini.EatException(() => File.WriteAllText(file.CreateDirForFile(), failure.ToString()));
        if (ALiCloudLogTargetV1Config.EnableWriteLog)
        {
            history.Enqueue(new(DateTime.Now, batch.Count, failure is null));
            if (history.Count > LongestHistory)
                history.TryDequeue(out _);
        }
        if (!ALiCloudLogTargetV1Config.InternalLogUsingMini)
            return;
        if (failure is null)
            Mini.Info("ALiYunLog PutLog成功, {0}个日志。", batch.Count);
        else
            Mini.Warn("ALiYunLog Seq#{0} PutLogs错误, {1}个日志会延迟重试。{2}", batch.SeqId, batch.Count, failure);
    }
}
