namespace QinglanValley;

/// <summary>A card of the player's collection, which can be chosen.</summary>
public sealed class CardItemTempUI : Component
{
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Select = null!;
    public Label m_LevelText = null!;
    public Label m_StatusText = null!;
    public Button m_Button = null!;

    public void BindInstance(GameHostApi api, GamecardInstance data, Action? onClick)
    {
        m_Image.Sprite = (GameCardType)data.type switch
        {
            GameCardType.HERO => CardCovers.Portrait(CardCovers.HasPortrait(data.Key) ? data.Key : CardCovers.WithoutStory(data.Key)),
            GameCardType.SKILL => CardCovers.SkillTile(data.Key),
            _ => throw new ArgumentOutOfRangeException(nameof(data), data.type, "This card is neither a hero nor a skill"),
        };
        m_LevelText.Text = $"{api.Root!.GetCurLevel(data)}";
        m_Button.Clicked = onClick;
    }

    public void SetHighLight(bool isHighLight) => m_HighLight.Owner.Active = isHighLight;

    public void SetStatus(bool isSelect)
    {
        m_StatusText.Text = isSelect ? "已选中" : "";
        m_Select.Owner.Active = isSelect;
    }
}
