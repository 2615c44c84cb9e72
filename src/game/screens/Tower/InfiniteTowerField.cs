/*
 * Binds one area's floors and dungeons to the items placed on its map and draws their marks from
 * the player's data. Bind keeps the area and runs Refresh; each finished tower battle runs Refresh
 * again on the area kept. Refresh hides every dungeon item first, then shows again those that the
 * floors call for. A click on an item opens the detail panel, or offers the unlock when the
 * dungeon is still locked.
 */
namespace QinglanValley;

/// <summary>An area of the main road on a map that an author laid out. Whoever shows it calls <see cref="Bind"/>.</summary>
public sealed class InfiniteTowerField : UIWindowWidget
{
    public string m_AreaId = "";

    /// <summary>One for each floor, in order.</summary>
    public List<InfiniteTowerBattleItem> m_BattleItems = null!;

    /// <summary>Dungeons, which show up as the player gets on.</summary>
    public List<InfiniteTowerBattleItem> m_BossBattleItems = null!;

    private InfiniteAreaBean? _bean;

    /// <summary>
    /// Pairs by position and stops at the shorter list, so a surplus item or floor is passed over
    /// without a message. Empty until an area is set.
    /// </summary>
    private IEnumerable<(InfiniteTowerBattleItem Item, InfiniteFloorBean Floor)> Floors => m_BattleItems.Zip(_bean?.Floors ?? []);

    public void Bind(InfiniteAreaBean area)
    {
        _bean = area;
        if (m_AreaId == area.Id)
            Refresh();
        else
            UITools.DisplayPopInfo("数据错误");
    }

    public void Refresh()
    {
        if (_bean is null || GameHostApiCtrl.Current?.Root is not { } data)
            return;
        // Has to run before the loop over the floors: it hides every dungeon, and Reveal then
        // shows some again. The other way round, none would stay visible.
        foreach (var item in m_BossBattleItems)
        {
            if (FarmFieldBean.Get(item.m_FloorId) is { } farm)
                item.Bind(farm);
            item.SetStatus(false);
            item.Owner.Active = false;
            item.SetAlready(false);
            if (data.UnLockedFarmBoss.Contains(item.m_FloorId))
                item.SetPass(true);
        }
        var current = data.CurrentInfiniteTowerFloorId;
        // With current at 12, floor 11 gets the passed mark, 12 the hopping one and 13 neither.
        foreach (var (item, floor) in Floors)
        {
            var id = FloorFight.IdOf(floor);
            item.Bind(_bean, floor);
            item.SetStatus(id == current);
            item.SetAlready(id < current);
            // A floor's ShowFarmBoss appears once the floor is passed, while its UnlockFarmBoss
            // appears as soon as the player's data lists it, wherever he stands.
            if (id < current)
                Reveal(floor.ShowFarmBoss);
            if (data.UnLockedFarmBoss.Contains(floor.UnlockFarmBoss ?? ""))
                Reveal(floor.UnlockFarmBoss);
        }
    }

    /// <summary>For authors: writes down which floor each item stands for, and its name.</summary>
    public void SetBattleItemId()
    {
        ConfigTable.InitSync(null);
        _bean = InfiniteAreaBean.Get(m_AreaId);
        // Area "3" and AreaIndex 5 give the name "3-5". The id written here is the one that Bind
        // later compares with the floor's.
        foreach (var (item, floor) in Floors)
            (item.m_FloorId, item.m_NameText.Text) = (floor.Id!, $"{m_AreaId}-{floor.AreaIndex}");
        foreach (var item in m_BossBattleItems)
            item.m_NameText.Text = FarmFieldBean.Get(item.m_FloorId)?.showname ?? "";
    }

    protected override void OnSpawn() =>
        AddUIEvent<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, (_, _, _, _) => Refresh());

    private void Reveal(string? farm)
    {
        if (string.IsNullOrEmpty(farm))
            return;
        // Only the first item with this id is shown.
        if (m_BossBattleItems.Find(item => item.m_FloorId == farm) is { } found)
            found.Owner.Active = true;
        else
            EngineConsole.Error($"未找到副本Key为{farm}的item");
    }
}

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
        // On a mismatch the click handler stays what it was, so the item doesn't open a floor it
        // wasn't laid out for.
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
        // Asked at the click and not in Bind, so a dungeon unlocked since then opens at once.
        // Without player data it counts as locked.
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
        // The two marks exclude each other: unlocking takes the first away.
        m_AlreadyImage.Owner.Active = !hasUnlocked;
        m_HasUnlock.Owner.Active = hasUnlocked;
    }

    private static void Open(FarmFieldBean farm) => UIManager.Instance.ShowWindow<InfiniteBattleDetailPanel>()?.Show(farm);
}
