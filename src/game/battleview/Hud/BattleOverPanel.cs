using K7.BattleGUI.BattleStatistics;
using K7.BattleSystem;
using QinglanValley;
using RV58.Bean;

namespace K7.BattleGUI;

/// <summary>Tells how a battle ended, and who did what in it.</summary>
public sealed class BattleOverPanel : Component
{
    private const string Covers = "Assets/BuildSource/CardCover";
    private const float Opens = 0.22f;

    /// <summary>A click that comes sooner was meant for a card that lay there.</summary>
    private const float DeafSeconds = 0.5f;

    private readonly List<SceneObject> covered = [];
    private StatisticsInfo _statistics = new();
    private int _showingTid = -1;
    private bool hasWon;
    private double hearsFrom;

    public SceneObject m_Win = null!;
    public SceneObject m_Lose = null!;
    public Button m_CloseButton = null!;
    public Button m_SwitchButton = null!;

    /// <summary>Arranges the rows.</summary>
    public Transform m_StatisticsContainer = null!;
    public BattleStatisticsItem m_StatisticsItemObj = null!;

    /// <summary>Some of the team, beside the banner.</summary>
    public FigureImage[] m_Heroes = null!;

    /// <summary>What would shine through, besides the fighters; it comes back when this goes.</summary>
    public SceneObject[] m_Covered = [];

    public AudioClip m_WinSound = null!;
    public AudioClip m_LoseSound = null!;

    /// <param name="callback">Called when the player has seen enough.</param>
    public void ShowResult(bool isWin, StatisticsInfo statisticsInfo, Action? callback)
    {
        ShowResult(isWin, callback);
        _statistics = statisticsInfo;
        m_SwitchButton.Clicked = SwitchResult;
        ShowStatistics(BattleView.I?.PlayerTeamId ?? 0);
    }

    /// <param name="callback">Called when the player has seen enough.</param>
    public void ShowResult(bool isWin, Action? callback)
    {
        // Before anything that may fail: the player must always be able to leave.
        m_CloseButton.Clicked = callback + HideResult;
        (m_CloseButton.Interactable, hearsFrom) = (false, Time.UnscaledNow + DeafSeconds);
        m_Win.Active = hasWon = isWin;
        m_Lose.Active = !isWin;
        Cover(true);
        Owner.Active = true;
        foreach (var hero in m_Heroes)
            hero.Drawing?.Play(isWin ? "victory" : "stun");
        this.PlaySound(isWin ? m_WinSound : m_LoseSound);
        if (Get<CanvasGroup>() is not { } group)
            return;
        (group.Alpha, group.Interactable, group.BlocksPointer) = (0, true, true);
        _ = group.FadeTo(1, Opens);
    }

    public void HideResult()
    {
        if (Get<CanvasGroup>() is { } group)
            (group.Alpha, group.Interactable, group.BlocksPointer) = (0, false, false);
        Owner.Active = false;
        Cover(false);
    }

    protected override void OnUpdate() => m_CloseButton.Interactable = Time.UnscaledNow >= hearsFrom;

    private void Cover(bool cover)
    {
        foreach (var thing in covered)
            thing.Alive()?.Active = true;
        covered.Clear();
        if (!cover)
            return;
        covered.AddRange(m_Covered.Concat(Scenes.All<BattleRoleView>().Select(static role => role.m_RoleModel)).Where(static thing => thing.Active));
        foreach (var thing in covered)
            thing.Active = false;
    }

    // Who did what.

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
            var key = CardCovers.WithoutStory(role.Key!);
            row.m_Head.Sprite = Head(key);
            row.m_HeadFrame.Color = Rarity.ColorOf(Gamecard.GetCard(key)?.quality);
            stat.Fill(role.Id, row);
        }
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
        for (var i = 0; i < Math.Min(m_Heroes.Length, team.Count); i++)
        {
            await Frame.Next();
            if (this.IsGone() || _showingTid != shown)
                return;
            m_Heroes[i].Owner.Active = ShowHero(m_Heroes[i], team[i], mood);
        }
    }

    private Sprite? Head(string key) => World.Assets.Find<Sprite>($"{Covers}/{key}/{key}_卡牌.png")
        ?? World.Assets.Find<Sprite>($"{Covers}/{key}_卡牌.png")
        ?? World.Assets.Get<Sprite>($"{Covers}/unknown_man.png");

    private static bool ShowHero(FigureImage picture, RoleInfo role, string mood)
    {
        picture.Character = role.Key!.Replace("PVE", "");
        picture.Drawing?.Play(mood);
        return picture.Drawing is not null;
    }
}
