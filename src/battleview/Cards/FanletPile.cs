/*
 * Keeps cards in order and gives listeners a fresh array on each notification, so they may change
 * the pile while reading it. Code that edits Cards directly has to call NotifyPileChange itself.
 */
namespace Tools.UI.Card;

/// <summary>Cards in an order, with listeners who lay them out.</summary>
public abstract class FanletPile : Component
{
    [NotAuthored] public List<FanletHandComponent> Cards { get; } = [];

    [NotAuthored] public Action<FanletHandComponent[]> OnPileChanged { get; set; } = static _ => { };

    public void AddCard(FanletHandComponent card)
    {
        ArgumentNullException.ThrowIfNull(card);
        Cards.Add(card);
        card.Transform.SetParent(Transform);
        NotifyPileChange();
        // Comes last, when the card has its parent and listeners know of it.
        card.Draw();
    }

    public void RemoveCard(FanletHandComponent card)
    {
        ArgumentNullException.ThrowIfNull(card);
        Cards.Remove(card);
        NotifyPileChange();
    }

    public void NotifyPileChange() => OnPileChanged([.. Cards]);
}
