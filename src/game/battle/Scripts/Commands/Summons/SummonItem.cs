/*
 * Creates an item from the key in Tar, at the summoner's level and in its team, and places it
 * unbound. The teams are synced with the view before the item's own view is created.
 */
namespace K7.BattleSystem;

/// <summary>Puts a thing on the field.</summary>
[KXSkillCmd("summon_item")]
public sealed class SummonItem : Summoning
{
    public string? Tar { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var item = BattleRoleInstance.CreateForBFItem(battle, Tar ?? "", role.Level, role.Team);
        item.SummonItemInBattle(At(battle, cast, role), Float(LifeTime), false);
        role.Summon.Add(item, isBound: false);
        battle.View.SyncTeamsAndRoles();
        battle.View.CreateRoleView(item);
    }
}
