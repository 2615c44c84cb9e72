using System.Globalization;

namespace Tools.UI.Card;

/// <summary>The hands of one side, and their cards by id.</summary>
public sealed class FanletUtils : Component
{
    private const string Arrow = "Assets/BuildSource/Battle/Indicator/ArrowRenderer.prefab";

    /// <summary>Points of the world from which arrows begin, for the hand at the left and the one at the right.</summary>
    private static readonly Vector3[]
        lCardPosList = [new(4, 3, 6), new(3.5f, 3, 6.5f), new(2.5f, 3, 6.5f), new(1.5f, 3, 6.5f)],
        rCardPosList = [new(-1.5f, 3, 6.5f), new(-2.5f, 3, 6.5f), new(-3.5f, 3, 6.5f), new(-4, 3, 6)];

    private readonly Dictionary<int, ArrowRenderer> cachedArrow = [];

    public FanletHandComponent cardTemplate = null!;

    /// <summary>The template of the cards that move heroes; left out, they look like the others.</summary>
    public FanletHandComponent? moveCardTemplate;

    /// <summary>Where cards come from.</summary>
    public Transform deckPosition = null!;
    public Transform gameView = null!;
    public FanletHand CardHand = null!;
    public FanletHand_Move CardHandMove = null!;

    public SceneObject K7DrawCard(int cardId, string cardKey)
    {
        var card = CreateCardView(cardTemplate, cardId, cardKey);
        CardHand.AddCard(card);
        return card.Owner;
    }

    /// <summary>Move cards lie in the order of their ids' texts.</summary>
    public SceneObject K7DrawDartCard(int cardId, string cardKey)
    {
        var card = CreateCardView(moveCardTemplate ?? cardTemplate, cardId, cardKey);
        CardHandMove.AddCard(card, isStableOrder: true);
        return card.Owner;
    }

    /// <summary>Lifts a card. Nothing happens when the hand has none of that id, or when it is chosen already.</summary>
    public void K7SelectCard(int cardId, bool isDragging = false) => Select(CardHand, cardId, isDragging);

    /// <inheritdoc cref="K7SelectCard"/>
    public void K7SelectMoveCard(int cardId, bool isDragging = false) => Select(CardHandMove, cardId, isDragging);

    public void K7CancelSelect()
    {
        CardHand.UnselectAll();
        CardHandMove.UnselectAll();
    }

    /// <summary>Takes a card out of the hand; whoever plays it destroys it.</summary>
    public void K7PlayCard(int cardId) => CardHand.PlayCard(Find(CardHand, cardId)!);

    /// <inheritdoc cref="K7PlayCard"/>
    public void K7PlayDartCard(int cardId) => CardHandMove.PlayCard(Find(CardHandMove, cardId)!);

    /// <summary>Empties both hands.</summary>
    public void K7ShuffleCard()
    {
        CardHand.Clear();
        CardHandMove.Clear();
    }

    /// <summary>Points from a card to a place on the field.</summary>
    public void K7ShowCardArrow(int cardId, Vector3 position)
    {
        var slots = CardHand.Transform.Position.x < 0 ? lCardPosList : rCardPosList;
        var slot = CardHand.Cards.FindIndex(card => card.Name == NameOf(cardId));
        if (slot < 0 || slot >= slots.Length || World.Assets.Get<ArrowRenderer>(Arrow) is not { } template)
            return;
        K7HideCardArrow(cardId);
        var arrow = cachedArrow[cardId] = template.Instantiate();
        (arrow.Start, arrow.End) = (slots[slot], position);
    }

    public void K7HideCardArrow(int cardId)
    {
        if (cachedArrow.Remove(cardId, out var arrow))
            arrow.Alive()?.Owner.Destroy();
    }

    private static string NameOf(int cardId) => string.Create(CultureInfo.InvariantCulture, $"Card_{cardId}");

    private static IFanlet? Find(FanletHand hand, int cardId) => hand.Cards.Find(card => card.Name == NameOf(cardId));

    private static void Select(FanletHand hand, int cardId, bool isDragging)
    {
        if (Find(hand, cardId) is not { IsSelecting: false, IsDragSelecting: false } card)
            return;
        if (isDragging)
            card.DragSelect();
        else
            card.Select();
    }

    private FanletHandComponent CreateCardView(FanletHandComponent template, int cardId, string cardKey)
    {
        var card = template.Instantiate(gameView);
        card.Name = NameOf(cardId);
        card.Transform.Position = deckPosition.Position;
        ShowCover(card, cardKey.Replace("PVE", "", StringComparison.Ordinal)).Forget();
        return card;
    }

    private async Task ShowCover(FanletHandComponent card, string key)
    {
        if (await World.Assets.GetAsync<Sprite>($"Assets/BuildSource/CardCover/{key}.png") is { } cover && !card.IsGone())
            card.Cover.Sprite = cover;
    }
}

public static class TransformExtensions
{
    /// <summary>1 when it is nearer to the lower edge of the screen, -1 when it is nearer to the upper one.</summary>
    public static int CloserEdge(this Transform transform, Camera camera, int width, int height)
    {
        Vector2 place = transform.Position, top = camera.ToWorld(new(width / 2, height, 0)), bottom = camera.ToWorld(new(width / 2, 0, 0));
        return Vector2.Distance(place, bottom) > Vector2.Distance(place, top) ? -1 : 1;
    }
}
