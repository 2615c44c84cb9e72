/*
 * Shows a floor or a dungeon in a dialog, with its opponents, its rewards and a start button. Both
 * public Show methods leave the common parts to the private one, then set the cost and what the
 * button does. The button closes the dialog before FloorFight or FarmFight takes over.
 */
namespace QinglanValley;

/// <summary>A floor of the main road or a dungeon, as a dialog.</summary>
public sealed class InfiniteBattleDetailPanel : UIWindow
{
    private static readonly Color enough = Color.Parse("#241D22"), tooFew = Color.Parse("#C43A2A");

    public Label m_TitleText = null!;
    public Label m_DetailText = null!;
    public Label m_CostText = null!;
    public RectTransform m_EnemyRoot = null!;
    public Label m_RewardText = null!;
    public RectTransform m_RewardRoot = null!;
    public Button m_StartBattleButton = null!;
    public Button m_BackButton = null!;

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    public void Show(InfiniteAreaBean area, InfiniteFloorBean floor)
    {
        Show(BattleDetails.TitleOf(area, floor), floor.GetBattleKeys(), floor.FinalBonus);
        m_CostText.Text = "";
        m_StartBattleButton.Interactable = FloorFight.CanStart(floor);
        m_StartBattleButton.Clicked = () =>
        {
            Close();
            StartBattle(floor);
        };
    }

    public void Show(FarmFieldBean farm)
    {
        Show(farm.showname ?? "", farm.GetBattleKeys(), farm.bonus);
        m_CostText.Text = $"消耗挑战券：{farm.ticketcount}";
        // Holding exactly the price is enough: 3 tickets pay for a dungeon that costs 3.
        m_CostText.Color = FarmFight.HasTickets(farm) ? enough : tooFew;
        m_StartBattleButton.Interactable = true;
        m_StartBattleButton.Clicked = () =>
        {
            // Checked before closing, so that a player with too few tickets keeps the dialog.
            if (!FarmFight.CheckTickets(farm))
                return;
            Close();
            StartFarmBattle(farm);
        };
    }

    /// <summary>
    /// Without the story, FloorFight runs no win or lose script and leaves out the floor's
    /// OpenDesc.
    /// </summary>
    public void StartBattle(InfiniteFloorBean floor) => new FloorFight(floor, isStory: false).Start();

    public void StartFarmBattle(FarmFieldBean farm) => FarmFight.Start(farm);

    protected override void OnSpawn() => m_BackButton.Clicked = Close;

    private void Show(string title, RoleConfig[] enemies, string? rewards)
    {
        m_TitleText.Text = title;
        m_RewardText.Text = "通关奖励";
        BattleDetails.ShowEnemies(m_EnemyRoot, enemies);
        BattleDetails.ShowRewards(m_RewardRoot, rewards);
    }
}
