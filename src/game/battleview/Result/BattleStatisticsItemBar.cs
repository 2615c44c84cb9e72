namespace K7.BattleGUI.BattleStatistics;

/// <summary>One figure of a fighter, and his share of what his team did.</summary>
public sealed class BattleStatisticsItemBar : Component
{
    public Image m_BarFill = null!;

    /// <summary>The border; coloured, it marks the best of the team.</summary>
    public Image m_Bar = null!;

    public Label m_ValText = null!;
    public Label m_RateText = null!;
}
