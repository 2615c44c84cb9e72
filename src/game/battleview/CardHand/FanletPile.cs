using System.Diagnostics.CodeAnalysis;

namespace Tools.UI.Card;

/// <summary>Cards in an order, with listeners who lay them out.</summary>
public abstract class FanletPile : Component, IFanletPile
{
    [NotAuthored] public List<IFanlet> Cards { get; } = [];

    [NotAuthored] public Action<IFanlet[]> OnPileChanged { get; set; } = static _ => { };

    public virtual void AddCard(IFanlet card) => AddCard(card, isStableOrder: false);

    /// <summary>A stable order is that of the cards' names.</summary>
    public void AddCard(IFanlet card, bool isStableOrder)
    {
        Require(card);
        Cards.Add(card);
        card.Hand = this as FanletHand;
        card.Transform.SetParent(Transform);
        if (isStableOrder)
        {
            Cards.Sort(static (a, b) => string.CompareOrdinal(a.Name, b.Name));
            card.Transform.SiblingIndex = Cards.IndexOf(card);
        }
        NotifyPileChange();
        card.Draw();
    }

    public virtual void RemoveCard(IFanlet card)
    {
        Require(card);
        Cards.Remove(card);
        NotifyPileChange();
    }

    /// <summary>Destroys all of them. Nobody is told.</summary>
    public virtual void Clear()
    {
        foreach (var card in Cards)
            card.Owner.Alive()?.Destroy();
        Cards.Clear();
    }

    public void NotifyPileChange() => OnPileChanged([.. Cards]);

    protected static void Require([NotNull] IFanlet? card)
    {
        if (card is null)
            throw new ArgumentNullException(nameof(card), "Null is not a valid argument.");
    }
}

public interface IFanletPile
{
    /// <summary>Hears of all its cards whenever one comes or goes.</summary>
    Action<IFanlet[]> OnPileChanged { get; set; }

    void AddCard(IFanlet card);
    void RemoveCard(IFanlet card);
}
