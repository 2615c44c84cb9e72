using QinglanValley;
using Scripts.GUI;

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
    public Image? m_Frame;

    /// <summary>What is pressed; the whole offer unless it has a button of its own.</summary>
    public Button m_Button = null!;

    /// <param name="quality">R, SR or SSR.</param>
    public void Show(string? name, string? icon, string description, string? quality, Action clicked)
    {
        if (m_Frame is not null)
            m_Frame.Color = Rarity.ColorOf(quality);
        m_Name.Text = name ?? "";
        if (m_Desc is not null)
            m_Desc.Text = description;
        if (World.Current.Assets.Get<Sprite>(icon ?? "") is { } sprite)
            m_Picture.Sprite = CardCovers.Square(sprite);
        m_Button.Clicked = clicked;
    }

    /// <summary>The quality of the card which comes, or gets better, with a thing.</summary>
    public static string QualityOf(RoguelikeItemInstance item) =>
        item.Trigger.Select(static trigger => Gamecard.GetCard(CardCovers.WithoutStory(trigger.Argvs[0].Split(',')[0]))?.quality).FirstOrDefault() ?? "R";

    /// <summary>How rare a treasure is.</summary>
    public static string QualityOf(RoguelikeTreasureBean treasure) => treasure.tag switch { "epic" => "SSR", "rare" => "SR", _ => "R" };

    /// <summary>What a player reads about it: of a skill also what its card does.</summary>
    public static string Describe(RoguelikeItemInstance item) =>
        item.GetBean()?.tag?.Contains("skillCards", StringComparison.Ordinal) == true && BattleAssetLoader.Get<CardAsset>(item.Key!) is { } card
            ? $"{item.Desc}\n\n{BattleViewConvertor.ConvertSkillRuntimeVarWithCalculate(item.Level, card.Desc)}"
            : item.Desc ?? "";
}
