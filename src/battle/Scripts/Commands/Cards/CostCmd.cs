namespace K7.BattleSystem;

/// <summary>Changes what cards cost: 0 makes them free, anything else is added.</summary>
public abstract class CostCmd : SkillCmd
{
    public string? CostStr { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var by = Int(CostStr);
        foreach (var card in Cards(role.Team.CardSystem))
            card.Cost = by == 0 ? 0 : card.Cost + by;
    }

    protected abstract IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards);
}
