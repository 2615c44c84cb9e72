using QinglanValley;

namespace RV58.Roguelike;

/// <summary>A treasure that the journey has found. A click explains it.</summary>
public sealed class RoguelikeTreasureItemUI : Component
{
    public Image m_Image = null!;
    public Image m_Frame = null!;

    public void Show(RoguelikeTreasureBean row)
    {
        m_Image.Sprite = World.Current.Assets.Get<Sprite>(row.icon!);
        m_Frame.Color = Rarity.ColorOf(RoguelikeOfferUI.QualityOf(row));
        GetBelow<Button>()!.Clicked = () => UITools.ShowHintMessage(row.name ?? "", row.desc ?? "");
    }
}
