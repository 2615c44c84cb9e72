using System.Globalization;

namespace Tools.UI.Card;

/// <summary>Cards without a battle, to try out how they move. Look at it in the scene CardTable.</summary>
public sealed class FanletTable : Component
{
    /// <summary>How many there are at the start.</summary>
    private const int INIT_CARD_COUNT = 4;

    private int drawn;

    public FanletHandComponent cardTemplate = null!;
    public Transform deckPosition = null!;
    public FanletHand CardHand = null!;

    public void DrawCard()
    {
        var card = cardTemplate.Instantiate(Transform);
        card.Name = string.Create(CultureInfo.InvariantCulture, $"Card_{drawn++}");
        card.Transform.Position = deckPosition.Position;
        card.MyInput.OnPointerUp = _ => card.Select();
        card.MyInput.OnBeginDrag = _ => card.DragSelect();
        CardHand.AddCard(card);
    }

    public void PlayCard()
    {
        if (CardHand.Cards.Count > 0)
            CardHand.PlayCard(CardHand.Cards[Random.Shared.Next(CardHand.Cards.Count)]);
    }

    protected override void OnStart()
    {
        for (var i = 0; i < INIT_CARD_COUNT; i++)
            DrawCard();
    }
}
