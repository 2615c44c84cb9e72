/*
 * Heals through the role's BeHeal, then books the restored amount under the helper's id, not the
 * healed role's, and shows it on the healed role.
 */
namespace K7.BattleSystem;

[KXSkillCmd("heal")]
public sealed class Heal() : Restoring("recover_p")
{
    protected override int Restore(BattleRoleInstance role, int amount) => role.Stat.BeHeal(amount);

    protected override void Show(BattleInstance battle, BattleRoleInstance helper, BattleRoleInstance role, int restored)
    {
        battle.StatisticsSystem.HealMap.AddIfWatched(helper.Id, restored);
        battle.View.RoleShowHeal(role, restored);
    }
}
