/*
 * Fills one row of the card list from a ready DeckCard and hands its two buttons the caller's
 * callbacks, so the row itself keeps no state.
 */
namespace QinglanValley;

/// <summary>A card that can join a formation, in the list beside it.</summary>
public sealed class DeckCardItemUI : Component
{
    public Label m_CardName = null!;
    public Label m_LevelText = null!;
    public Label m_CostText = null!;
    public Image m_Image = null!;
    public Image m_Frame = null!;
    public Button m_UpButton = null!;
    public Button m_InfoButton = null!;

    public void Show(DeckCard card, Action added, Action informed)
    {
        (m_CardName.Text, m_LevelText.Text, m_CostText.Text) = (card.Name, card.Level, card.Cost.Text);
        // A story hero's key is reduced first, so that it finds the portrait of the hero it stands
        // for.
        m_Image.Sprite = card.Type == CardType.Role ? CardCovers.Portrait(CardCovers.WithoutStory(card.Key)) : CardCovers.SkillTile(card.Key);
        m_Frame.Color = Rarity.ColorOf(card.Quality);
        m_UpButton.Clicked = added;
        m_InfoButton.Clicked = informed;
    }
}
