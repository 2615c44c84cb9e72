namespace Tools.UI.Card;

public interface IFanletPile
{
    /// <summary>Hears of all its cards whenever one comes or goes.</summary>
    Action<IFanlet[]> OnPileChanged { get; set; }

    void AddCard(IFanlet card);
    void RemoveCard(IFanlet card);
}
