namespace K7.BattleSystem;

[KXSkillCmd("set_handpile_cost")]
public sealed class SetHandPileCost : CostCmd
{
    protected override IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards) => cards.HandPile;
}
