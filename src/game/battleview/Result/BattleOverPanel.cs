using K7.BattleGUI.BattleStatistics;

namespace K7.BattleGUI;

/// <summary>Tells how a battle ended, and who did what in it.</summary>
public sealed partial class BattleOverPanel : Component
{
    private const float Opens = 0.22f;

    /// <summary>A click that comes sooner was meant for a card that lay there.</summary>
    private const float DeafSeconds = 0.5f;

    private readonly List<SceneObject> covered = [];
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
}
