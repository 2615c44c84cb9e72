namespace K7.BattleSystem;

/// <summary>Keeps a role from acting for a time.</summary>
[KXSkillCmd("block")]
public sealed class BlockRole : SkillCmd
{
    /// <summary>In seconds.</summary>
    public string? Dur { get; set; }

    /// <summary>1: even if it is blocked longer already.</summary>
    public int IsForce { get; set; }

    /// <summary>Whether the role's next attack comes later, too.</summary>
    public bool IsBlockAttackTimer { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Stat.SetBlock(Float(Dur), IsForce == 1, IsBlockAttackTimer);
}
