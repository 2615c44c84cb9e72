namespace K7.BattleGUI.BattleStatistics;

/// <summary>What one fighter did in a battle.</summary>
public sealed class BattleStatisticsItem : Component
{
    public Label m_NameText = null!;
    public Image m_Head = null!;
    public Image m_HeadFrame = null!;

    /// <summary>By <see cref="BarType"/>.</summary>
    public BattleStatisticsItemBar[] m_Bars = null!;

    public enum BarType
    {
        Damage,
        Hit,
        CostSoul,
        Heal,
        Shield,
        SubDuration,
    }
}
