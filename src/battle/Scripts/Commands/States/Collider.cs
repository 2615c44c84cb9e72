namespace K7.BattleSystem;

/// <summary>Lets others stand where the role stands, for a time.</summary>
[KXSkillCmd("collider")]
public sealed class Collider : SkillCmd
{
    public bool IsCollider { get; set; }
    public string? Dur { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        role.Stat.IsCollider = IsCollider;
        if (!IsCollider)
            battle.BattleObservable.Timer(Float(Dur), _ => role.Stat.IsCollider = true);
    }
}
