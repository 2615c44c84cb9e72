/*
 * Adds a shield through the role's AddShield, then books the restored amount under the helper's id
 * and shows it on the role that got the shield.
 */
namespace K7.BattleSystem;

[KXSkillCmd("shield")]
public sealed class Shield() : Restoring("shield_p")
{
    protected override int Restore(BattleRoleInstance role, int amount) => role.Stat.AddShield(amount);

    protected override void Show(BattleInstance battle, BattleRoleInstance helper, BattleRoleInstance role, int restored)
    {
        battle.StatisticsSystem.ShieldMap.AddIfWatched(helper.Id, restored);
        battle.View.RoleShowShield(role, restored);
    }
}
