namespace K7.BattleGUI.BattleGrid;

/// <summary>The sign of something that lasts, below a status bar.</summary>
public sealed class BuffBadge : Component
{
    public Image m_Ring = null!;
    public Image m_Icon = null!;

    public void Show(Sprite? icon, Color color)
    {
        m_Icon.Sprite = icon;
        m_Icon.Color = m_Ring.Color = color;
    }
}
