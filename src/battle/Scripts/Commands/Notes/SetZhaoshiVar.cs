namespace K7.BattleSystem;

/// <summary>Notes something for the later lines of the same skill.</summary>
[KXSkillCmd("set_zhaoshi_var")]
public sealed class SetZhaoshiVar : SkillCmd
{
    public string? VarKey { get; set; }
    public string? VarVal { get; set; }

    /// <summary>Runs for a skill, not for a role.</summary>
    public override void Execute(BattleInstance battle, in BattleCastContext cast) => cast.GetCastSkill()?.SetTempVar(VarKey ?? "", Float(VarVal));

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) => Execute(battle, cast);
}
