namespace QinglanValley;

/// <summary>The place for a card that an orb makes stronger.</summary>
public sealed class AmplifyCardUI : Component
{
    public SceneObject m_Empty = null!;
    public Label m_EmptyText = null!;
    public Button m_Card = null!;
    public Image m_Image = null!;
    public Image m_Frame = null!;
    public Label m_CardName = null!;
    public Label m_CostText = null!;
    public Label m_AddLevel = null!;

    /// <param name="amplifyLevel">The levels that the orb adds to it.</param>
    public void Show(Gamecard card, int amplifyLevel)
    {
        SetEmpty(false);
        var key = card.key!;
        m_CardName.Text = card.showname ?? "";
        m_AddLevel.Text = $"+{amplifyLevel}";
        m_CostText.Text = CardCost.GetNuqiCost(key, card.Type, level: 1, out _);
        m_Image.Sprite = card.Type == GameCardType.HERO ? CardCovers.Role(key) : CardCovers.Skill(key);
        m_Frame.Sprite = Rarity.FrameOf(card.quality);
        m_Card.Clicked = () => ShowInfo(key);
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
