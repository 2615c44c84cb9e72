namespace K7.BattleSystem;

/// <summary>Who does what to whom. Each line of a script has its own.</summary>
public struct BattleCastContext
{
    /// <summary>All lines of one cast share it.</summary>
    public string? CastSourceUniqueKey;
    public IBattleCastSource? CastSource;
    public BattleRoleInstance? CastRole;
    public BattleRoleInstance? TargetRole;

    /// <summary>The level of the card or skill that began the cast.</summary>
    public int CardLevel;

    /// <summary>A point of the field.</summary>
    public Vector2 TargetPos;

    /// <summary>Seconds until the line runs.</summary>
    public float Timer;
    public string? Condition;
    public string? CmdKey;
    public string? CmdInfo;

    /// <summary>What it does sets off no triggers.</summary>
    public bool IgnoreTrigger;
    public bool CantCancel;
    public bool RunInBulletTime;

    public readonly BattleSkillInstance? GetCastSkill() => CastSource as BattleSkillInstance;
}

/// <summary>What a script belongs to: a skill, a buff.</summary>
public interface IBattleCastSource
{
    string Key { get; }
}
