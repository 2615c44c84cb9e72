namespace QinglanValley;

/// <summary>A hero or a skill in a list: portrait, level, and a frame in the colour of its rarity.</summary>
public sealed class CardItemUINew : Component, ISelectableItem
{
    public Label m_Text = null!;
    public Label m_StateText = null!;
    public Button m_Button = null!;
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Frame = null!;
    public SceneObject m_OnDeckObj = null!;

    public void BindButton(Action? clicked) => m_Button.Clicked = clicked;
    public void SetSelect(bool isSelect) => m_HighLight.Owner.Active = isSelect;
    public void SetOnDeck(bool isOnDeck) => m_OnDeckObj.Active = isOnDeck;
    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);
}
