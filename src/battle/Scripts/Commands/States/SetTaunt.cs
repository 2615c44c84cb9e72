namespace K7.BattleSystem;

/// <summary>The role has to fight somebody.</summary>
[KXSkillCmd("set_taunt")]
public sealed class SetTaunt : SkillCmd
{
    /// <summary>Whom, if not the caster.</summary>
    public string? Tar { get; set; }
    public bool IsTaunt { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.AI.tauntRole = IsTaunt ? BattleConvertor.GetRoleInstance(battle, cast, Tar) ?? cast.CastRole : null;
}
