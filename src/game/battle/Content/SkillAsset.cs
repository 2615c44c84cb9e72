namespace K7.BattleSystem;

/// <summary>A skill. Numbers are texts, in which variables of the role and its level may stand.</summary>
public sealed class SkillAsset : BattleAssetBase
{
    public string Name = "";
    public SkillType Type;
    public string NuqiCost = "";
    public SkillCastType CastType;
    public string CastSize = "";
    public SkillCoverType CoverType;
    public string CoverSize = "";

    // Filters of those whom it reaches.
    public string CoverEnemyArgs = "";
    public string CoverFriendArgs = "";

    public string AiCastPos = "";
    public string PreCastTime = "";
    public string Cooldown = "";
    public string Count = "";

    /// <summary>When a role casts it by itself.</summary>
    public string AiCondition = "";
    public string Icon = "";
    public string Desc = "";
    public string Tag = "";
    public string Feature = "";

    // Scripts: once for the cast, once for everybody whom it reaches.
    public string CastCmds = "";
    public string HitEnemyCmds = "";
    public string HitFriendCmds = "";
}
