namespace K7.BattleSystem;

[KXSkillCmd("set_next_card_cost")]
public sealed class SetNextCardCost : CostCmd
{
    protected override IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards) => cards.HandPile.TakeLast(1);
}
