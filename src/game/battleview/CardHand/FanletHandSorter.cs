namespace Tools.UI.Card;

/// <summary>Brings each card of its hand nearer to the viewer than the one before it, at once; motions take over from there.</summary>
public class FanletHandSorter : Component
{
    private const int OffsetZ = -1;

    public void Sort(IFanlet[] cards)
    {
        if (cards is null)
            throw new ArgumentNullException(nameof(cards), "Can't sort a card list null");
        for (var i = 0; i < cards.Length; i++)
            cards[i].Transform.LocalPosition = cards[i].Transform.LocalPosition with { z = i * OffsetZ };
    }

    protected override void OnWake() => Get<FanletHand>()?.OnPileChanged += Sort;
}
