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

/// <summary>A task of the day in the list: how far it is, its rewards, and the button that collects them.</summary>
public sealed class DailyTaskItem : Component
{
    public Label DescText = null!;
    public Label ProgressText = null!;
    public Button CollectButton = null!;

    /// <summary>Rewards beyond them aren't shown.</summary>
    public BonusItemUI[] Bonuses = null!;

    /// <param name="flags">The player's of this day.</param>
    /// <param name="collect">Takes the task's id.</param>
    public void Show(DailyTaskNode task, SaveableIntDictionary flags, Action<string> collect)
    {
        DescText.Text = task.Desc ?? "";
        ProgressText.Text = task.ProgressString(flags);
        Bonuses.Show(task.Bonus);

        var (text, canCollect) =
            !task.IsCompleted(flags) ? ("<color=grey>未完成</color>", false) :
            task.HasCollected(flags) ? ("<color=yellow>已领取</color>", false) : ("<color=green>领取</color>", true);
        CollectButton.Label!.Text = text;
        CollectButton.Interactable = canCollect;
        CollectButton.Clicked = canCollect ? () => collect(task.Id!) : null;
    }
}

/// <summary>Places for rewards in a template, of which some may stay empty.</summary>
internal static class BonusItems
{
    /// <param name="bonus">One reward a line.</param>
    public static void Show(this IReadOnlyList<BonusItemUI> places, string? bonus)
    {
        var rewards = BonusHelper.ConvertToShowInfoList(bonus);
        for (var i = 0; i < places.Count; i++)
        {
            places[i].Owner.Active = i < rewards.Count;
            if (i < rewards.Count)
                places[i].BindInstance(rewards[i]);
        }
    }
}
