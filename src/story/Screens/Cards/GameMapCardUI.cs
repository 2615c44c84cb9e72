namespace Scripts.GameMap;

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

    public void Refresh()
    {
        if (_card is null)
            return;
        m_TextName.Text = _card.Name;
        if (World.Current.Assets.Get<Sprite>($"Assets/BuildSource/Maps/Cards/{_card.Name}.png") is { } picture)
            m_ImageCard.Sprite = picture;
        m_TextCost.Text = _card.Cost.ToString(CultureInfo.InvariantCulture);
        m_HpBar.Owner.Active = _card.Type == GameMapCard.CardType.Role;
        if (m_HpBar.Owner.Active)
            m_HpBar.Refresh(_card.Hp, _card.MaxHp);
    }
}
