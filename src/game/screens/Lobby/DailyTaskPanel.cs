namespace QinglanValley;

/// <summary>What can be done each day, and what it brings.</summary>
public sealed class DailyTaskPanel : UIWindow
{
    private const string _dailyTaskItemPath = "Assets/BuildSource/Prefabs/UI/Items/DailyTaskItem.prefab";

    public Transform m_TaskListRoot = null!;

    private List<DailyTaskNode> m_DailyTasks = [];

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    protected override void OnSpawn()
    {
        m_TaskListRoot.ClearChildren();
        UITools.BlockUIConnectTask(UpdateAll);
    }

    protected override void OnDespawn() => EventManager.Send(ClientEventID.OnCheckRedDot);

    public void OnCollectClick(string id) => UITools.BlockUIConnectTask(async () =>
    {
        var reply = await GameHostApiCtrl.Current!.CollectDailyTaskBonus(id);
        await UpdateAll();
        if (reply.RetCode != CommonRetCode.Success)
        {
            UITools.DisplayPopInfo(reply.Msg, PopKind.Refusal);
            return;
        }
        AudioManager.Instance?.PlayEffect("ui/bonus.ogg");
        UITools.DisplayPopInfo("领取成功！", PopKind.Success);
    });

    private async Task UpdateAll()
    {
        m_DailyTasks = await GameHostApiCtrl.Current!.GetAllDailyTask();
        if (!IsDestroyed)
            RefreshPanel(GameHostApiCtrl.Current!.Root!);
    }

    private void RefreshPanel(GameData player)
    {
        // What was collected changes its row; the others stay as they are.
        var rows = m_TaskListRoot.Owner.AllBelow<DailyTaskItem>();
        var isNew = rows.Count != m_DailyTasks.Count;
        if (isNew)
        {
            m_TaskListRoot.ClearChildren();
            rows = m_DailyTasks.ConvertAll(_ => UIManager.CreatePrefabInstance<DailyTaskItem>(_dailyTaskItemPath, m_TaskListRoot)!);
        }
        foreach (var (row, task) in rows.Zip(m_DailyTasks))
            row.Show(task, player.DailyFlags, OnCollectClick);
        if (isNew)
            m_TaskListRoot.Owner.Get<FadeInChildrenHelper>()?.BeginFadeIn();
    }
}
