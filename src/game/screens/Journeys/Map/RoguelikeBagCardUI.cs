namespace RV58.Roguelike;

/// <summary>A card that the journey has, and the button that puts it into the team or takes it out.</summary>
public sealed class RoguelikeBagCardUI : Component
{
    public Image m_Cover = null!;
    public Button m_StatusBtn = null!;

    public void Show(Sprite? cover, Action clicked)
    {
        m_Cover.Sprite = cover;
        Get<Button>()!.Clicked = clicked;
    }
}
