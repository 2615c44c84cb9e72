using QinglanValley;

namespace RV58.Roguelike;

/// <summary>A hero of the journey's team: his head, and how well he is.</summary>
public sealed class RoguelikeCompanionUI : Component
{
    public Image m_Head = null!;
    public Image m_Health = null!;

    /// <param name="health">What is left of it, from 0 to 1.</param>
    public void Show(string key, float health)
    {
        m_Head.Sprite = CardCovers.Portrait(CardCovers.WithoutStory(key));
        m_Health.Amount = health;
        Get<Button>()!.Clicked = () => UITools.ShowRoguelikeRoleInfo(key);
    }
}
