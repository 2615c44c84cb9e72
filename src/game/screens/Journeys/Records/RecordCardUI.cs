namespace RV58.Roguelike;

/// <summary>A card that goes on a journey, or could.</summary>
public sealed class RecordCardUI : Component
{
    public Image m_Cover = null!;
    public Label m_Text = null!;

    /// <summary>Covers a card that can't be left behind.</summary>
    public SceneObject? m_LockCover;

    public void Show(string text, Sprite? cover)
    {
        m_Text.Text = text;
        m_Cover.Sprite = cover;
        m_Cover.Owner.Active = cover is not null;
    }
}
