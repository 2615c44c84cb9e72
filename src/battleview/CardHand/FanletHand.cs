namespace Tools.UI.Card;

/// <summary>The cards that a player may play.</summary>
public class FanletHand : FanletPile
{
    public FanletHandComponent? SelectedCard { get; private set; }

    [NotAuthored] public Action<FanletHandComponent> OnCardSelected { get; set; } = static _ => { };
    [NotAuthored] public Action<FanletHandComponent> OnCardPlayed { get; set; } = static _ => { };

    /// <summary>All cards are disabled, this one too until it lifts itself.</summary>
    public void SelectCard(FanletHandComponent card)
    {
        ArgumentNullException.ThrowIfNull(card);
        SelectedCard = card;
        DisableCards();
        OnCardSelected(card);
    }

    public void PlayCard(FanletHandComponent card)
    {
        ArgumentNullException.ThrowIfNull(card);
        SelectedCard = null;
        RemoveCard(card);
        OnCardPlayed(card);
        EnableCards();
        // Those that were lifted lie in the fan again.
        NotifyPileChange();
    }

    public void PlaySelected()
    {
        if (SelectedCard is not null)
            PlayCard(SelectedCard);
    }

    public void UnselectCard(FanletHandComponent? card)
    {
        if (card is null)
            return;
        SelectedCard = null;
        card.Unselect();
        NotifyPileChange();
        EnableCards();
    }

    public void Unselect() => UnselectCard(SelectedCard);

    /// <summary>Lifts none, and lets all be chosen again.</summary>
    public void UnselectAll()
    {
        SelectedCard = null;
        foreach (var card in Cards)
            card.Unselect();
        // Others may have come or gone meanwhile.
        NotifyPileChange();
    }

    public void EnableCards() => Cards.ForEach(static card => card.Enable());
    public void DisableCards() => Cards.ForEach(static card => card.Disable());
}
