namespace K7.BattleSystem;

/// <summary>All but the one that was just played.</summary>
[KXSkillCmd("add_all_card_cd")]
public sealed class AddAllCardCoolDown : SkillCmd
{
    public string? Val { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var (cards, by) = (role.Team.CardSystem, Int(Val));
        foreach (var card in cards.CardPool)
        {
            if (card != cards.LastCard)
                card.CDTimer = MathF.Max(0, card.CDTimer + by);
        }
    }
}
