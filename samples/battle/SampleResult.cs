/*
 * Fills the result panel with a row for each of four fighters, from a fixed table.
 * SampleBattle.End calls Fill once the panel is shown. Each call adds new rows and removes none.
 */
using System.Globalization;
using K7.BattleGUI.BattleStatistics;

namespace BattleSample;

/// <summary>The figures of a battle that was won.</summary>
internal static class SampleResult
{
    /// <summary>
    /// The places in Did must follow the order of m_Bars and the values of BarType. Percent is
    /// written by hand and not worked out from Value, so change both together.
    /// </summary>
    private static readonly (string Key, string Name, string Rarity, (int Value, int Percent)[] Did)[] rows =
    [
        ("mo_zhezhi", "莫折枝", "#E2982C", [(12860, 44), (3120, 17), (180, 30), (0, 0), (0, 0), (182, 96)]),
        ("qi_ye", "祁野", "#A4529F", [(9420, 32), (1260, 7), (120, 20), (0, 0), (0, 0), (190, 100)]),
        ("shi_pan", "石磐", "#A4529F", [(4310, 15), (12040, 64), (160, 27), (0, 0), (5280, 100), (190, 100)]),
        ("wen_sheng", "闻笙", "#3F7FC0", [(2640, 9), (2280, 12), (140, 23), (8960, 100), (0, 0), (168, 88)]),
    ];

    public static void Fill(BattleOverPanel panel)
    {
        foreach (var (key, name, rarity, did) in rows)
        {
            var row = panel.m_StatisticsItemObj.Instantiate(panel.m_StatisticsContainer);
            row.m_NameText.Text = name;
            row.m_Head.Sprite = row.World.Assets.Get<Sprite>($"Assets/BuildSource/CardCover/{key}/{key}_卡牌.png");
            row.m_HeadFrame.Color = Color.Parse(rarity);
            for (var i = 0; i < did.Length; i++)
            {
                var bar = row.m_Bars[i];
                var isTime = i == (int)BattleStatisticsItem.BarType.SubDuration;
                // Durations are in seconds: 182 becomes 3:02.
                bar.m_ValText.Text = isTime ? $"{did[i].Value / 60}:{did[i].Value % 60:00}" : did[i].Value.ToString(CultureInfo.InvariantCulture);
                bar.m_RateText.Text = $"{did[i].Percent}%";
                bar.m_BarFill.Amount = did[i].Percent / 100f;
                // Only the best value of a column is highlighted, and ties all count, like the two
                // of 190. The check for 0 keeps a column of nothing but zeros plain.
                if (did[i].Value == 0 || did[i].Value < rows.Max(other => other.Did[i].Value))
                    continue;
                bar.m_Bar.Color = Color.Parse("#CB6809");
                bar.m_ValText.Color = bar.m_RateText.Color = Color.Parse("#FFDB9E");
            }
        }
    }
}
