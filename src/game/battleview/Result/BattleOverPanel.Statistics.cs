/*
 * Fills the result panel with one team's rows and figures. ShowResult hands over the numbers and
 * shows the player's team, and SwitchResult turns to the other. Each showing rebuilds the rows at
 * once, then brings in the figures frame by frame; _showingTid tells a slower, earlier run that it
 * is out of date.
 */
using K7.BattleGUI.BattleStatistics;
using K7.BattleSystem;
using QinglanValley;
using RV58.Bean;

namespace K7.BattleGUI;

// Who did what.
public sealed partial class BattleOverPanel
{
    private const string Covers = "Assets/BuildSource/CardCover";

    private StatisticsInfo _statistics = new();
    /// <summary>
    /// -1 until a team has been shown.
    /// </summary>
    private int _showingTid = -1;

    public void SwitchResult() => ShowStatistics(_showingTid switch { 0 => 1, 1 => 0, _ => BattleView.I?.PlayerTeamId ?? 0 });

    /// <summary>One row for each hero of a team.</summary>
    public void ShowStatistics(int tid)
    {
        // Must be set before ShowHeroes, which remembers it to notice a switch.
        _showingTid = tid;
        m_StatisticsContainer.Owner.DestroyChildren();
        // Summoned fighters get no row, and without a battle screen the list is empty.
        var team = (BattleView.I?.RoleInfoDic.Values ?? Enumerable.Empty<RoleInfo>()).Where(role => role.Tid == tid && !role.IsSummon).ToList();
        var stat = new TeamStat(_statistics, team.ConvertAll(role => role.Id));
        foreach (var role in team)
        {
            var row = m_StatisticsItemObj.Instantiate(m_StatisticsContainer);
            row.m_NameText.Text = BattleAssetLoader.Get<RoleAsset>(role.Key)?.Name ?? "";
            var key = CardCovers.WithoutStory(role.Key!);
            row.m_Head.Sprite = Head(key);
            row.m_HeadFrame.Color = Rarity.ColorOf(Gamecard.GetCard(key)?.quality);
            stat.Fill(role.Id, row);
        }
        // Compares twice: the shown team cheers if it is the player's and he won, or if it is the
        // other and he lost.
        ShowHeroes(team, tid == (BattleView.I?.PlayerTeamId ?? 0) == hasWon ? "victory" : "stun").CatchAndLog();
    }

    /// <summary>Has the pictures of somebody read before the battle is over.</summary>
    internal static void Prepare(World world, string key)
    {
        var folder = $"{Covers}/{key.Replace("PVE", "")}/{key.Replace("PVE", "")}";
        world.Assets.GetAsync<Sprite>($"{folder}_卡牌.png");
        world.Assets.GetAsync<Sprite>($"{folder}_头像.png");
    }

    /// <summary>One in each frame while the panel comes in: such large drawings take their time.</summary>
    private async Task ShowHeroes(List<RoleInfo> team, string mood)
    {
        var shown = _showingTid;
        foreach (var hero in m_Heroes)
            hero.Owner.Active = false;
        // Figures beyond the size of the team stay hidden, and fighters beyond the number of
        // figures are left out.
        for (var i = 0; i < Math.Min(m_Heroes.Length, team.Count); i++)
        {
            await Frame.Next();
            // During the wait the panel may have gone or the other team been chosen; going on
            // would mix two teams.
            if (this.IsGone() || _showingTid != shown)
                return;
            m_Heroes[i].Owner.Active = ShowHero(m_Heroes[i], team[i], mood);
        }
    }

    /// <summary>
    /// Looks in the card's own folder, then directly among the covers, and last takes the unknown
    /// man.
    /// </summary>
    private Sprite? Head(string key) => World.Assets.Get<Sprite>($"{Covers}/{key}/{key}_卡牌.png")
        ?? World.Assets.Get<Sprite>($"{Covers}/{key}_卡牌.png")
        ?? World.Assets.Get<Sprite>($"{Covers}/unknown_man.png");

    private static bool ShowHero(FigureImage picture, RoleInfo role, string mood)
    {
        picture.Character = role.Key!.Replace("PVE", "");
        picture.Drawing?.Play(mood);
        // Without a drawing the caller keeps this figure hidden.
        return picture.Drawing is not null;
    }
}
