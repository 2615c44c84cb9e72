namespace Scripts.GameMap;

public sealed class GameMapCardHpBar : Component
{
    public Image m_HpFill = null!;
    public Label m_TextHp = null!;

    public void Refresh(int hp, int maxhp)
    {
        ArgumentOutOfRangeException.ThrowIfZero(maxhp);
        m_HpFill.Amount = (float)hp / maxhp;
        m_TextHp.Text = $"{hp}/{maxhp}";
    }
}
