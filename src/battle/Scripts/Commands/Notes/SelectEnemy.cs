namespace K7.BattleSystem;

/// <summary>Gives an enemy a name for later lines.</summary>
[KXSkillCmd("select_enemy")]
public sealed class SelectEnemy : SkillCmd
{
    public string? SelRoleTag { get; set; }
    public string? FilterRoleInfo { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        SkillCmdManager.SelectRole(battle, role, SelRoleTag, FilterRoleInfo, isEnemy: true);
}
