using QinglanValley;

namespace RV58.Roguelike;

/// <summary>A hero of the journey's team: his head, and how well he is.</summary>
public sealed class RoguelikeCompanionUI : Component
{
    public Image m_Head = null!;
    public Image m_Health = null!;

    /// <param name="wounds">What is left of the health of those who weren't healed.</param>
    public void Show(string key, int level, IReadOnlyDictionary<string, int> wounds)
    {
        m_Head.Sprite = CardCovers.Portrait(CardCovers.WithoutStory(key));
        m_Health.Amount = wounds.TryGetValue(key, out var left) ? Math.Clamp((float)left / (ConfigTable.Get<BattleRoleBean>(key)?.GetMaxHp(level) ?? left), 0, 1) : 1;
        Get<Button>()!.Clicked = () => UITools.ShowRoguelikeRoleInfo(key);
    }
}
