/*
 * Shows a floor or a dungeon inside a window, with a button that starts the fight or unlocks the
 * dungeon. Each public Show fills the same title, lists and cost and replaces the button's click,
 * so the last call decides what the button does. ShowOpenText switches one place between a floor's
 * news and a dungeon's first reward. Fights run through FloorFight and FarmFight, and callbacks
 * given to FarmFight bring the view up to date after an unlock or a victory.
 */
namespace QinglanValley;

/// <summary>A floor of the main road or a dungeon: who waits there, what a victory brings, and the button that starts the fight.</summary>
public sealed class InfiniteBattleDetailWidget : UIWindowWidget
{
    public Label m_TitleText = null!;
    public Label m_DetailText = null!;
    public Label m_CostText = null!;
    public RectTransform m_EnemyRoot = null!;
    public Label m_RewardText = null!;
    public RectTransform m_RewardRoot = null!;
    public Button m_StartBattleButton = null!;
    public Label m_OpenTextTitle = null!;
    public Label m_OpenText = null!;
    public SceneObject m_FirstBonusFrame = null!;

    /// <summary>In the frame: the rewards themselves, and what lies over them once they are taken.</summary>
    public RectTransform FloorBonus { get; set; } = null!;
    public SceneObject Cover { get; set; } = null!;

    public void Show(InfiniteAreaBean area, InfiniteFloorBean floor)
    {
        ShowOpenText(true);
        m_TitleText.Text = BattleDetails.TitleOf(area, floor);
        m_OpenText.Text = Opens(floor);
        m_CostText.Text = "";
        BattleDetails.ShowEnemies(m_EnemyRoot, floor.GetBattleKeys());
        BattleDetails.ShowRewards(m_RewardRoot, floor.FinalBonus);
        m_StartBattleButton.Interactable = FloorFight.CanStart(floor);
        // With the player on floor 5 and outside the editor, floor 4 reads 已通关, 5 reads 挑战, and 6
        // reads 挑战 on a disabled button.
        m_StartBattleButton.Label!.Text = FloorFight.IsWon(floor) && !m_StartBattleButton.Interactable ? "已通关" : "挑战";
        m_StartBattleButton.Clicked = () => StartBattle(floor);
    }

    public void Show(FarmFieldBean farm)
    {
        ShowOpenText(false);
        m_TitleText.Text = farm.showname ?? "";
        BattleDetails.ShowEnemies(m_EnemyRoot, farm.GetBattleKeys());
        m_RewardText.Text = "通关奖励";
        BattleDetails.ShowRewards(m_RewardRoot, farm.bonus);
        BattleDetails.ShowRewards(FloorBonus, farm.firstbonus);
        var data = GameHostApiCtrl.Current?.Root;
        Cover.Active = data?.FirstPassFarmBoss.Contains(farm.id!) ?? false;

        // The click handler below keeps this value from the time of showing, so an unlock must
        // call Show again to turn the button into a fight.
        var isUnlocked = data?.UnLockedFarmBoss.Contains(farm.id!) ?? false;
        m_CostText.Text = isUnlocked ? "" : $"解锁消耗钥匙碎片：{farm.unlockKeyPieces}";
        m_StartBattleButton.Label!.Text = isUnlocked ? "挑战" : "解锁";
        // A floor shown before may have left the button disabled.
        m_StartBattleButton.Interactable = true;
        m_StartBattleButton.Clicked = () =>
        {
            if (!isUnlocked)
                OnClickUnlockBoss(farm);
            else if (FarmFight.CheckTickets(farm))
                StartFarmBattle(farm);
        };
    }

    public void StartBattle(InfiniteFloorBean floor) => new FloorFight(floor, isStory: true).Start();

    /// <summary>
    /// Show doesn't run again after a victory, so the cover is laid over the first reward here, if
    /// it still exists by then.
    /// </summary>
    public void StartFarmBattle(FarmFieldBean farm) => FarmFight.Start(farm, won: () => Cover.Alive()?.Active = true);

    public void OnClickUnlockBoss(FarmFieldBean farm) => FarmFight.OfferUnlock(farm, unlocked: () =>
    {
        UITools.ShowConfirmBox("解锁成功");
        // The view may have closed before the unlock was answered.
        if (!this.IsGone())
            Show(farm);
    });

    /// <summary>What a floor opens and what a dungeon gives at first share one place.</summary>
    private void ShowOpenText(bool isShown)
    {
        m_OpenTextTitle.Owner.Active = m_OpenText.Owner.Active = isShown;
        m_FirstBonusFrame.Active = !isShown;
    }

    private static string Opens(InfiniteFloorBean floor)
    {
        var lines = new List<string>();
        // The road pays what the floor before the player is worth.
        var next = InfiniteFloorBean.Get((FloorFight.IdOf(floor) + 1).ToString(CultureInfo.InvariantCulture));
        // Going from 100 to 120 gives 100->120; an equal income or a missing next floor gives no
        // line.
        if (next is not null && next.IdleMoneyPerHour != floor.IdleMoneyPerHour)
            lines.Add($"·金钱收益：{floor.IdleMoneyPerHour}->{next.IdleMoneyPerHour}/每小时");
        if (!string.IsNullOrEmpty(floor.OpenDesc))
            lines.Add(floor.OpenDesc);
        if (FarmFieldBean.Get(floor.ShowFarmBoss) is { } found)
            lines.Add("开放副本：" + found.showname);
        if (FarmFieldBean.Get(floor.UnlockFarmBoss) is { } opened)
            lines.Add("解锁副本：" + opened.showname);
        return lines.Count == 0 ? "·无" : string.Join('\n', lines);
    }
}
