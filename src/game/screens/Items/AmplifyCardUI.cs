namespace QinglanValley;

/// <summary>The place for a card that an orb makes stronger.</summary>
public sealed class AmplifyCardUI : Component
{
    public DeckSlotUI m_Card = null!;
    public Label m_AddLevel = null!;
    public SceneObject m_Empty = null!;
    public Label m_EmptyText = null!;

    /// <param name="amplifyLevel">The levels that the orb adds to it.</param>
    public void Show(Gamecard card, int amplifyLevel)
    {
        SetEmpty(false);
        var (key, type) = (card.key!, card.Type == GameCardType.HERO ? CardType.Role : CardType.Skill);
        m_Card.Show(new(key, type, card.showname ?? "", card.quality, "", RageCost.Of(key, type, level: 1)), () => ShowInfo(key));
        m_AddLevel.Text = $"+{amplifyLevel}";
    }

    /// <param name="when">Tells when there will be a card.</param>
    public void ShowEmpty(string when)
    {
        SetEmpty(true);
        m_EmptyText.Text = when;
    }

    private static void ShowInfo(string key)
    {
        if (GameHostApiCtrl.Current?.Root?.HasCard(key) == true)
            UITools.ShowCardInfo(key);
        else
            UITools.ShowConfirmBox("未拥有该卡牌");
    }

    private void SetEmpty(bool isEmpty)
    {
        m_Empty.Active = isEmpty;
        m_Card.Owner.Active = m_AddLevel.Transform.Parent!.Owner.Active = !isEmpty;
    }
}
