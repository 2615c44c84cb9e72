namespace K7.BattleGUI.BattleStatistics;

/// <summary>What one fighter did in a battle.</summary>
public sealed class BattleStatisticsItem : Component
{
    private Sprite? portrait;

    public Label m_NameText = null!;

    /// <summary>The fighter's portrait.</summary>
    public Image m_Head = null!;

    /// <summary>Lies over the portrait when there is a picture of the head alone.</summary>
    public Image m_Face = null!;

    public Image m_HeadFrame = null!;

    /// <summary>By <see cref="BarType"/>.</summary>
    public BattleStatisticsItemBar[] m_Bars = null!;

    protected override void OnUpdate()
    {
        if (m_Head.Sprite == portrait)
            return;
        portrait = m_Head.Sprite;
        m_Face.Sprite = portrait is null ? null : World.Assets.Get<Sprite>(portrait.Key.Replace("_卡牌", "_头像"));
        m_Face.Owner.Active = m_Face.Sprite is not null && m_Face.Sprite != portrait;
    }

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
