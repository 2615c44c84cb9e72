using System.Collections.Concurrent;
using System.Globalization;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Sends log lines to the cloud log service. They wait in batches, which go out in the background, oldest first; one that
/// fails goes again, whole, once more lines have come. While the service doesn't answer, lines pile up only so far.
/// </summary>
public sealed class ALiCloudLogTargetV1Raw
{
    private const int MostBatches = 16;
    private const int LongestHistory = 100;
    private const string OwnLogger = "ALiLog";

    private static readonly ConcurrentQueue<WriteLog> history = [];
    private static readonly TimeSpan beijing = TimeSpan.FromHours(8);
    private static readonly DefaultALiCloudLogSourceAgent defaultSource = new();

    private readonly object sync = new();
    private readonly ICloudLogClient? client;
    private readonly string project, logStoreDefault;

    /// <summary>The newest is the last.</summary>
    private readonly List<PutLogsRequestEx> batches = [];

    private Task sending = Task.CompletedTask;
    private bool isSending, hasNews;
    private int sendSeq;
    private int unreportedDrops;
    private readonly string deviceId = PlatformAware.DeviceId;
    private readonly string sysUserName = PlatformAware.SysUser;
    private string managedMemory = "";
    private string? allMemory;
    private int logSeq;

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

    private static IKXPlatformSupport? Platform => Solo<IKXPlatformSupport>.One;
    private static IALiCloudLogSourceAgent Source => Solo<IALiCloudLogSourceAgent>.One ?? defaultSource;

    /// <summary>Once for the lines that come together.</summary>
    private void MeasureMemory()
    {
        managedMemory = Text(GC.GetTotalMemory(false) >> 20);
        allMemory = Platform is { } platform ? $"{(uint)platform.CurrentAllMemUse}/{(uint)platform.CurrentAvailableMem}" : null;
    }

    private CloudLogRecord CreateLogItem(int batch, CloudLogLine line, List<LogWithKey> pairs)
    {
        var time = line.Time.ToUniversalTime();
        var age = time - SharedG.BirthDay;
        var fields = new List<(string, string)>(13 + pairs.Count);
        Add("deviceid", deviceId);
        Add("exeage", age.FormatTimeSpanShort(false));
        Add("exeageint", Text((long)age.TotalSeconds));
        Add("mem", managedMemory);
        AddIf("allmem", allMemory);
        Add("sendseq", Text(batch));
        Add("seq", Text(logSeq++));
        Add("logtime", (time + beijing).ToString("yyyy/MM/dd HH:mm:ss.fff", CultureInfo.InvariantCulture));
        Add("logger", line.Logger);
        Add("loglevel", line.Level);
        AddIf("os", Source.OS);
        AddIf("app", Source.ApplicationName);
        AddIf("user", Source.UserName);
        Add("sysuser", sysUserName);
        // The text itself is the last of them.
        for (var i = pairs.Count - 1; i >= 0; i--)
            Add(pairs[i].Key, pairs[i].Value);
        return new((uint)new DateTimeOffset(time).ToUnixTimeSeconds(), fields);

        void Add(string key, string value) => fields.Add((key, value));

        void AddIf(string key, string? value)
        {
            if (value.Visible())
                Add(key, value);
        }
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}

public static class ALiCloudLogTargetV1Config
{
    /// <summary>Tells the console of each batch that was sent or wasn't.</summary>
    public static bool InternalLogUsingMini { get; set; } = KXRuntimeOptions.Has("AliLogInnerMini", false);

    /// <summary>Gets the text of the last failure.</summary>
    public static string? PostExceptionFile { get; set; }

    /// <summary>Keeps <see cref="ALiCloudLogTargetV1Raw.History"/>.</summary>
    public static bool EnableWriteLog { get; set; }

    /// <summary>Records wait.</summary>
    public static bool Suspended { get; set; }

    /// <summary>Lines are dropped.</summary>
    public static bool Fake { get; set; } = KXRuntimeOptions.Has("AliLogFake", false);
}

/// <param name="Text">The whole line, which can carry values of its own; see <see cref="LogWithKey"/>.</param>
public readonly record struct CloudLogLine(DateTime Time, string Logger, string Level, string? Text);

/// <summary>A batch that waits for being sent.</summary>
internal sealed class PutLogsRequestEx(PutLogsRequest value, int seqId)
{
    private const int MostRecords = 4095;
    private const int MostCharacters = 1 << 20;

    private int characters;

    public PutLogsRequest Value => value;
    public int SeqId => seqId;

    /// <summary>How often it was tried.</summary>
    public int PostCount { get; set; }

    /// <summary>On its way: takes no more records.</summary>
    public bool Sending { get; set; }

    public int Count => value.LogItems.Count;
    public bool TakesMore => !Sending && Count < MostRecords && characters < MostCharacters;

    public void Add(CloudLogRecord record, int length)
    {
        value.LogItems.Add(record);
        characters += length;
    }
}

/// <summary>An attempt to send a batch.</summary>
/// <param name="Time">Local.</param>
public sealed record WriteLog(DateTime Time, int LogCount, bool Success);

/// <summary>What a target of the cloud log has done.</summary>
public sealed class AliLogStatus
{
    /// <summary>By the target's name.</summary>
    public static readonly ConcurrentDictionary<string, AliLogStatus> Dict = [];

    /// <summary>Characters of all lines that became records.</summary>
    public long SendSize { get; internal set; }

    /// <summary>Records for which there was no room while the service didn't answer.</summary>
    public int Dropped { get; internal set; }
}

/// <summary>For trying out what happens when the cloud log fails.</summary>
public static class ALiCloudLogTargetDevTrigger
{
    public static bool EnumPutLogException { get; set; }
}
