namespace Tools.UI.Card;

/// <summary>Collects the cards that a hand plays.</summary>
public sealed class FanletGraveyard : FanletPile
{
    public Transform graveyardPosition = null!;

    /// <summary>Whose cards it collects.</summary>
    public FanletHand CardHand = null!;

    public override void AddCard(IFanlet card)
    {
        Require(card);
        Cards.Add(card);
        card.Hand = null;
        card.Transform.SetParent(graveyardPosition);
        card.Discard();
        NotifyPileChange();
    }

    protected override void OnWake() => CardHand.OnCardPlayed += AddCard;
}
