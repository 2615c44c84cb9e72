/*
 * Shows the best players in pages, cut from one list that is fetched when the window opens.
 * OnSpawn draws the first page while m_Users is still empty, then UpdateAll fills it and draws
 * again; the buttons only move through the list already held.
 */
namespace QinglanValley;

/// <summary>Who leads the ranked matches.</summary>
public sealed class RankRankingPanel : UIWindow
{
    private const int PageSize = 10;

    public Button m_NextButton = null!;
    public Button m_LastButton = null!;
    public List<RankRowUI> m_RoleList = null!;

    private List<RankUser> m_Users = [];
    private int m_Page;

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    protected override void OnSpawn()
    {
        m_NextButton.Clicked = () => RefreshPanel(m_Page + 1);
        m_LastButton.Clicked = () => RefreshPanel(m_Page - 1);
        // With no users yet, this hides the rows and both buttons until the answer comes.
        RefreshPanel(0);
        UITools.BlockUIConnectTask(UpdateAll);
    }

    private async Task UpdateAll()
    {
        m_Users = await GameHostApiCtrl.Current!.GetTopRankUsers();
        // The window may have been closed while the list was on its way.
        if (!this.IsGone())
            RefreshPanel(0);
    }

    private void RefreshPanel(int page)
    {
        m_Page = page;
        var first = page * PageSize;
        // With 25 users, page 2 starts at index 20 and has no next page, as 30 is not below 25.
        m_NextButton.Owner.Active = first + PageSize < m_Users.Count;
        m_LastButton.Owner.Active = page > 0;
        for (var i = 0; i < m_RoleList.Count; i++)
        {
            // Rows past the tenth stay hidden, even if the window has more.
            var isUsed = i < PageSize && first + i < m_Users.Count;
            m_RoleList[i].Owner.Active = isUsed;
            if (isUsed)
                m_RoleList[i].Show(m_Users[first + i], first + i);
        }
    }
}

/// <summary>A player among the best of the ranked matches.</summary>
public sealed class RankRowUI : Component
{
    public Label m_NameText = null!;
    public Label m_ScoreText = null!;
    public Label m_RankingText = null!;

    /// <param name="place">From 0.</param>
    public void Show(RankUser user, int place)
    {
        m_NameText.Text = user.Name ?? "";
        m_ScoreText.Text = $"{user.Score}\n胜:{user.RealWin}负:{user.RealLose}";
        m_RankingText.Text = $"排名:{place + 1}";
    }
}
