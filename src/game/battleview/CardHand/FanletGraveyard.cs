/*
 * Receives played cards and stacks them at one spot. The hand's PlayCard removes a card, then
 * raises OnCardPlayed, which runs AddCard here; its pile notice makes the sorter move all cards to
 * their places.
 */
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
        // Without a hand, a later Select on this card no longer disables the cards it left behind.
        card.Hand = null;
        card.Transform.SetParent(graveyardPosition);
        card.Discard();
        NotifyPileChange();
    }

    protected override void OnWake() => CardHand.OnCardPlayed += AddCard;
}

/// <summary>Piles the cards of its graveyard up, the last one on top.</summary>
public sealed class FanletGraveyardSorter : Component
{
    private const float Rise = 5;

    public Transform graveyardPosition = null!;
    public FanletParameters parameters = null!;

    public void Sort(IFanlet[] cards)
    {
        if (cards is null)
            throw new ArgumentNullException(nameof(cards), "Can't sort a card list null");
        for (var i = 0; i < cards.Length; i++)
        {
            var place = graveyardPosition.Position;
            // With three cards, 0 and 1 go to the spot itself and 2 stops 5 nearer in z; a fourth
            // card sends 2 back down.
            cards[i].MoveToWithZ(i == cards.Length - 1 ? place - new Vector3(0, 0, Rise) : place, parameters.MovementSpeed);
        }
    }

    protected override void OnWake() => Get<FanletGraveyard>()?.OnPileChanged += Sort;
}
