/*
 * Shows one team's figures on the result panel, as rows and as hero pictures. SwitchResult chooses
 * the team, and ShowStatistics remembers it and rebuilds everything from the battle view's roles
 * and _statistics.
 */
using K7.BattleGUI.BattleStatistics;
using K7.BattleSystem;

namespace K7.BattleGUI;

// Who did what.
public sealed partial class BattleOverPanel
{
    private const string Covers = "Assets/BuildSource/CardCover";

    private StatisticsInfo _statistics = new();
    private int _showingTid = -1;

    /// <summary>
    /// The initial -1 leads to the player's own team, or 0 without a battle view; after that 0 and
    /// 1 alternate.
    /// </summary>
    public void SwitchResult() => ShowStatistics(_showingTid switch { 0 => 1, 1 => 0, _ => BattleView.I?.PlayerTeamId ?? 0 });

    /// <summary>One row for each hero of a team.</summary>
    public void ShowStatistics(int tid)
    {
        _showingTid = tid;
        m_StatisticsContainer.Owner.DestroyChildren();
        var team = (BattleView.I?.RoleInfoDic.Values ?? Enumerable.Empty<RoleInfo>()).Where(role => role.Tid == tid && !role.IsSummon).ToList();
        var stat = new TeamStat(_statistics, team.ConvertAll(role => role.Id));
        foreach (var role in team)
        {
            var row = m_StatisticsItemObj.Instantiate(m_StatisticsContainer);
            row.m_NameText.Text = BattleAssetLoader.Get<RoleAsset>(role.Key)?.Name ?? "";
            row.m_Head.Sprite = Head(role.Key!.Replace("PVE", ""));
            stat.Fill(role.Id, row);
        }
        // True for the winning side: if the player lost, his team gives true == false, "stun", and
        // the other false == false, "victory".
        var mood = tid == (BattleView.I?.PlayerTeamId ?? 0) == hasWon ? "victory" : "stun";
        // Places beyond the team's size are hidden, and so are heroes without a drawing.
        for (var i = 0; i < m_Heroes.Length; i++)
            m_Heroes[i].Owner.Active = i < team.Count && ShowHero(m_Heroes[i], team[i], mood);
    }

    /// <summary>
    /// Tries the hero's own folder, then the common one, then the unknown face.
    /// </summary>
    private Sprite? Head(string key) => World.Assets.Get<Sprite>($"{Covers}/{key}/{key}_卡牌.png")
        ?? World.Assets.Get<Sprite>($"{Covers}/{key}_卡牌.png")
        ?? World.Assets.Get<Sprite>($"{Covers}/unknown_man.png");

    private static bool ShowHero(FigureImage picture, RoleInfo role, string mood)
    {
        picture.Character = role.Key!.Replace("PVE", "");
        picture.Drawing?.Play(mood);
        return picture.Drawing is not null;
    }
}
