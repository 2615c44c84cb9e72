namespace K7.BattleSystem;

/// <summary>Nobody finds the role for a time.</summary>
[KXSkillCmd("vanish")]
public sealed class Vanish : SkillCmd
{
    public bool IsVanish { get; set; }
    public float Dur { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        role.Stat.IsVanish = IsVanish;
        battle.BattleObservable.Timer(Dur, _ => role.Stat.IsVanish = false);
    }
}
