namespace K7.BattleSystem;

/// <summary>
/// A card of a team. It is played in two steps: <see cref="TryPlay"/> pays for it, and after its delay
/// <see cref="DoExecute"/> makes it work.
/// </summary>
public abstract class BattleCardInstanceBase(
    BattleInstance battle, BattleCardType type, BattleTeamInstance team, string bindKey, int level, string cardKey) : BattleObjectInstanceBase(battle)
{
    /// <summary>No card works in the very pass in which it is paid.</summary>
    protected const float DELAY_DURATION_MIN = 0.02f;

    public BattleCardType Type { get; } = type;
    public BattleTeamInstance BindTeam { get; } = team;

    /// <summary>Whose card it is; null for those that belong to the team.</summary>
    public BattleRoleInstance? BindRole { get; protected init; }

    /// <summary>The key of the card's role, or of the card itself when it has none.</summary>
    public string BindKey { get; } = bindKey;

    /// <summary>The key of the card's skill, or of its asset.</summary>
    public string CardKey { get; } = cardKey;
    public int Level { get; } = level;
    public string ShowName { get; protected set; } = "";
    public string Tag { get; protected set; } = "";
    public CardState State { get; set; }

    /// <summary>In rage, as it is now.</summary>
    public int Cost { get; set => field = Math.Max(0, value); }
    public int OriginalCost { get; protected set; }

    /// <summary>Words with commas between them.</summary>
    public string Feature { get; protected set; } = "";

    /// <summary>Times left, for those that count.</summary>
    public int UsageCount { get; set; }
    public SkillCastType CastType { get; protected set; }
    public int CastRange { get; protected set; } = -1;

    /// <summary>Souls that it brings to its team.</summary>
    public int Soul { get; protected init; }

    /// <summary>Whether the card works only once in a battle.</summary>
    public bool IsCostAfterExecuted { get; protected init; }

    /// <summary>As of the last pass.</summary>
    public bool CanUse { get; private set; } = true;

    // Seconds from the payment to the effect.
    public float DelayDuration { get; protected set; } = DELAY_DURATION_MIN;
    public float DelayTimer { get; private set; }
    public float CDDuration { get; protected set; }
    public float CDTimer { get; set; }

    /// <summary>Where and at whom it was played.</summary>
    public BattleCastContext ExecuteCast { get; private set; }

    /// <summary>Beside rage and cooldown.</summary>
    protected virtual bool IsRoleReady => true;

    private bool IsUsable => BindTeam.NuqiSystem.CurNuqi >= Cost && CDTimer <= 0 && IsRoleReady;

    public void OnUpdate(float dt)
    {
        if (CDTimer > 0)
            CDTimer -= dt;
        CanUse = IsUsable;
        if (State != CardState.InExecutingQueue)
            return;
        DelayTimer += dt;
        if (HasWaited)
            DoExecute();
    }

    protected virtual bool HasWaited => DelayDuration < DelayTimer;

    /// <summary>The player has picked it up: he is shown where he can aim.</summary>
    public void OnPlay()
    {
        if (CanUse)
            ShowAim();
    }

    /// <summary>As its kind of cast says.</summary>
    protected virtual void ShowAim()
    {
        var (indicator, scope) = CastType switch
        {
            SkillCastType.ON_POINT => (BattleViewCalls.Indicator.Point, (int?)null),
            SkillCastType.ON_POINT_LINE => (BattleViewCalls.Indicator.Line, null),
            SkillCastType.SEL_ENEMY or SkillCastType.SEL_RANGE_ENEMY => (BattleViewCalls.Indicator.Enemy, 0),
            SkillCastType.SEL_ALL_ENEMY => (BattleViewCalls.Indicator.Enemy, 1),
            SkillCastType.SEL_FRIEND or SkillCastType.SEL_RANGE_FRIEND => (BattleViewCalls.Indicator.Friend, 0),
            SkillCastType.SEL_ALL_FRIEND => (BattleViewCalls.Indicator.Friend, 1),
            _ => (BattleViewCalls.Indicator.Friend, -1),
        };
        _battle.View.ShowIndicator(this, indicator, scope);
    }

    /// <summary>The player drags it over the field.</summary>
    public virtual void OnPreview(Vector2 TestPos) { }

    /// <summary>Pays for it and lets it wait for its effect. Nothing happens when it can't be played now.</summary>
    public void TryPlay(BattleCastContext? castContext = null)
    {
        if (State == CardState.InExecutingQueue || !IsUsable)
            return;
        if (castContext is { } cast)
        {
            ExecuteCast = cast;
            ExecutePreCastAction(cast);
        }
        BindTeam.CardSystem.PlayCard(this);
    }

    protected virtual void ExecutePreCastAction(in BattleCastContext cast) { }

    /// <summary>Works, as soon as it can.</summary>
    protected abstract void DoExecute();

    /// <summary>Reads the card's name anew, which may have changed with its role.</summary>
    public virtual void RefreshCard() { }

    /// <summary>How much it wants to be played by a team without a player, and how. 0: not now.</summary>
    public abstract int AiThinking(out BattleCastContext castContext);

    public void ResetDelayTimer() => DelayTimer = 0;

    public void ResetCDTimer()
    {
        CDTimer = CDDuration;
        var flags = BindTeam.battleFlags;
        if (flags.GetValueOrDefault("CMD__CARD_CDTIMER_MUL") is > 0 and var longer)
        {
            CDTimer *= longer + 1;
            flags["CMD__CARD_CDTIMER_MUL"] = 0;         // for this card alone
        }
        CDTimer *= 1 - (float)BindTeam.ValueDict.GetValueOrDefault("teamCooldownSpeedUp");
        if (Type == BattleCardType.RoleDartCard && BindRole?.Attr.IgnoreDartCD == true)
            CDTimer = 0;
    }

    /// <param name="costSet">-1: what it cost at first.</param>
    public void ResetCost(int costSet)
    {
        Cost = costSet == -1 ? OriginalCost : costSet;
        if (BindRole?.Stat.BattleFlagDic.TryGetValue("CMD__COST_ADD_NUQI" + ((int)Type).Text(), out var more) == true)
            Cost += BattleNumbers.Int(more);
    }

    public CardInfo ToSyncInfo() => new()
    {
        Id = Id,
        State = (int)State,
        Usage = UsageCount,
        CDTimer = CDTimer,
        CanUse = CanUse,
        Cost = Cost,
    };

    public CardInfo ToFullInfo()
    {
        var info = ToSyncInfo();
        info.Tid = BindTeam.Id;
        info.Key = BindKey;
        info.AssetKey = CardKey;
        info.Rid = BindRole?.Id ?? -1;
        info.Level = Level;
        info.Type = Type;
        info.CDDur = (float)Math.Round(CDDuration, 1);
        info.CDTimer = (float)Math.Round(CDTimer, 1);
        return info;
    }

    /// <summary>What a card casts is a skill of its own, so that its scripts can hit an area and keep notes.</summary>
    internal BattleSkillInstance MakeCardSkill() => new(_battle)
    {
        Key = "CARD_" + BindKey,
        Type = SkillType.CARD_SKILL,
        Level = Level,
        HitFriendCmd = HitFriendCmd,
        HitEnemyCmd = HitEnemyCmd,
    };

    protected virtual string HitFriendCmd => "";
    protected virtual string HitEnemyCmd => "";

    /// <summary>The line in the battle's log.</summary>
    protected void Begin()
    {
        State = CardState.Executing;
        _battle.View.Log(BindTeam, "<color={0}>{1}</color>发动《{2}》的效果", BindKey);
    }

    /// <summary>Takes its numbers from a skill.</summary>
    protected void TakeFrom(BattleSkillInstance? skill)
    {
        if (skill is null)
            return;
        (Tag, Feature, CastType, CastRange, CDDuration) = (skill.Tag, skill.Feature, skill.CastType, skill.CastSize, skill.CD);
        DelayDuration = MathF.Max(skill.PreCastTime, DELAY_DURATION_MIN);
        Cost = OriginalCost = skill.NuqiCost;
    }
}

/// <summary>Where a card is.</summary>
public enum CardState
{
    InDrawPile = 0,
    OnHand = 1,

    /// <summary>Paid; it takes effect soon.</summary>
    InExecutingQueue = 2,
    Executing = 3,
    Discard = 4,

    /// <summary>Out of the battle for good.</summary>
    Cost = 5,
}

public static class BattleCardInstanceUtility
{
    public static CardInfo[] ToFullInfo(List<BattleCardInstanceBase> list) => [.. list.Select(card => card.ToFullInfo())];
    public static CardInfo[] ToSyncInfo(List<BattleCardInstanceBase> list) => [.. list.Select(card => card.ToSyncInfo())];

    public static int[] ToIdInfo(List<BattleCardInstanceBase> list) => [.. list.Select(card => card.Id)];

    public static void Add(List<BattleCardInstanceBase> list, BattleCardInstanceBase card, CardState state)
    {
        card.State = state;
        list.Add(card);
    }

    public static void AddRange(List<BattleCardInstanceBase> list, IEnumerable<BattleCardInstanceBase> cards, CardState state)
    {
        foreach (var card in cards)
            Add(list, card, state);
    }

    public static AoyiCardInstance? FindRoleCard(List<BattleCardInstanceBase> list, BattleRoleInstance role) => Find<AoyiCardInstance>(list, role);
    public static DartCardInstance? FindRoleDartCard(List<BattleCardInstanceBase> list, BattleRoleInstance role) => Find<DartCardInstance>(list, role);
    public static RoleSubCardInstance? FindRoleSubCard(List<BattleCardInstanceBase> list, BattleRoleInstance role) => Find<RoleSubCardInstance>(list, role);

    public static void MovetoCostPile(List<BattleCardInstanceBase> list, BattleRoleInstance role, List<BattleCardInstanceBase> costPile)
    {
        AddRange(costPile, list.FindAll(card => card.BindRole == role), CardState.Cost);
        list.RemoveAll(card => card.BindRole == role);
    }

    private static T? Find<T>(List<BattleCardInstanceBase> list, BattleRoleInstance role) where T : BattleCardInstanceBase =>
        list.Find(card => card is T && card.BindRole == role) as T;
}
