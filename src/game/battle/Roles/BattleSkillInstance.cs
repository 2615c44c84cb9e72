/*
 * Holds a skill's numbers, scripts and running cooldown. The constructor works the asset's texts
 * out once, for the given role and level, while the scripts and the AI condition are kept as they
 * are written. After that mainly the cooldown changes: ResetCD adds to it at a cast, OnUpdate
 * takes it down, and GetStatus reads it together with the team's rage.
 */
namespace K7.BattleSystem;

/// <summary>A skill of one role at one level, with the numbers that its asset gives there.</summary>
public sealed class BattleSkillInstance : BattleObjectInstanceBase, IBattleCastSource
{
    /// <summary>Without content, for a cast that a card or the player makes up.</summary>
    public BattleSkillInstance(BattleInstance battle) : base(battle) { }

    /// <summary>
    /// Level and BindRole must be set before the conversions, which use both to fill in the texts.
    /// Without an asset nothing is taken over, not even the role or the level.
    /// </summary>
    public BattleSkillInstance(BattleInstance battle, BattleRoleInstance? role, SkillAsset? skillAsset, int level) : base(battle)
    {
        if (skillAsset is null)
            return;
        (Key, Name, Level, BindRole, Tag, Type) = (skillAsset.Key, skillAsset.Name, level, role, skillAsset.Tag, skillAsset.Type);
        NuqiCost = ConvertToIntVar(skillAsset.NuqiCost);
        CastType = skillAsset.CastType;
        // Rounded down before it is scaled: a text worth 2.7 gives 2 times RangeSizeScale.
        CastSize = ConvertToIntVar(skillAsset.CastSize) * BattleInstance.RangeSizeScale;
        CoverType = skillAsset.CoverType;
        CoverSize = ConvertToIntVar(skillAsset.CoverSize) * BattleInstance.RangeSizeScale;
        CoverFriendArgs = ConvertToStrVar(skillAsset.CoverFriendArgs);
        CoverEnemyArgs = ConvertToStrVar(skillAsset.CoverEnemyArgs);
        AICastCell = ConvertToStrVar(skillAsset.AiCastPos);
        PreCastTime = ConvertToFloatVar(skillAsset.PreCastTime);
        CD = ConvertToFloatVar(skillAsset.Cooldown);
        Count = ConvertToIntVar(skillAsset.Count);
        (Feature, Icon, AICondition) = (skillAsset.Feature, skillAsset.Icon, skillAsset.AiCondition);
        (CastCmd, HitFriendCmd, HitEnemyCmd) = (skillAsset.CastCmds, skillAsset.HitFriendCmds, skillAsset.HitEnemyCmds);
    }

    public BattleRoleInstance? BindRole { get; }
    /// <summary>
    /// What has an init, like this, can be filled in by whoever makes a skill without an asset;
    /// what has only a getter keeps its default there.
    /// </summary>
    public string Key { get; init; } = "";
    public string Name { get; } = "";
    public SkillType Type { get; init; }
    public int Level { get; init; }

    /// <summary>In rage.</summary>
    public int NuqiCost { get; }
    public SkillCastType CastType { get; }
    public int CastSize { get; }
    public SkillCoverType CoverType { get; }
    public int CoverSize { get; init; }
    public string CoverFriendArgs { get; } = "";
    public string CoverEnemyArgs { get; } = "";
    public string AICastCell { get; } = "";

    /// <summary>Seconds from the card to its effect.</summary>
    public float PreCastTime { get; }
    public float CD { get; }
    public float CDTimer { get; set; }
    public int Count { get; }
    public string Icon { get; } = "";
    public string AICondition { get; } = "";
    public string Tag { get; } = "";
    public string Feature { get; } = "";

    // Scripts: for the cast, and for everybody whom it reaches.
    public string CastCmd { get; } = "";
    public string HitFriendCmd { get; init; } = "";
    public string HitEnemyCmd { get; init; } = "";

    /// <summary>What its scripts have noted for each other.</summary>
    public Dictionary<string, float> TempVarDic => field ??= [];

    // Whom its last cast on a point reached.
    public List<BattleRoleInstance> HitFriends { get; set; } = [];
    /// <summary>
    /// Each cast on a point puts in a new list; a cast at a single role leaves the old one.
    /// </summary>
    public List<BattleRoleInstance> HitEnemys { get; set; } = [];

    /// <summary>
    /// Adds to the timer instead of setting it, so the bit by which it ran below zero counts: at
    /// -0.02, a CD of 5 gives 4.98. A team value of 0.2 cuts a CD of 8 to 6.4.
    /// </summary>
    public void ResetCD() => CDTimer += CD * (1 - (float)(BindRole?.Team.ValueDict.GetValueOrDefault("teamCooldownSpeedUp") ?? 0));

    public void OnUpdate(float dt)
    {
        if (CDTimer <= 0)
            return;
        // The two rates multiply: CDAccelerate 50 and CDSlow 20 give 1.5 * 0.8, so the timer runs
        // 1.2 times as fast. At CDSlow 100 it stands still.
        if (BindRole is { Attr: var attr })
            dt *= (1 + attr.CDAccelerate * 0.01f) * (1 - attr.CDSlow * 0.01f);
        CDTimer -= dt;
    }

    /// <summary>
    /// The cooldown is asked first, so it hides a lack of rage. Without a role the comparison with
    /// null is false, and rage is no obstacle.
    /// </summary>
    public ZhaoshiStatus GetStatus() =>
        CDTimer > 0 ? ZhaoshiStatus.CD
        : BindRole?.Team.NuqiSystem.CurNuqi < NuqiCost ? ZhaoshiStatus.NoPower
        : ZhaoshiStatus.OK;

    /// <summary>
    /// Every type but SEL_FRIEND counts as aimed at enemies, and so would a newly added one.
    /// </summary>
    public bool IsCastToEnemy() => CastType != SkillCastType.SEL_FRIEND;

    public void SetTempVar(string varKey, float val) => TempVarDic[varKey] = val;

    /// <summary>
    /// Variables are replaced first, so that CalculateFields finds their values in the text.
    /// </summary>
    public string ConvertToStrVar(string srcStr) =>
        BattleConvertor.CalculateFields(BattleConvertor.ConvertRuntimeVar(_battle, BindRole, null, this, Level, srcStr));

    /// <summary>
    /// An empty text is worth 0, so an asset may leave a number out.
    /// </summary>
    public float ConvertToFloatVar(string srcVal) => ConvertToStrVar(srcVal) is { Length: > 0 } text ? BattleNumbers.Float(text) : 0;

    /// <summary>
    /// Rounds down, also below zero: 2.9 gives 2, and -0.5 gives -1.
    /// </summary>
    public int ConvertToIntVar(string srcStr) => (int)MathF.Floor(ConvertToFloatVar(srcStr));

    public override string ToString() => Key;
}

/// <summary>Whether a skill can be cast.</summary>
public enum ZhaoshiStatus
{
    UNABLE = -2,

    /// <summary>The role's team has too little rage.</summary>
    NoPower = -1,
    CD = 0,
    OK = 1,
}
