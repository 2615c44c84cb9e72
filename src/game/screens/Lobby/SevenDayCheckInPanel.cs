/*
 * Shows the check-in rewards and lets the player claim the one that is open. OnSpawn wires the
 * buttons and calls UpdateAll, which fetches the rewards and the check-in state and has each
 * CheckInDay draw itself. A click is judged against that state; a claim that succeeds shows its
 * rewards and runs UpdateAll again, so the next day's state comes from the host.
 */
namespace QinglanValley;

/// <summary>A present for each of seven days.</summary>
public sealed class SevenDayCheckInPanel : UIWindow
{
    /// <summary>The first day first.</summary>
    public Button[] m_DayButtons = null!;

    private List<SevenDaysCheckInNode> m_CheckInList = [];
    private CanCheckInDTO? m_CanCheckIn;

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    protected override void OnSpawn()
    {
        for (var i = 0; i < m_DayButtons.Length; i++)
        {
            // The loop has a single i for all its rounds; without this copy every button would
            // pass m_DayButtons.Length.
            var day = i;
            m_DayButtons[i].Clicked = () => OnCheckInClick(day);
        }
        UITools.BlockUIConnectTask(UpdateAll);
    }

    protected override void OnDespawn() => EventManager.Send(ClientEventID.OnCheckRedDot);

    public void OnCheckInClick(int index)
    {
        // Before it is known, nothing can be said.
        if (m_CanCheckIn is not { CheckInDays: var today } state || index >= m_CheckInList.Count)
            return;
        if (index < today)
            UITools.DisplayPopInfo("该日奖励已经领取过了！");
        else if (index > today || !state.CanCheckIn)
            UITools.DisplayPopInfo("还不能领取该奖励！");
        else
            UITools.BlockUIConnectTask(() => CheckIn(BonusHelper.ConvertToShowInfoList(m_CheckInList[today].Bonus)));
    }

    private async Task CheckIn(List<BonusShowInfo> rewards)
    {
        if (!(await GameHostApiCtrl.Current!.CheckIn()).RtnCode)
            return;
        UITools.ShowBonusPanel(rewards, () => UITools.DisplayPopInfo("签到成功！", PopKind.Success));
        await UpdateAll();
    }

    private async Task UpdateAll()
    {
        var api = GameHostApiCtrl.Current!;
        m_CheckInList = await api.GetSevenDaysCheckInList();
        m_CanCheckIn = await api.CanCheckIn();
        // The window may close during either await, and its buttons must not be touched then.
        if (!IsDestroyed)
            RefreshAllItems(m_CanCheckIn);
    }

    private void RefreshAllItems(CanCheckInDTO state)
    {
        // CheckInDays counts the claimed days and is thus the index of the next one: with 2,
        // indices 0 and 1 are claimed, 2 is open if CanCheckIn, and the rest are locked.
        for (var i = 0; i < Math.Min(m_CheckInList.Count, m_DayButtons.Length); i++)
        {
            m_DayButtons[i].Owner.Active = true;
            m_DayButtons[i].Get<CheckInDay>()!.Show(
                m_CheckInList[i].Bonus, isClaimed: i < state.CheckInDays, isOpen: i == state.CheckInDays && state.CanCheckIn);
        }
    }
}

/// <summary>One of the seven days, with its rewards: claimed, open today, or locked.</summary>
public sealed class CheckInDay : Component
{
    /// <summary>The picture over a day that can't be claimed.</summary>
    public Image Mask = null!;

    public SceneObject Lock = null!;
    public SceneObject Already = null!;
    public BonusItemUI[] Bonuses = null!;

    public void Show(string? bonus, bool isClaimed, bool isOpen)
    {
        Mask.Owner.Active = true;
        // Only an open day is bare: a claimed one has the mask and Already, a locked one the mask
        // and Lock.
        Mask.Enabled = !isOpen;
        Already.Active = isClaimed;
        Lock.Active = !isClaimed && !isOpen;
        Bonuses.Show(bonus);
    }
}
