namespace Tools.UI.Card;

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
