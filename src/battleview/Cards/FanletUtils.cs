/*
 * Deals cards into two hands and selects them there by id. The id is not stored as a number:
 * dealing writes it into the card's name, and selecting searches the hand for that name, so
 * renaming a card makes it unreachable.
 */
using System.Globalization;

namespace Tools.UI.Card;

/// <summary>The hands of one side, and their cards by id.</summary>
public sealed class FanletUtils : Component
{
    public FanletHandComponent cardTemplate = null!;

    /// <summary>Where cards come from.</summary>
    public Transform deckPosition = null!;
    public Transform gameView = null!;
    public FanletHand CardHand = null!;
    public FanletHand_Move CardHandMove = null!;

    public SceneObject K7DrawCard(int cardId, string cardKey) => Add(cardId, cardKey, CardHand);
    public SceneObject K7DrawDartCard(int cardId, string cardKey) => Add(cardId, cardKey, CardHandMove);

    /// <summary>Lifts a card. Nothing happens when the hand has none of that id.</summary>
    public void K7SelectCard(int cardId) => Select(CardHand, cardId);

    /// <inheritdoc cref="K7SelectCard"/>
    public void K7SelectMoveCard(int cardId) => Select(CardHandMove, cardId);

    public void K7CancelSelect()
    {
        CardHand.Unselect();
        CardHandMove.Unselect();
    }

    /// <summary>
    /// Id 7 gives "Card_7"; the invariant culture keeps negative ids alike on every system.
    /// </summary>
    private static string NameOf(int cardId) => string.Create(CultureInfo.InvariantCulture, $"Card_{cardId}");

    private static void Select(FanletHand hand, int cardId)
    {
        // Takes the first match, so of two cards with the same id the earlier one is selected.
        if (hand.Cards.Find(card => card.Name == NameOf(cardId)) is { } card)
            hand.SelectCard(card);
    }

    private SceneObject Add(int cardId, string cardKey, FanletHand hand)
    {
        var card = cardTemplate.Instantiate(gameView);
        card.Name = NameOf(cardId);
        // Done before the card joins the hand; later it would overwrite any place given there.
        card.Transform.Position = deckPosition.Position;
        // "PVE" is cut out wherever it stands in the key. Without a picture the template's cover
        // stays.
        if (World.Assets.Get<Sprite>($"Assets/BuildSource/CardCover/{cardKey.Replace("PVE", "", StringComparison.Ordinal)}.png") is { } cover)
            card.Cover.Sprite = cover;
        hand.AddCard(card);
        return card.Owner;
    }
}
