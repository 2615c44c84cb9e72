namespace QinglanValley;

/// <summary>A line of a <see cref="StatSheet"/>.</summary>
public sealed class StatRow : Component
{
    public Image m_Sign = null!;
    public Label m_Name = null!;
    public Label m_Value = null!;
}
