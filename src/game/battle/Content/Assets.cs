using System.Globalization;

namespace K7.BattleSystem;

/// <summary>Something that authors wrote for battles. It is called like its file, and known by that within its kind.</summary>
[NoNullStringToEmpty]
public abstract class BattleAssetBase
{
    public string Key { get; internal set; } = "";

    public string PK => Key;
}

/// <summary>A skill card, which belongs to no role.</summary>
public sealed class CardAsset : BattleAssetBase
{
    private string[]? features;

    public int IsDisable;
    public string Name = "";
    public string Type = "";
    public int Cost;

    // Seconds.
    public float CD;
    public float Delay;

    public string CoverSize = "";

    /// <summary>A number, or the end of a curve's name.</summary>
    public string SoulStrength = "";

    /// <summary>Words with commas between them, which say how it is aimed and what it does to other cards.</summary>
    public string Feature = "";
    public string Desc = "";
    public string Tag = "";

    // Scripts.
    public string PreCastCmds = "";
    public string CastCmds = "";
    public string HitEnemyCmds = "";
    public string HitFriendCmds = "";

    public IReadOnlyList<string> FeatureList => features ??= Feature.Split(',');

    public int GetSoulStrength(int level) =>
        SoulStrength == "" ? 0
        : int.TryParse(SoulStrength, NumberStyles.Integer, CultureInfo.InvariantCulture, out var soul) ? soul
        : GetVal("灵魂强度" + SoulStrength, level);

    /// <summary>What a curve gives at a level.</summary>
    public int GetVal(string? attrKey, int level) =>
        (int)(ConfigTable.Get<BattleLevelFactorBean>(attrKey ?? "")?.GetVal(level) ?? 0);

    public override string ToString() => Desc;
}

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

public enum SkillType
{
    ATTACK = 0,
    AUTO = 1,

    /// <summary>An ultimate, which has a card.</summary>
    AOYI = 2,

    /// <summary>Cast by a role that enters the field.</summary>
    SUB_SKILL = 3,
    DART_SKILL = 4,
    CARD_SKILL = 9,
    OTHER_SKILL = 99,
}

public sealed class BuffAsset : BattleAssetBase
{
    public string Name = "";
    public BUFF_TYPE Type;
    public string Desc = "";

    /// <summary>"maxhp,100|dps,[&amp;[%buff_level%]*5&amp;]".</summary>
    public string AttrEffect = "";

    /// <summary>1 or more: a new one takes the levels of the old ones.</summary>
    public int MergeLevel;
    public int MaxLevel;
    public string EffectPath = "";
    public bool RemoveWhenRoleDrop;
    public bool RemoveWhenRoleDie;

    /// <summary>A script, run on the role that gets it.</summary>
    public string TriggerCmds = "";
}

public enum BUFF_TYPE
{
    BUFF = 0,
    DEBUFF = 1,
}

public sealed class TalentAsset : BattleAssetBase
{
    public string Name = "";
    public string Icon = "";
    public string Desc = "";

    /// <summary>A script, run on its role when the role joins.</summary>
    public string TriggerCmds = "";
}

/// <summary>How a kind of affix is described.</summary>
public sealed class AffixAsset : BattleAssetBase
{
    public string Name = "";
    public string KeyParam = "";
    public string CommonParam = "";
    public string Rule = "";
    public string Desc = "";
    public string Tag = "";

    public string[] CommonParams => CommonParam.Split(',');
}

/// <summary>An attribute as players read it.</summary>
public sealed class AttributeAsset : BattleAssetBase
{
    public string Name = "";
    public float Default;
}

/// <summary>A thing on the field that acts by itself.</summary>
public sealed class FieldItemAsset : BattleAssetBase
{
    public string Skill = "";
    public string Model = "";

    /// <summary>"maxhp,100;dps,20".</summary>
    public string Attr = "";
    public string Tag = "";
}

/// <summary>Seats and rage of a battle.</summary>
public sealed class BattleConfigAsset : BattleAssetBase
{
    /// <summary>How many heroes of a side fight at once.</summary>
    public int SubRoleLimit = 3;

    public int InitNuqi = 8;
    public int NuqiLimit = 10;
    public float RecNuqiPerSecond = 0.75f;
}

public sealed class BattleAssetKeyValue
{
    public string Key = "";
    public float Val;
}

/// <summary>A text that its file leaves empty is "", not null. On a class, this goes for all its texts.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class NoNullStringToEmptyAttribute : Attribute;
