namespace QinglanValley;

/// <summary>A card as it lies in a formation, or the empty place for one.</summary>
public sealed class DeckSlotUI : Component
{
    public SceneObject m_Empty = null!;
    public Image m_Image = null!;
    public Image m_Frame = null!;

    /// <summary>Name and level.</summary>
    public SceneObject m_Button = null!;
    public Label m_Text = null!;
    public Label m_Level = null!;

    public SceneObject m_Label = null!;
    public Label m_CostText = null!;

    public Button m_ConfirmButton = null!;

    /// <param name="card">None for an empty place.</param>
    /// <param name="tapped">The card itself is pressed.</param>
    /// <param name="removed">The cross on it is pressed; without this there is none.</param>
    public void Show(DeckCard? card, Action? tapped = null, Action? removed = null)
    {
        m_Empty.Active = card is null;
        m_Image.Owner.Active = m_Frame.Owner.Active = m_Button.Active = card is not null;
        m_Label.Active = !string.IsNullOrEmpty(card?.Cost.Text);
        m_ConfirmButton.Owner.Active = card is not null && removed is not null;
        Get<Button>()!.Clicked = card is null ? null : tapped;
        m_ConfirmButton.Clicked = removed;
        (m_Text.Text, m_Level.Text, m_CostText.Text) = (card?.Name ?? "", card?.Level ?? "", card?.Cost.Text ?? "");
        m_Image.Sprite = card is null ? null : card.Type == CardType.Role ? CardCovers.Role(card.Key) ?? CardCovers.Portrait(card.Key) : CardCovers.Skill(card.Key);
        if (card is not null)
            m_Frame.Sprite = Rarity.FrameOf(card.Quality);
    }
}
