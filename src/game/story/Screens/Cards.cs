/*
 * Shows the cards of the player's current chapter, one widget for each. CardManagePanel takes the
 * bag from the game host, a provider turns it into GameMapCard records, and each record is bound
 * to a fresh copy of the prefab through GameMapCardUI. Role cards also fill a GameMapCardHpBar,
 * which is hidden for function cards. The records are a snapshot, so a changed bag is seen only
 * after another Refresh.
 */
namespace Scripts.GameMap;

/// <summary>What the player carries in this chapter.</summary>
public sealed class CardManagePanel : Component
{
    public Button m_CloseButton = null!;
    public Transform m_CardContainer = null!;
    public SceneObject m_CardPrefab = null!;

    /// <summary>Stands there instead of cards.</summary>
    public SceneObject? m_EmptyHint;

    protected override void OnStart()
    {
        m_CloseButton.Clicked = () => Owner.Active = false;
        Show();
    }

    /// <summary>Windows go by this key, too.</summary>
    protected override void OnUpdate()
    {
        // Goes through the button, so Escape and a click share the one handler set in OnStart.
        if (World.Input.WasPressed(Key.Escape))
            m_CloseButton.Click();
    }

    public void Show()
    {
        Owner.Active = true;
        Refresh();
    }

    /// <summary>
    /// Without a host, a root or a current chapter the list is empty, which brings up the hint.
    /// </summary>
    public void Refresh() =>
        Show(GameHostApiCtrl.Current?.Root?.RpgData.CurrentChapter is { } chapter ? GameMapCardsProviderFactory.CreateFromBag(chapter.CardsBag).Cards : []);

    internal void Show(IEnumerable<GameMapCard> cards)
    {
        m_CardContainer.Owner.DestroyChildren();
        // The prefab must carry a GameMapCardUI itself, or Bind is called on null.
        foreach (var card in cards)
            m_CardPrefab.Instantiate(m_CardContainer).Get<GameMapCardUI>()!.Bind(card);
        // Counts the widgets after the loop, so the sequence is enumerated only once.
        m_EmptyHint?.Active = m_CardContainer.Children.Count == 0;
    }
}

/// <summary>A card that the player carries in a chapter.</summary>
public sealed record GameMapCard(GameMapCard.CardType Type, string Name, int Level, int Cost, int Hp, int MaxHp)
{
    public enum CardType
    {
        Role = 0,
        Function = 1,
    }
}

public sealed class GameMapCardHpBar : Component
{
    public Image m_HpFill = null!;
    public Label m_TextHp = null!;

    /// <summary>
    /// Fills the bar by the share of health left: 100 of 150 gives about 0.67 and the text
    /// "100/150". A maxhp of zero throws before either widget changes.
    /// </summary>
    public void Refresh(int hp, int maxhp)
    {
        ArgumentOutOfRangeException.ThrowIfZero(maxhp);
        // The cast keeps this from being integer division, which would give 0 for anything below
        // full health.
        m_HpFill.Amount = (float)hp / maxhp;
        m_TextHp.Text = $"{hp}/{maxhp}";
    }
}

public sealed class GameMapCardUI : Component
{
    private GameMapCard? _card;

    public Image m_Border = null!;
    public Image m_ImageCard = null!;
    public Label m_TextLv = null!;
    public Label m_TextName = null!;
    public Label m_TextCost = null!;
    public GameMapCardHpBar m_HpBar = null!;

    public void Bind(GameMapCard card)
    {
        _card = card;
        Refresh();
    }

    /// <summary>
    /// Does nothing until Bind has given it a card.
    /// </summary>
    public void Refresh()
    {
        if (_card is null)
            return;
        m_TextName.Text = _card.Name;
        // The card's name picks the picture; when none is found, the image keeps the sprite it
        // has.
        if (World.Current.Assets.Find<Sprite>($"Assets/BuildSource/Maps/Cards/{_card.Name}.png") is { } picture)
            m_ImageCard.Sprite = picture;
        m_TextCost.Text = _card.Cost.ToString(CultureInfo.InvariantCulture);
        m_HpBar.Owner.Active = _card.Type == GameMapCard.CardType.Role;
        // Function cards must skip this: those made from a bag have a MaxHp of 0, on which the bar
        // throws.
        if (m_HpBar.Owner.Active)
            m_HpBar.Refresh(_card.Hp, _card.MaxHp);
    }
}

public static class GameMapCardsProviderFactory
{
    public static IGameMapCardsProvider CreateFromBag(RpgCardBag bag) => new RpgRuntimeCardsProvider(bag);
    public static IGameMapCardsProvider CreateDemo() => new SampleGameMapCardsProvider();
}

public interface IGameMapCardsProvider
{
    IEnumerable<GameMapCard> Cards { get; }
}

/// <summary>The cards of a chapter, as they are when this is made.</summary>
public sealed class RpgRuntimeCardsProvider(RpgCardBag bag) : IGameMapCardsProvider
{
    /// <summary>
    /// The card's key becomes its name, and so also picks its picture.
    /// </summary>
    public IEnumerable<GameMapCard> Cards { get; } =
        [.. bag.Cards.Select(card => new GameMapCard(GameMapCard.CardType.Function, card.Key, card.Level, Cost: 0, Hp: 0, MaxHp: 0))];
}

/// <summary>Two cards to try the panel with.</summary>
public sealed class SampleGameMapCardsProvider : IGameMapCardsProvider
{
    /// <summary>
    /// The second card shows no health bar in spite of its values, since the type alone decides.
    /// </summary>
    public IEnumerable<GameMapCard> Cards { get; } =
    [
        new(GameMapCard.CardType.Role, "测试角色卡牌", Level: 10, Cost: 3, Hp: 100, MaxHp: 150),
        new(GameMapCard.CardType.Function, "测试功能卡牌", Level: 10, Cost: 3, Hp: 100, MaxHp: 150),
    ];
}
