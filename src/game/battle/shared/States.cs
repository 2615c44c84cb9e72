using System.Text.Json.Serialization;

namespace K7;

/// <summary>What a battle tells the screen about one of its parts.</summary>
public interface IBattleInfo;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class RoleInfo : IBattleInfo
{
    public int Id;
    public int Tid;
    public string? Key;
    public int Level;
    public float PosX;
    public float PosY;
    public float RotX;
    public float RotY;
    public float RotZ;
    public float RotW;
    public int Hp;
    public int Shield;
    public int MaxHp;
    public float AttackDur;
    public float MoveSpeed;
    public float Weight;
    public BattleRoleState State;
    public bool IsSummon;

    /// <summary>In the scene, where the field's second axis is depth.</summary>
    [JsonIgnore]
    public Vector3 PositionVec3 => new(PosX, 0, PosY);

    [JsonIgnore]
    public Vector2 Position => new(PosX, PosY);

    [JsonIgnore]
    public Quaternion Rotation => new(RotX, RotY, RotZ, RotW);
}

public enum BattleRoleState
{
    /// <summary>Acts, but is nobody on the field: an item, the caster of a team's cards.</summary>
    IsVirtual = -99,
    IsDead = -1,
    IsFighting = 0,
    OnBench = 1,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class TeamInfo : IBattleInfo
{
    public int Id;
    public bool IsAI;
    public int Nuqi;
    public int Soul;
    public int MaxSoul;
    public Vector2 BasePos;

    /// <summary>The card that the player is aiming with.</summary>
    public int SelCardId;
    public string? SelCardKey;

    public int[]? Roles;
    public int[]? HandPile;
    public int[]? DartPile;

    /// <summary>While the hand is full.</summary>
    public int NextDrawCard;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class CardInfo : IBattleInfo
{
    public int Id;
    public int Tid;
    public string? Key;
    public string? AssetKey;

    /// <summary>The role it belongs to, or -1.</summary>
    public int Rid;
    public int Level;
    public int State;
    public BattleCardType Type;
    public int Cost;
    public int Usage;
    public float CDDur;
    public float CDTimer;
    public bool CanUse;
}

public enum BattleCardType
{
    UnknownCard = -1,
    FuncCard = 0,
    RoleSubCard = 1,
    RoleAoyiCard = 2,
    RoleDartCard = 3,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class FieldInfo : IBattleInfo
{
    /// <summary>Told in full syncs only.</summary>
    public BattleEnum.BattleMode BattleMode;

    /// <summary>In seconds.</summary>
    public float Time;
    public bool IsInBulletTime;
}

/// <summary>What each role did in a battle, by its id.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class StatisticsInfo : IBattleInfo
{
    /// <summary>Seconds on the field.</summary>
    public Dictionary<int, float> SubDurationMap = [];
    public Dictionary<int, int> UsageCountMap = [];
    public Dictionary<int, float> DamageMap = [];

    /// <summary>Damage taken.</summary>
    public Dictionary<int, float> HitMap = [];
    public Dictionary<int, float> HealMap = [];
    public Dictionary<int, float> ShieldMap = [];
    public Dictionary<int, int> KillMap = [];
    public Dictionary<int, int> ReviveMap = [];
    public Dictionary<int, float> CostSoulMap = [];
}

/// <summary>How the target of a skill is chosen.</summary>
public enum SkillCastType
{
    NONE = -1,
    IN_PLACE = 0,
    ON_POINT = 1,
    SEL_FRIEND = 2,
    SEL_ENEMY = 3,
    SEL_RANGE_FRIEND = 4,
    SEL_RANGE_ENEMY = 5,
    SEL_ALL_FRIEND = 6,
    SEL_ALL_ENEMY = 7,
    ON_POINT_LINE = 8,
    SUB_OFFSIDE = 10,
    SUB_CENTER = 11,
}

/// <summary>Whom a skill reaches.</summary>
public enum SkillCoverType
{
    TARGET = -2,
    SELF = -1,
    POINT = 0,
    LINE = 1,
    CIRCLE = 2,
    SCREEN = 3,
    ALL = 4,
    CROSS = 5,
}

public static class BattleEnum
{
    public enum BattleMode
    {
        /// <summary>Against another player's team, and nobody plays cards by hand.</summary>
        AutoPvp = -2,
        Pvp = -1,
        PveNormal = 0,
    }

    /// <summary>Whose dead vanish instead of going back to the bench.</summary>
    public enum EnemyDeathMode
    {
        Default = 0,
        AllDispear = 1,
        EnemyDispear = 2,
    }
}
