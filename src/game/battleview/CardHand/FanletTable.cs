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

/// <summary>A click draws a card.</summary>
public sealed class FanletDrawerClick : Component
{
    public FanletTable Table = null!;

    protected override void OnWake() => Get<UiMouseInputProvider>()?.OnPointerClick += _ => Table.DrawCard();
}

/// <summary>A click plays any card.</summary>
public sealed class FanletDiscardClick : Component
{
    public FanletTable Table = null!;

    protected override void OnWake() => Get<UiMouseInputProvider>()?.OnPointerClick += _ => Table.PlayCard();
}

/// <summary>Lays all hands out again, for whoever tunes their parameters: with a click of the button below it, or while its slider moves.</summary>
public sealed class UiHandNotify : Component
{
    protected override void OnWake()
    {
        GetBelow<Button>()?.Clicked += Notify;
        GetBelow<Slider>()?.Changed += _ => Notify();
    }

    private void Notify() => Scenes.All<FanletHand>().ForEach(static hand => hand.NotifyPileChange());
}

/// <summary>Switches its object on or off when the scene begins, however its author left it.</summary>
public sealed class UiStartEnabler : Component
{
    public bool StartsActive { get; set; }

    protected override void OnStart() => Owner.Active = StartsActive;
}

/// <summary>Shows any of its pictures.</summary>
public sealed class UiTexturePicker : Component
{
    public List<Sprite> Sprites { get; set; } = [];

    protected override void OnWake()
    {
        if (Sprites.Count > 0 && Get<SpriteRenderer>() is { } picture)
            picture.Sprite = Sprites[Random.Shared.Next(Sprites.Count)];
    }
}
