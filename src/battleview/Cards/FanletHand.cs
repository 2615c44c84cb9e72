/*
 * Remembers the chosen card and has the hand laid out again after each change.
 */
namespace Tools.UI.Card;

/// <summary>The cards that a player may play.</summary>
public class FanletHand : FanletPile
{
    public FanletHandComponent? SelectedCard { get; private set; }

    public void SelectCard(FanletHandComponent card)
    {
        SelectedCard = card;
        // Must come before the notice, because Bend leaves out just those cards that are already
        // selecting.
        card.Select();
        NotifyPileChange();
    }

    public void UnselectCard(FanletHandComponent? card)
    {
        if (card is null)
            return;
        SelectedCard = null;
        card.Enable();
        NotifyPileChange();
    }

    public void Unselect() => UnselectCard(SelectedCard);
}
