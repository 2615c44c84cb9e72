/*
 * Fills the tile of one map event with its texts, remaining rounds, picture and click handler, all
 * through a single call of Show.
 */
using K7Engine;

namespace RV58.Roguelike;

/// <summary>An event on the map of a journey.</summary>
public sealed class RoguelikeEventItemUI : Component
{
    private static readonly Color urgent = Color.Parse("#C43A2A");

    public Label m_Name = null!;
    public Label m_Desc = null!;
    public Label m_ExistTime = null!;
    public Image m_Image = null!;

    /// <summary>Shown around what nobody can avoid.</summary>
    public SceneObject m_Important = null!;

    /// <param name="rounds">How long it stays.</param>
    public void Show(RoguelikeEventBean row, int rounds, bool isImportant, Action clicked)
    {
        (m_Name.Text, m_Desc.Text, m_ExistTime.Text) = (row.showname ?? "", row.desc ?? "", $"剩余{rounds}回合");
        // With 1 round or less the text turns red; with 2 the colour is left alone.
        if (rounds < 2)
            m_ExistTime.Color = urgent;
        m_Important.Active = isImportant;
        if (World.Current.Assets.Get<Sprite>($"{ConStr.RoguelikePath}{row.pic}.png") is { } picture)
        {
            m_Image.Sprite = picture;
            // Keeps the height and fits the width to the picture's proportions: 300 by 200 at
            // height 100 gives width 150.
            m_Image.Rect.Width = m_Image.Rect.Height * picture.Size.x / picture.Size.y;
        }
        Get<Button>()!.Clicked = clicked;
    }
}
