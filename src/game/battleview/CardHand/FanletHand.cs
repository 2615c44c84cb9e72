namespace Tools.UI.Card;

/// <summary>The cards that a player may play.</summary>
public class FanletHand : FanletPile, IFanletHand
{
    public IFanlet? SelectedCard { get; private set; }

    [NotAuthored] public Action<IFanlet> OnCardSelected { get; set; } = static _ => { };
    [NotAuthored] public Action<IFanlet> OnCardPlayed { get; set; } = static _ => { };

    /// <summary>All cards are disabled, this one too until it lifts itself.</summary>
    public void SelectCard(IFanlet card)
    {
        Require(card);
        SelectedCard = card;
        DisableCards();
        NotifyCardSelected();
    }

    public void PlayCard(IFanlet card)
    {
        Require(card);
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

    public void UnselectCard(IFanlet? card)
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

    private void NotifyCardSelected() => OnCardSelected(SelectedCard!);
}

/// <summary>The cards that bring heroes onto the field or move them.</summary>
public sealed class FanletHand_Move : FanletHand;

/// <summary>Cards of which one can be chosen and played.</summary>
public interface IFanletHand : IFanletPile
{
    IFanlet? SelectedCard { get; }

    void PlaySelected();
    void Unselect();
    void PlayCard(IFanlet card);
    void SelectCard(IFanlet card);
    void UnselectCard(IFanlet? card);

    Action<IFanlet> OnCardPlayed { get; set; }
    Action<IFanlet> OnCardSelected { get; set; }
}
