namespace K7.BattleSystem;

/// <summary>
/// One running battle. Its <see cref="BattleTask"/> steps it; nobody else may touch it without holding the task's
/// <see cref="BattleTask.Gate"/>; pausing, resuming and giving up take it themselves. It shows itself through <see cref="View"/> alone.
/// </summary>
public sealed class BattleInstance
{
    public const string DEFAULT_BATTLE_CONFIG = "DefaultBattleConfig";

    /// <summary>Ranges and sizes of the content, in units of the field.</summary>
    public const int RangeSizeScale = 2;

    /// <summary>The set-up has that long before a side without heroes has lost.</summary>
    private const float SecondsBeforeJudging = 3;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleInstance");

    private readonly BattleTask task;
    private readonly List<Action<float>?> updates = [];

    public BattleInstance(BattleTask battleTask, int seed)
    {
        task = battleTask;
        Random = new(seed);
        View = new(this);
        StatisticsSystem = new(this);
        PveSystem = new(this);
        CommandSystem = new(this);
        TeamHelper = new(this);
        RoleHelper = new(this);
        CardHelper = new(this);
        GridHelper = new(this);
        RvoHelper = new(this);
    }

    /// <summary>Rage and seats.</summary>
    public BattleConfigAsset ConfigAsset { get; private set; } = null!;

    public BattleIDStore IDStore { get; } = new();

    /// <summary>All dice of the battle: the same seed gives the same fight.</summary>
    public Random Random { get; }

    /// <summary>Tells the screen what happens.</summary>
    public BattleViewCalls View { get; }

    public BattleObservableHelper BattleObservable { get; } = new();
    public BattlePathFinder PathFinder { get; } = new();
    public BattleRVOHelper RvoHelper { get; }

    /// <summary>For objects that cover some ground. The field has no end.</summary>
    public QuadTree QTree { get; private set; } = null!;

    public BattleStatisticsSystem StatisticsSystem { get; }
    public BattlePveSystem PveSystem { get; }
    public BattleCommandSystem CommandSystem { get; }
    public BattleMessageSender MessageSender { get; } = new();
    public BattleTeamHelper TeamHelper { get; }
    public BattleRoleHelper RoleHelper { get; }
    public BattleCardHelper CardHelper { get; }
    public BattleGridHelper GridHelper { get; }

    public bool IsPause { get; private set; }

    /// <summary>In seconds. It stands still in bullet time.</summary>
    public float BattleTime { get; private set; }

    /// <summary>Nobody watches.</summary>
    public bool IsServerOnly { get; set; }

    public bool IsEnableRoleAI { get; set; } = true;

    /// <summary>The team that has won; null while they fight.</summary>
    public int? Winner { get; private set; }

    public BattleEnum.BattleMode BattleMode { get; private set; }
    public BattleEnum.EnemyDeathMode EnemyDeathMode { get; private set; }

    /// <summary>The set-up has said that enemies are the game's, not another player's.</summary>
    public bool IsPve { get; private set; }

    /// <summary>Teams, roles and triggers of scripts, in the order in which they joined.</summary>
    public event Action<float> UpdateAction
    {
        add => updates.Add(value);
        remove => updates[updates.IndexOf(value)] = null;
    }

    public void Init(List<CellInfo> gridInfo)
    {
        BattleTime = 0;
        GridHelper.InitMap(gridInfo);
        BattleSettings.InitData();
        QTree = new(new(float.MinValue / 2, float.MinValue / 2, float.MaxValue, float.MaxValue));
        ConfigAsset ??= BattleAssetLoader.Get<BattleConfigAsset>(DEFAULT_BATTLE_CONFIG)
            ?? throw new InvalidDataException($"战斗配置“{DEFAULT_BATTLE_CONFIG}”不存在");
    }

    public void Start(bool isCustomStart)
    {
        if (isCustomStart)
            return;
        foreach (var team in TeamHelper.TeamList)
            team.CardSystem.ShuffleCard();
    }

    public void OnUpdate(float dt)
    {
        if (!IsInBulletTime())
        {
            BattleTime += dt;
            if (BattleTime > SecondsBeforeJudging && CheckBattleOver())
                return;
        }
        CommandSystem.OnUpdate(dt);
        for (int i = 0, count = updates.Count; i < count; i++)
        {
            try
            {
                updates[i]?.Invoke(dt);
            }
            catch (Exception e)
            {
                logger.ErrorOnce("{0}", e.ToString());
            }
        }
        updates.RemoveAll(static update => update is null);
    }

    /// <summary>Whether at most one side stands. The first time, the screen learns who won.</summary>
    public bool CheckBattleOver()
    {
        if (task.IsRecordPlaying())
            return false;
        BattleTeamInstance? standing = null;
        foreach (var team in TeamHelper.TeamList)
        {
            if (BattleTeamRoleUtility.GetAliveHeroCount(team) == 0 && team.SoulSystem.Soul <= 0)
                continue;
            if (standing is not null)
                return false;
            standing = team;
        }
        // Where both sides fall at once, the player hasn't won.
        EndWith(standing?.Id ?? 1);
        return true;
    }

    /// <summary>The player gives up, or is given the battle.</summary>
    public void ForceBattleOver(bool isWin)
    {
        lock (task.Gate)
        {
            if (Winner is not null)
                return;
            TeamHelper.GetTeam(isWin ? 1 : 0)?.AliveRoleList.Clear();
            EndWith(isWin ? 0 : 1);
        }
    }

    private void EndWith(int winTeamId)
    {
        if (Winner is not null)
            return;
        Winner = winTeamId;
        logger.Info("发送战斗结束通知，获胜队伍：{0}", winTeamId);
        if (PlatformAware.IsEditor)
            logger.Info("战后统计：\n{0}", StatisticsSystem);
        View.BattleOver(winTeamId, StatisticsSystem.CreateStatisticsInfo());
        BattleObservable.Timer(1, _ => task.StopBattle(winTeamId));
    }

    public void PauseBattle()
    {
        lock (task.Gate)
        {
            IsPause = true;
            foreach (var role in RoleHelper.RoleList)
                role.Movement.PauseMove();
            task.Pause();
        }
    }

    public void ResumeBattle()
    {
        lock (task.Gate)
        {
            IsPause = false;
            foreach (var role in RoleHelper.RoleList)
            {
                if (role.Movement.IsMoving)
                    role.Movement.ResumeMove();
            }
            task.Resume();
        }
    }

    /// <summary>Stops everything that isn't marked to go on.</summary>
    public void StartBulletTime() => task.StartBulletTime();

    public void StopBulletTime() => task.StopBulletTime();

    public bool IsInBulletTime() => task.IsInBulletTime();

    /// <summary>A packed call to the screen.</summary>
    public void SendMsg(byte[] data)
    {
        if (!IsServerOnly)
            task.EnqueueMsg(data);
    }

    public FieldInfo ToFullInfo()
    {
        var info = ToSyncInfo();
        info.BattleMode = BattleMode;
        return info;
    }

    public FieldInfo ToSyncInfo() => new() { Time = BattleTime, IsInBulletTime = IsInBulletTime() };

    public void OnShowRoleHealInfo(BattleRoleInstance role, int heal) => View.RoleShowHeal(role, heal);

    public void SetConfigAsset(BattleConfigAsset asset) => ConfigAsset = asset;

    /// <summary>Against the game's enemies, the player's heroes are as strong as the valley has made them.</summary>
    public void SetBattleMode(BattleEnum.BattleMode mode)
    {
        BattleMode = mode;
        var wasPve = IsPve;
        IsPve = mode == BattleEnum.BattleMode.PveNormal;
        if (!IsPve || wasPve)
            return;
        foreach (var role in RoleHelper.RoleList)
        {
            var isFresh = role.Stat.Hp == role.Attr.MaxHp;
            role.SetPveProperty();
            if (isFresh)
                role.Stat.Reset();
        }
    }

    public void SetEnemyDeathMode(BattleEnum.EnemyDeathMode mode) => EnemyDeathMode = mode;

    public BattleTask GetTask() => task;

    public void Destroy() => CommandSystem.Stop();

    /// <summary>Runs "start" of a script, which may ask for more through <see cref="BattleLogic"/>.</summary>
    public void StartLuaScript(string? luaScript)
    {
        if (!string.IsNullOrEmpty(luaScript))
            Solo<IBattleLuaRuntime>.One?.LoadLua(luaScript, "start", new() { ["battle"] = this });
    }

    /// <summary>Calls back once, as soon as the battle has lasted so long.</summary>
    public void AddTimerTrigger(float executeTime, Action? callback) =>
        WaitFor(() => BattleTime >= executeTime, callback);

    /// <summary>Calls back once, as soon as the condition holds between the first roles of both sides.</summary>
    public void AddConditionTrigger(string condition, int srcTeamId, int tarTeamId, Action? callback) =>
        AddConditionTrigger(condition, TeamHelper.GetTeam(srcTeamId)!, TeamHelper.GetTeam(tarTeamId)!, callback);

    public void AddConditionTrigger(string condition, BattleTeamInstance srcTeam, BattleTeamInstance tarTeam, Action? callback) =>
        WaitFor(
            () => srcTeam.RoleList.Count > 0 && tarTeam.RoleList.Count > 0 && BattleConvertor.CheckCondition(this, new()
            {
                CastRole = srcTeam.RoleList[0],
                TargetRole = tarTeam.RoleList[0],
                Condition = condition,
                IgnoreTrigger = true,
            }),
            callback);

    private void WaitFor(Func<bool> hasCome, Action? callback)
    {
        UpdateAction += Check;

        void Check(float dt)
        {
            if (IsInBulletTime() || !hasCome())
                return;
            UpdateAction -= Check;
            callback?.Invoke();
        }
    }
}

/// <summary>Runs the scripts of battles. The program binds one; without it they don't run.</summary>
public interface IBattleLuaRuntime : ISolo
{
    /// <summary>Calls a function of a script.</summary>
    void LoadLua(string lua, string function, Dictionary<string, object> args);
}
