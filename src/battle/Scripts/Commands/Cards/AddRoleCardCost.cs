namespace K7.BattleSystem;

[KXSkillCmd("add_role_card_cost")]
public sealed class AddRoleCardCost : RoleCardCmd
{
    protected override void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by) => card.Cost += by;
}
