using System.Globalization;
using BarType = K7.BattleGUI.BattleStatistics.BattleStatisticsItem.BarType;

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
        m_Face.Sprite = portrait is null ? null : World.Assets.Find<Sprite>(portrait.Key.Replace("_卡牌", "_头像"));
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

/// <summary>One figure of a fighter, and his share of what his team did.</summary>
public sealed class BattleStatisticsItemBar : Component
{
    public Image m_BarFill = null!;

    /// <summary>The border; coloured, it marks the best of the team.</summary>
    public Image m_Bar = null!;

    public Label m_ValText = null!;
    public Label m_RateText = null!;
}

/// <summary>What a team did in a battle: each one's share, and who did most.</summary>
public sealed class TeamStat
{
    private static readonly Color bestText = Color.Parse("#FFDB9E"), bestFrame = Color.Parse("#CB6809");

    private readonly Func<int, float>[] values;
    private readonly float[] totals;
    private readonly int[] best;

    public TeamStat(StatisticsInfo statistics, List<int> uids)
    {
        // In the order of the bars.
        values =
        [
            uid => statistics.DamageMap.GetValueOrDefault(uid), uid => statistics.HitMap.GetValueOrDefault(uid),
            uid => statistics.CostSoulMap.GetValueOrDefault(uid), uid => statistics.HealMap.GetValueOrDefault(uid),
            uid => statistics.ShieldMap.GetValueOrDefault(uid), uid => statistics.SubDurationMap.GetValueOrDefault(uid),
        ];
        totals = [.. values.Select(value => uids.Sum(value))];
        // Whoever did nothing isn't the best at it.
        best = [.. values.Select(value => uids.Where(uid => value(uid) > 0).DefaultIfEmpty(-1).MaxBy(value))];
    }

    public void Fill(int uid, BattleStatisticsItem row)
    {
        for (var i = 0; i < values.Length; i++)
        {
            var (bar, value) = (row.m_Bars[i], values[i](uid));
            var share = totals[i] == 0 ? 0 : value / totals[i];
            bar.m_BarFill.Amount = share;
            bar.m_ValText.Text = (BarType)i == BarType.SubDuration
                ? string.Create(CultureInfo.InvariantCulture, $"{(int)value / 60 % 60}:{(int)value % 60:00}")
                : MathF.Round(value).ToString(CultureInfo.InvariantCulture);
            bar.m_RateText.Text = MathF.Round(share * 100).ToString(CultureInfo.InvariantCulture) + "%";
            if (best[i] != uid)
                continue;
            bar.m_ValText.Color = bar.m_RateText.Color = bestText;
            bar.m_Bar.Color = bestFrame;
        }
    }
}
