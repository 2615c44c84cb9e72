namespace K7.BattleSystem;

/// <summary>Gives a team-mate a name for later lines.</summary>
[KXSkillCmd("select_friend")]
public sealed class SelectFriend : SkillCmd
{
    public string? SelRoleTag { get; set; }
    public string? FilterRoleInfo { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        SkillCmdManager.SelectRole(battle, role, SelRoleTag, FilterRoleInfo, isEnemy: false);
}
