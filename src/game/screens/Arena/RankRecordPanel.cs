/*
 * Lists ranked matches page by page and plays one again on request. Show picks the list and loads
 * its first page; the buttons load the neighbouring ones through the same Load, which stores the
 * answer and redraws. Unlike a list held whole, each page is a request of its own. A row's play
 * button leads to PlayRecord, which downloads the replay and sends it off as a battle order.
 */
using Scripts.GUI.Logic;

namespace QinglanValley;

/// <summary>Ranked matches that were fought, and can be seen again.</summary>
public sealed class RankRecordPanel : UIWindow
{
    private const int PageSize = 10;

    public Button m_NextButton = null!;
    public Button m_LastButton = null!;
    public List<RankRecordRowUI> m_RankItemList = null!;

    private RankListDTO? m_RankDTO;
    private int m_Page;
    private RankRecordType m_RankRecordType;

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    public void Show(RankRecordType type)
    {
        // Kept for the buttons, so that later pages come from the same list. It must be set before
        // Load reads it.
        m_RankRecordType = type;
        Load(0);
    }

    protected override void OnSpawn()
    {
        m_NextButton.Clicked = () => Load(m_Page + 1);
        m_LastButton.Clicked = () => Load(m_Page - 1);
        // Nothing is loaded yet, so this hides the rows and both buttons.
        RefreshPanel();
    }

    private void Load(int page) => UITools.BlockUIConnectTask(async () =>
    {
        var api = GameHostApiCtrl.Current!;
        var found = await (m_RankRecordType == RankRecordType.TopRecord ? api.GetTopRankRecord(page) : api.GetRankRecord(page));
        // Page and list change together and only after the answer, so a request that throws leaves
        // the old page in place with its own matches.
        if (this.IsGone())
            return;
        (m_RankDTO, m_Page) = (found, page);
        RefreshPanel();
    });

    private void RefreshPanel()
    {
        // A page that is followed by another has one match more than it shows.
        var matches = m_RankDTO?.list ?? [];
        // Eleven matches mean that a next page exists, ten or fewer that this is the last.
        m_NextButton.Owner.Active = matches.Count > PageSize;
        m_LastButton.Owner.Active = m_Page > 0;
        for (var i = 0; i < m_RankItemList.Count; i++)
        {
            // The eleventh match is only that sign and gets no row, even if the window has one to
            // spare.
            var match = i < PageSize ? matches.ElementAtOrDefault(i) : null;
            m_RankItemList[i].Owner.Active = match is not null;
            if (match is not null)
                m_RankItemList[i].Show(match, m_RankDTO!.users, () => PlayRecord(match, m_RankDTO!.users));
        }
    }

    private static void PlayRecord(Rank match, Dictionary<int, RankUser>? users) => UITools.BlockUIConnectTask(async () =>
    {
        var api = GameHostApiCtrl.Current!;
        // Needs both a record and its data; if either is null, the player is told and no battle
        // starts.
        if (await api.DownloadRankReplay(match.Id) is not { data: { } data } record)
        {
            UITools.DisplayPopInfo("回放数据为空");
            return;
        }
        // The last argument is 1 if the watcher was side B, and 0 for side A or for somebody who
        // did not take part.
        var order = BattleWarp.CreateRecordBattle(data, record.teamA!, record.teamB!, _ => Mini.Success("回放结束"), match.UidB == api.Uid ? 1 : 0);
        // At the left, whoever watches.
        order.MeInfo = new() { Name = RankRecordRowUI.NameOf(match.UidA, users) };
        order.EnemyInfo = new() { Name = RankRecordRowUI.NameOf(match.UidB, users), Index = 1 };
        GameEventManager.Instance.Send(ClientEventID.BattleStart, order);
    });
}

/// <summary>A ranked match: who fought whom, and who won.</summary>
public sealed class RankRecordRowUI : Component
{
    public Label m_NameText = null!;
    public Label m_NameText2 = null!;
    public SceneObject m_WinAText = null!;
    public SceneObject m_WinBText = null!;
    public Button m_Play = null!;

    /// <param name="users">Players by their uids.</param>
    /// <param name="play">Shows the match again.</param>
    public void Show(Rank match, IReadOnlyDictionary<int, RankUser>? users, Action play)
    {
        m_NameText.Text = Side(match.UidA, match.PreScoreA);
        m_NameText2.Text = Side(match.UidB, match.PreScoreB);
        // Each side is compared by itself, so a winner uid that is neither player's shows no sign
        // at all.
        m_WinAText.Active = match.UidA == match.WinnerUid;
        m_WinBText.Active = match.UidB == match.WinnerUid;
        // Without a replay path there is nothing to download, so the button is hidden.
        m_Play.Owner.Active = !string.IsNullOrEmpty(match.BattleReplayPath);
        m_Play.Clicked = play;

        string Side(int uid, int score) => $"{NameOf(uid, users)}\n{score}分";
    }

    /// <summary>
    /// A uid that is not among the users, or a missing table, gives the fixed name. A user who is
    /// found but has no name gives null.
    /// </summary>
    internal static string? NameOf(int uid, IReadOnlyDictionary<int, RankUser>? users) => users?.GetValueOrDefault(uid) is { } user ? user.Name : "陪练";
}

/// <summary>Whose ranked matches are listed.</summary>
public enum RankRecordType
{
    TopRecord = 0,
    MyRecord = 1,
}
