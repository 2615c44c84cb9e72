namespace QinglanValley;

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
