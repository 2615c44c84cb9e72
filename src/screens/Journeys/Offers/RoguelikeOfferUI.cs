using QinglanValley;

namespace RV58.Roguelike;

/// <summary>A thing that a journey offers: one of some to choose from, or goods of a shop.</summary>
public sealed class RoguelikeOfferUI : Component
{
    public Image m_Picture = null!;
    public Label m_Name = null!;

    // Not everywhere.
    public Label? m_Desc;
    public Label? m_Price;
    public SceneObject? m_SoldOut;
    public SceneObject? m_Chosen;

    /// <summary>What is pressed; the whole offer unless it has a button of its own.</summary>
    public Button m_Button = null!;

    public void Show(string? name, string? icon, string description, Action clicked)
    {
        m_Name.Text = name ?? "";
        if (m_Desc is not null)
            m_Desc.Text = description;
        Picture(m_Picture, icon);
        m_Button.Clicked = clicked;
    }

    /// <summary>As large as the picture's frame allows, and in the middle of it.</summary>
    public static void Picture(Image image, string? icon)
    {
        if (UIManager.LoadAsset<Sprite>(icon ?? "") is { } sprite)
            image.Sprite = CardCovers.Square(sprite);
    }
}
