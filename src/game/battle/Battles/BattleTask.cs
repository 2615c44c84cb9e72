namespace K7.BattleSystem;

/// <summary>
/// Hosts a battle: builds it, steps it in time, and holds what it tells the screen until somebody takes it out of
/// <see cref="ClientMsgQueue"/>. In this order: <see cref="PrepareBattleField"/>, <see cref="PrepareBattle"/>,
/// <see cref="ReadyBattle"/>, <see cref="StartBattle"/>.
/// </summary>
/// <param name="seed">The same seed gives the same fight, as long as the passes are the same.</param>
/// <param name="clock">Tells when the passes are due; the machine's own, unless somebody lets time pass faster.</param>
public sealed class BattleTask(int? seed = null, TimeProvider? clock = null)
{
    public const int UPDATE_MS = 20;
    private const int SYNC_MS = 40;
    private const float LongestPassSeconds = 1;
    private const string GridKey = "Assets/BuildSource/Battle/BattleBox/BattleTest_BattleBox.bytes";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleTask");

    private readonly TimeProvider clock = clock ?? TimeProvider.System;
    private volatile bool isReady, isBegan, isStoped, isPause, isBulletTime, isRecordPlaying;
    private float timeScale = 1;
    private RecordData? recordData;

    /// <summary>Whoever touches the battle from outside holds this, as each of its passes does.</summary>
    public Lock Gate { get; } = new();

    public BattleInstance Battle { get; private set; } = null!;

    /// <summary>Between two passes.</summary>
    public int UpdateMs { get; private set; } = UPDATE_MS;

    /// <summary>Between two passes, in seconds.</summary>
    public float UpdateTime => UpdateMs / 1000f;

    /// <summary>-1 until somebody has won.</summary>
    public int WinTeamId { get; set; } = -1;

    /// <summary>Each is a packed call to the screen.</summary>
    public SwitchQueue<byte[]> ClientMsgQueue { get; set; } = new();

    /// <summary>When the current pass began. What is cast in one pass has the same time.</summary>
    public DateTime PassTime { get; private set; }

    public bool IsStoped => isStoped;

    private DateTime Now => clock.GetUtcNow().UtcDateTime;

    public void PrepareBattleField(bool serverTask = false)
    {
        if (Solo<IBattleAssetSource>.One?.LoadField(GridKey) is { } grid)
            Init(grid);
        else
            logger.Error("BattleBox is null!");
    }

    public void Init(byte[] gridData) => Init(DirectProtoBufTools.Deserialize<List<CellInfo>>(gridData) ?? []);

    public void Init(List<CellInfo> cells)
    {
        ClientMsgQueue.Dispose();
        ClientMsgQueue = new();
        Battle = new(this, seed ?? Random.Shared.Next());
        Battle.Init(cells);
    }

    public void PrepareBattle(ClientTeamInfo left, ClientTeamInfo right)
    {
        recordData = new(Now);
        Battle.TeamHelper.CreateTeam(left);
        Battle.TeamHelper.CreateTeam(right);
    }

    /// <summary>Sets the battle up and lets its loops wait for <see cref="StartBattle"/>.</summary>
    public void ReadyBattle(string bfKey, string? param, bool isCustomStart)
    {
        SetUp(bfKey, param, isCustomStart);
        TestTimeScale(1, false);
        StartLoops();
    }

    /// <summary>The set-up without loops, for those who make the passes themselves.</summary>
    internal void SetUp(string bfKey, string? param, bool isCustomStart)
    {
        lock (Gate)
        {
            (isRecordPlaying, isReady, isPause, isBulletTime) = (false, true, false, false);
            Battle.Start(isCustomStart);
            Battle.MessageSender.Init();
            BattleFullSync();
            Battle.View.Ready(0);
            Battle.PveSystem.SetUp(bfKey, param);
        }
    }

    public void StartBattle()
    {
        isBegan = true;
        Battle.View.Begin(0);
    }

    /// <param name="winTeamId">-1 leaves the winner as it is.</param>
    public void StopBattle(int winTeamId)
    {
        lock (Gate)
        {
            // Whoever waits for the end asks for the winner at once.
            if (winTeamId != -1)
                WinTeamId = winTeamId;
            (isReady, isStoped) = (false, true);
            logger.Info("结束BattleTask！");
            ClientMsgQueue.Dispose();
            if (Battle is not null)
            {
                Battle.PauseBattle();
                Battle.CommandSystem.Stop();
            }
        }
    }

    public void EnqueueMsg(byte[] data)
    {
        ClientMsgQueue.Enqueue(data, false);
        BattleRecord(data);
    }

    public void BattleRecord(byte[] data)
    {
        if (recordData is not null && !isRecordPlaying && !OperatingSystem.IsAndroid() && !OperatingSystem.IsIOS())
            recordData.AddFrame(Now, data);
    }

    /// <summary>Plays faster or slower.</summary>
    /// <param name="isServerOnly">Leave the rest of the game at its speed.</param>
    public void TestTimeScale(float timeScale, bool isServerOnly)
    {
        this.timeScale = timeScale;
        UpdateMs = (int)(UPDATE_MS / timeScale);
        if (!isServerOnly)
            Solo<IBattleTimeScale>.One?.Set(timeScale);
    }

    public void Pause() => isPause = true;
    public void Resume() => isPause = false;

    /// <summary>The developer's tools stand still. The battle goes on: <see cref="Pause"/> stops it.</summary>
    public bool IsEditorPaused { get; private set; }

    public void EditorPause() => IsEditorPaused = true;
    public void EditorResume() => IsEditorPaused = false;

    public void StartBulletTime() => isBulletTime = true;
    public void StopBulletTime() => isBulletTime = false;
    public bool IsInBulletTime() => isBulletTime;

    /// <summary>Whether the battle is set up; it may still wait for its start.</summary>
    public bool IsBegin() => isReady && !isStoped;

    public bool IsRecordPlaying() => isRecordPlaying;
    public RecordData? GetRecordData() => recordData;

    /// <summary>What the screen was told; null when nobody watches.</summary>
    public byte[]? BattleFullSync() => BattleInfoUtility.FullSync(Battle);

    /// <summary>Tells the screen how everything stands.</summary>
    /// <inheritdoc cref="BattleFullSync"/>
    public byte[]? BattleSync() => BattleInfoUtility.Sync(Battle);

    /// <summary>One pass of the rules.</summary>
    internal void Update(float dt)
    {
        lock (Gate)
        {
            PassTime = Now;
            if (!isStoped)
                Battle.OnUpdate(dt);
        }
    }

    /// <summary>One pass of what was to happen later.</summary>
    internal void UpdateTimers(float dt)
    {
        lock (Gate)
        {
            if (!isStoped)
                Battle.BattleObservable.OnObservableUpdate(dt, isBulletTime);
        }
    }

    /// <summary>Shows a recorded battle again instead of fighting one.</summary>
    public void PlayRecord(byte[] recordData)
    {
        (isRecordPlaying, isReady) = (true, true);
        Battle.Start(true);
        TestTimeScale(1, false);
        Battle.MessageSender.Init();
        Run("Replay", () => Feed(RecordData.Load(recordData)));
    }

    private void StartLoops()
    {
        Run("Update", () => Loop(() => UpdateMs, UnlessPaused(Update)));
        Run("ObservableUpdate", () => Loop(() => UpdateMs, UnlessPaused(UpdateTimers)));
        Run("Sync", () => Loop(() => SYNC_MS, _ => SyncIfReady()));
    }

    /// <summary>Whoever has paused the battle finds nothing changed afterwards, also by a pass that was due already.</summary>
    private Action<float> UnlessPaused(Action<float> pass) => seconds =>
    {
        lock (Gate)
        {
            if (!isPause)
                pass(seconds);
        }
    };

    private static void Run(string name, Func<Task> loop) => Task.Run(async () =>
    {
        try
        {
            await loop();
            logger.Debug("BattleTask.{0}正常退出", name);
        }
        catch (Exception e)
        {
            logger.Error(e, "BattleTask.{0}异常", name);
        }
    });

    /// <summary>
    /// A late pass is a longer one: no time is lost. Time that the battle is paused doesn't count, and when the machine has slept it
    /// goes on where it was.
    /// </summary>
    private async Task Loop(Func<int> period, Action<float> pass)
    {
        while (!isStoped)
        {
            if (isPause || !isBegan)
            {
                await Wait(UPDATE_MS);
                continue;
            }
            var began = clock.GetTimestamp();
            await Wait(period());
            if (!isStoped)
                pass(MathF.Min((float)clock.GetElapsedTime(began).TotalSeconds, LongestPassSeconds) * timeScale);
        }
    }

    private void SyncIfReady()
    {
        lock (Gate)
        {
            if (isReady)
                BattleSync();
        }
    }

    private async Task Feed(Queue<RecordFrame> frames)
    {
        var previous = 0.0;
        while (isReady && frames.TryDequeue(out var frame))
        {
            var wait = (int)Math.Round(frame.F - previous);
            if (wait > 0)
                await Wait(wait);
            previous = frame.F;
            Battle.SendMsg(frame.D!);
        }
    }

    private Task Wait(int milliseconds) => Task.Delay(TimeSpan.FromMilliseconds(milliseconds), clock);
}

/// <summary>The speed of the rest of the game, which goes along with a battle's.</summary>
public interface IBattleTimeScale : ISolo
{
    void Set(float timeScale);
}
