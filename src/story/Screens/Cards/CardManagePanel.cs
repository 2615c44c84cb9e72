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
        if (World.Input.WasPressed(Key.Escape))
            m_CloseButton.Click();
    }

    public void Show()
    {
        Owner.Active = true;
        Refresh();
    }

    public void Refresh() =>
        Show(GameHostApiCtrl.Current?.Root?.RpgData.CurrentChapter is { } chapter ? GameMapCardsProviderFactory.CreateFromBag(chapter.CardsBag).Cards : []);

    internal void Show(IEnumerable<GameMapCard> cards)
    {
        m_CardContainer.Owner.DestroyChildren();
        foreach (var card in cards)
            m_CardPrefab.Instantiate(m_CardContainer).Get<GameMapCardUI>()!.Bind(card);
        m_EmptyHint?.Active = m_CardContainer.Children.Count == 0;
    }
}
