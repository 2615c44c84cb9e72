namespace QinglanValley;

/// <summary>A floor or a dungeon on a map that an author laid out. A click opens it.</summary>
public sealed class InfiniteTowerBattleItem : UIWindowWidget
{
    private const float HopTop = 71.5f, HopSeconds = 1;

    /// <summary>The floor's id, or the dungeon's.</summary>
    public string m_FloorId = "";

    public Label m_NameText = null!;
    public Button m_Button = null!;
    public Image m_CurImage = null!;
    public Image m_AlreadyImage = null!;
    public Image m_HasUnlock = null!;

    private Tween hop;

    public void Bind(InfiniteAreaBean area, InfiniteFloorBean floor)
    {
        if (m_FloorId == floor.Id)
            m_Button.Clicked = () => UIManager.Instance.ShowWindow<InfiniteBattleDetailPanel>()?.Show(area, floor);
        else
            EngineConsole.Error("FloorId不一致");
    }

    public void Bind(FarmFieldBean farm)
    {
        m_NameText.Text = farm.showname ?? "";
        m_Button.Clicked = () => OnClickFarmBossItem(farm);
    }

    public void OnClickFarmBossItem(FarmFieldBean farm)
    {
        if (GameHostApiCtrl.Current?.Root?.UnLockedFarmBoss.Contains(farm.id!) ?? false)
            Open(farm);
        else
            FarmFight.OfferUnlock(farm, unlocked: () => Open(farm));
    }

    /// <summary>The player stands here.</summary>
    public void SetStatus(bool isCurrent)
    {
        m_CurImage.Owner.Active = isCurrent;
        // Begun anew from halfway, it would hop lower each time.
        if (!hop.IsPlaying)
            hop = m_CurImage.Transform.LocalMoveYTo(HopTop, HopSeconds).Swing();
    }

    public void SetAlready(bool isPassed) => m_AlreadyImage.Owner.Active = isPassed;

    public void SetPass(bool hasUnlocked)
    {
        m_AlreadyImage.Owner.Active = !hasUnlocked;
        m_HasUnlock.Owner.Active = hasUnlocked;
    }

    private static void Open(FarmFieldBean farm) => UIManager.Instance.ShowWindow<InfiniteBattleDetailPanel>()?.Show(farm);
}
