namespace K7.BattleSystem;

/// <summary>Calls somebody or something to the field.</summary>
public abstract class Summoning : SkillCmd
{
    /// <summary>In seconds; -1 for the whole battle.</summary>
    public string? LifeTime { get; set; } = "-1";

    /// <summary>Where, if not at the cast's point.</summary>
    public string? SummonPos { get; set; }

    protected Vector2 At(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        string.IsNullOrEmpty(SummonPos) ? cast.TargetPos : BattleConvertor.GetTagPos(battle, cast, SummonPos, role);
}
