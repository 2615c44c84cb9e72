/*
 * Fills one entry of a journey's goal list; ShowAchievement in RecordMainPanel makes one instance
 * per goal and calls Show on it once.
 */
namespace RV58.Roguelike;

/// <summary>A goal of a journey, and what it brings.</summary>
public sealed class RecordAchievementUI : Component
{
    public Label m_DescText = null!;
    public Label m_BonusDescText = null!;
    public SceneObject m_Finish = null!;

    public void Show(RoguelikeAchievement achievement, bool isReached)
    {
        m_DescText.Text = achievement.desc ?? "";
        // A farm found under unlockfarm is named after the bonus text.
        m_BonusDescText.Text = FarmFieldBean.Get(achievement.unlockfarm) is { } farm ? $"{achievement.bonusdesc}，解锁副本-{farm.showname}" : achievement.bonusdesc ?? "";
        m_Finish.Active = isReached;
    }
}
