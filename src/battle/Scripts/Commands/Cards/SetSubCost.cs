namespace K7.BattleSystem;

[KXSkillCmd("set_sub_cost")]
public sealed class SetSubCost : CostCmd
{
    protected override IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards) => cards.DartHandPile;
}
