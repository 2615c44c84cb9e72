using K7.Battle.FakeBattleServer;
using K7.BattleGUI.BattleGrid;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using QinglanValley;

namespace K7.BattleGUI;

/// <summary>
/// The player's end of a battle. It starts one through an agent, keeps a copy of how everything stands, shows what the battle tells
/// it (<see cref="FullSync"/> and the other calls), and passes on what the player does.
/// </summary>
[KXService]
public sealed partial class BattleView : Component
{
    private const int MostLines = 20;

    /// <summary>Milliseconds of each frame. Nobody reads much in a fight, and all shall move smoothly.</summary>
    private const float NewLetters = 1.5f;

    /// <summary>In seconds. A room that fights tells something many times in each.</summary>
    private const double MostSilence = 1.5;

    private static readonly IKXLogger _logger = KXLogManager.GetLogger(nameof(BattleView));

    private readonly List<string> _logList = [];
    private readonly Crowd crowd = new();
    private IBattleAgentV2 _battleNetCore = null!;
    private FakeAgentV2? _fakeAgent;
    private Action<bool, BattleResultInfo?>? closeCallback;
    private BattleConfigAsset? _config;
    private float _timeScale = 1, usualLetters;
    private bool isBattling, wasConnected;
    private double heardAt;
    private ConnectingPanel? silence;
    private int shownInfo;

    /// <summary>From whose side a record is watched.</summary>
    private int? watchedTeam;

    public static BattleView? I => World.CurrentOrNull?.Scenes.Only<BattleView>(includeInactive: true);

    public FloatingTexts m_TextDamageManager = null!;

    /// <summary>Has a label called "Text".</summary>
    public SceneObject m_PopInfo = null!;
    public Label m_BattleLogText = null!;
    public bool enableBattleLog;

    [NotAuthored] public ClientTeamInfo? leftTeamInfo { get; private set; }
    [NotAuthored] public ClientTeamInfo? rightTeamInfo { get; private set; }

    // How everything stands, as the battle told it last.
    [NotAuthored] public FieldInfo? FieldInfo { get; private set; }
    [NotAuthored] public Dictionary<int, TeamInfo> TeamInfoDic { get; } = [];
    [NotAuthored] public Dictionary<int, RoleInfo> RoleInfoDic { get; } = [];
    [NotAuthored] public Dictionary<int, CardInfo> CardInfoDic { get; } = [];

    /// <summary>Whoever is gone for good keeps his entry, so that nobody makes him anew.</summary>
    [NotAuthored] public Dictionary<int, BattleRoleView> RoleViewDic { get; } = [];

    /// <summary>The side that the player fights for: 0 is the left one.</summary>
    [NotAuthored] public int PlayerTeamId { get; private set; }

    /// <summary>The side whose cards and marks are shown.</summary>
    [NotAuthored] public int ControlTeamId { get; private set; }
    [NotAuthored] public string[]? PlayerNames { get; private set; }

    /// <summary>-1 until somebody has won.</summary>
    [NotAuthored] public int WinTeamId { get; private set; } = -1;

    /// <summary>The battle runs in this process.</summary>
    [NotAuthored] public bool IsFakeServer { get; private set; }

    /// <summary>Null when it runs elsewhere, or there is none yet.</summary>
    internal BattleInstance? LocalBattle => IsFakeServer ? FakeLogicV2.Instance.GetBattleTask()?.Battle : null;

    public bool IsControllingLeftSide => ControlTeamId == 0;

    /// <summary>Whether the battle is over, and only shown again.</summary>
    public bool IsWatching => watchedTeam is not null;

    public bool IsPvp => FieldInfo is { BattleMode: BattleEnum.BattleMode.Pvp or BattleEnum.BattleMode.AutoPvp };

    /// <summary>Somebody has won, or the player has given up. The screen still shows it.</summary>
    [NotAuthored] public Action<bool, BattleResultInfo>? Decided { get; set; }

    // Before a battle.

    /// <param name="callback">Gets no result when the battle couldn't begin.</param>
    public void SetBattleCloseEvent(Action<bool, BattleResultInfo?>? callback) => closeCallback = callback;

    public void InitPanels() => BattleController.I?.Owner.Active = true;

    public void CreateTeam(ClientTeamInfo left, ClientTeamInfo right) => (leftTeamInfo, rightTeamInfo) = (left, right);

    public void SetBattleConfig(BattleConfigAsset? config) => _config = config;

    public void SetFakeServer()
    {
        Use(_fakeAgent = new());
        IsFakeServer = true;
        After(1, () => BattleController.I?.ShowSpeedUpToggle());
    }

    /// <param name="agent">The way to the room.</param>
    public void SetPvpServer(IBattleAgentV2 agent)
    {
        Use(agent);
        IsFakeServer = false;
        After(1, () => BattleController.I?.HideSpeedUpToggle());
    }

    /// <summary>Ends when the agent has been asked, long before the battle is over.</summary>
    public async Task StartBattle(string battleKey, string? param)
    {
        if (!await IsFieldReady())
            return;
        WinTeamId = -1;
        _ = Begin().CatchAndLog();
        HandOverConfig();
        if (IsFakeServer)
            SetTimeScale(_timeScale, false);
        BattleController.I?.OnBattleStart();

        async Task Begin()
        {
            try
            {
                await _battleNetCore.StartBattle(battleKey, 0, leftTeamInfo, rightTeamInfo, param);
            }
            catch (Exception)
            {
                // Nothing will ever happen here.
                UITools.DisplayPopInfo("战斗无法开始", PopKind.Refusal);
                closeCallback?.Invoke(false, null);
                throw;
            }
        }
    }

    /// <param name="controlTeamId">The side from which it is watched.</param>
    public async Task PlayRecord(byte[] recordData, int controlTeamId)
    {
        if (!await IsFieldReady())
            return;
        watchedTeam = controlTeamId;
        BattleController.I?.OnBattleStart();
        _ = _fakeAgent?.PlayRecord(recordData, controlTeamId).CatchAndLog();
        SetTimeScale(_timeScale, false);
    }

    /// <summary>The battle that tests itself.</summary>
    public async Task StartBattleUnitTest()
    {
        if (!await IsFieldReady())
            return;
        _ = _fakeAgent?.StartUnitTest().CatchAndLog();
        HandOverConfig();
        SetTimeScale(_timeScale, false);
    }

    /// <summary>Stops to watch before the end.</summary>
    public void LeaveRecord()
    {
        isBattling = false;
        _battleNetCore.Quit();
        closeCallback?.Invoke(false, Result);
    }

    /// <summary>Leaves the battle as it is, and clears the field.</summary>
    public void EndBattle()
    {
        isBattling = false;
        _battleNetCore.Quit();
        foreach (var view in RoleViewDic.Values)
            view.Alive()?.Owner.Destroy();
        RoleViewDic.Clear();
    }

    /// <summary>Something that the player does.</summary>
    public void SendMessage(byte[] data) => _battleNetCore.SendPackedMethod(data);

    public void SetTimeScale(float timeScale, bool isServerOnly)
    {
        _timeScale = timeScale;
        if (IsFakeServer && FakeLogicV2.Instance.GetBattleTask() is { Battle: not null } task)
            task.TestTimeScale(timeScale, isServerOnly);
        else if (!isServerOnly)
            BattleClock.Instance.Set(timeScale);
    }

    public TeamInfo? GetTeam(int teamId) => TeamInfoDic.GetValueOrDefault(teamId);
    public TeamInfo? GetPlayerTeam() => GetTeam(PlayerTeamId);
    public TeamInfo? GetControlTeam() => GetTeam(ControlTeamId);

    /// <summary>The player's team first.</summary>
    public (ClientTeamInfo? Player, ClientTeamInfo? Other) GetClientTeamInfo() =>
        PlayerTeamId == (leftTeamInfo?.TeamId ?? 0) ? (leftTeamInfo, rightTeamInfo) : (rightTeamInfo, leftTeamInfo);

    public bool IsBattling() => isBattling;

    public bool TryGetRoleView(int roleId, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out BattleRoleView? roleView) =>
        (roleView = RoleViewDic.GetValueOrDefault(roleId).Alive()) is not null;

    /// <summary>Shows the other side's cards, or one's own again.</summary>
    public void ChangeControlSide(bool isLeft)
    {
        ControlTeamId = isLeft ? 0 : 1;
        if (BattleController.I is { } hud)
        {
            hud.ShowHand(isLeft);
            if (GetControlTeam() is { } team)
                hud.ShowAutoBattle(team.IsAI);
        }
        foreach (var view in RoleViewDic.Values)
            if (!view.IsGone() && view.RoleInfo is { } info)
                view.SetTeamSide(info.Tid == ControlTeamId);
    }

    /// <summary>A line over the field, for some seconds.</summary>
    public void ShowPopInfo(string content, float duration)
    {
        m_PopInfo.Active = true;
        if (m_PopInfo.Find("Text")?.Get<Label>() is { } label)
            label.Text = content;
        var shown = ++shownInfo;
        After(duration, () =>
        {
            if (shown == shownInfo)
                m_PopInfo.Alive()?.Active = false;
        });
    }

    public void AddBattleLog(string log)
    {
        _logList.Add(log);
        if (_logList.Count > MostLines)
            _logList.RemoveAt(0);
        m_BattleLogText.Text = string.Join('\n', _logList);
    }

    /// <summary>Writes who is there into the teams that began the battle.</summary>
    public void SyncTeamInfo()
    {
        foreach (var team in TeamInfoDic.Values)
        {
            if ((team.Id == PlayerTeamId ? leftTeamInfo : rightTeamInfo) is not { } known)
                continue;
            known.Roles.Clear();
            known.Roles.AddRange((team.Roles ?? []).Select(id => RoleInfoDic[id]).Select(role => new ClientRoleInfo(role.Key!, role.Level)));
            known.Cards.Clear();
        }
    }

    public BattleRoleView? CreateRoleView(RoleInfo? roleInfo)
    {
        if (roleInfo is null || World.Assets.Get<BattleRoleView>("Assets/BuildSource/Battle/Prefabs/BattleRole.prefab") is not { } template)
            return null;
        var view = template.Instantiate();
        view.Bind(roleInfo);
        RoleViewDic[roleInfo.Id] = view;
        if (roleInfo.State is not (BattleRoleState.IsVirtual or BattleRoleState.IsDead))
            view.ShowStatusBar();
        return view;
    }

    protected override void OnWake()
    {
        Solo<IBattleTimeScale>.Bind(BattleClock.Instance);
        Letters.Prepare();
        (usualLetters, Letters.TimePerFrame) = (Letters.TimePerFrame, NewLetters);
        SetFakeServer();
    }

    protected override void OnStart()
    {
        BattleViewCachePool.CacheAll(World);
        InitPanels();
    }

    protected override void OnUpdate()
    {
        crowd.Part(RoleViewDic, Time.Delta);
        var isConnected = _battleNetCore.IsConnected();
        // A room can be joined again only by who goes on asking.
        if (isConnected || !IsFakeServer && WinTeamId == -1)
        {
            if (wasConnected && !isConnected)
                _logger.Warn("掉线啦，与房间断开了连接!");
            wasConnected = isConnected;
            _battleNetCore.Update();
        }
        ShowSilence(isBattling && !IsFakeServer && Time.UnscaledNow - heardAt > MostSilence);
    }

    protected override void OnAppFocus(bool focused)
    {
        if (focused)
            BattleController.I?.ResumeBattle();
        else
            BattleController.I?.PauseBattle();
        // A room fights on, and the screen with it.
        BattleClock.Instance.IsAway = !focused && IsFakeServer;
    }

    protected override void OnDestroyed()
    {
        ShowSilence(false);
        _battleNetCore.Quit();
        BattleClock.Instance.Reset();
        BattleViewCachePool.ClearAll();
        Letters.TimePerFrame = usualLetters;
    }

    /// <summary>The whole program has the agent of its newest battle.</summary>
    private void Use(IBattleAgentV2 agent)
    {
        (_battleNetCore, wasConnected) = (agent, false);
        Global<IBattleAgentV2>.Set(() => agent, autoResetWhenplay: false, afterBooted: false);
    }

    /// <summary>While a room doesn't answer, nothing that the player does gets there.</summary>
    private void ShowSilence(bool isSilent)
    {
        if (isSilent == silence is not null)
            return;
        silence?.Close();
        silence = isSilent ? UITools.ShowConnect() : null;
    }

    private GlyphAtlas Letters => World.System<Renderer>().Painter.Glyphs;

    private BattleResultInfo Result => new()
    {
        FieldInfo = FieldInfo, TeamInfoDic = TeamInfoDic, RoleInfoDic = RoleInfoDic, CardInfoDic = CardInfoDic,
    };

    /// <summary>False when the screen was closed meanwhile: nobody would end what begins now.</summary>
    private async Task<bool> IsFieldReady()
    {
        await Frame.Wait(0.02f);
        BattleBoxHelperClient.I.Init();
        return !this.IsGone();
    }

    private void HandOverConfig()
    {
        if (_config is not null)
            LocalBattle?.SetConfigAsset(_config);
    }

    private void BattleOver(bool isWin, StatisticsInfo statisticsInfo)
    {
        isBattling = false;
        _timeScale = 1;
        BattleClock.Instance.Reset();
        Letters.TimePerFrame = usualLetters;
        var (player, other) = GetClientTeamInfo();
        BattleController.I?.ShowBattleResult(isWin, statisticsInfo, player, other, () => closeCallback?.Invoke(isWin, Result));
        // Last, so that the player gets off the field whatever fails there.
        Decided?.Invoke(isWin, Result);
    }

    private async void After(float seconds, Action action)
    {
        await Frame.Wait(seconds);
        if (!this.IsGone())
            action();
    }
}

/// <summary>Marks what darkens the field while time stands still.</summary>
public sealed class BattleBulletTimeScreen : Component;

/// <summary>Knows the canvas for what floats over things of the world.</summary>
public sealed class UIRoot : Component
{
    public Canvas m_InfoBarCanvas = null!;
}
