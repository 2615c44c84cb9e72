/*
 * Shows the road's areas or the unlocked dungeon groups as tabs, and the floors or fights of the
 * chosen tab as places along a winding road. A tab that turns on redraws the road, and a place
 * that turns on fills the detail widget; the code sets IsOn itself to start this chain. OnSpawn
 * wires the buttons, then clicks the tower's own. ShowTower also sets _selFloor, whose hourly rate
 * the money display needs, and the money is asked for again after battles and after gathering.
 */
namespace QinglanValley;

/// <summary>The main road, floor after floor, with the money that gathers on it; on a second page the dungeons that it opened.</summary>
public sealed class InfiniteTowerPanel : UIWindow
{
    private static readonly Color activeTab = new(1, 0.92156863f, 0.015686275f), otherTab = Color.White;

    public Button m_BackButton = null!;
    public Button m_InfinityTowerButton = null!;
    public Button m_FarmButton = null!;
    public RectTransform m_AreaRoot = null!;
    public RectTransform m_BattleRoot = null!;
    public Image m_MapBG = null!;
    public InfiniteBattleDetailWidget m_BattleDetailWidget = null!;
    public Label m_GoldPerHourTxt = null!;
    public Slider m_Slider = null!;
    public Label m_SliderText = null!;
    public Button m_SliderInfoButton = null!;
    public Button m_GatherButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;

    /// <summary>The patterns of an area's or a group's tab, and of a place on the road.</summary>
    public SceneObject AreaTab { get; set; } = null!;
    public SceneObject Place { get; set; } = null!;

    /// <summary>The floor on which the player stands; beyond the last area, the last of all.</summary>
    private InfiniteFloorBean? _selFloor;

    public override bool IsFullScreen => true;

    /// <summary>
    /// Needs a connected host with its data loaded; without them every use throws.
    /// </summary>
    private static GameData Data => GameHostApiCtrl.Current!.Root!;

    protected override void RegisterEvent()
    {
        // A tower battle may move the player on, so the tabs, road and _selFloor are all built
        // anew, which also leads back to the tower page. A dungeon battle only needs the money.
        AddUIEvent<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, (_, _, _, _) => ShowTower());
        AddUIEvent<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnFarmBattleFinish, (_, _, _, _) => RefreshIdleMoney());
    }

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        m_GatherButton.Clicked = OnGatherClick;
        m_SliderInfoButton.Clicked = () => UITools.ShowHintMessage("金钱收益", m_GoldPerHourTxt.Text);
        RegisterWidget(m_StatusBarWidget);
        RegisterWidget(m_BattleDetailWidget);
        m_StatusBarWidget.BindChallengeTicketBar(GameHostApiCtrl.Current!);
        // Key pieces count elsewhere.
        m_StatusBarWidget.m_StatusBarItems[1].Owner.Active = false;
        m_InfinityTowerButton.Clicked = ShowTower;
        m_FarmButton.Clicked = ShowFarms;
        // Comes last because the click runs ShowTower, which needs the handler and the widgets
        // above.
        m_InfinityTowerButton.Click();
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_infinite_tower");

    private void ShowTower()
    {
        ShowPage(m_InfinityTowerButton);
        // Past the last area, Get finds nothing and the area before is shown. If the last id is 10
        // and the index 11, area 10 is shown and its last floor sets the money rate.
        var here = InfiniteAreaBean.Get(Text(Data.InfiniteAreaIndex));
        var shown = here ?? InfiniteAreaBean.Get(Text(Data.InfiniteAreaIndex - 1));
        _selFloor = here is null ? shown?.Floors?.LastOrDefault() : here.GetFloorByAreaIndex(Data.InfiniteFloorIndex);

        m_AreaRoot.ClearChildren();
        foreach (var area in ConfigTable.GetAll<InfiniteAreaBean>())
        {
            // Players see the areas up to their own; the editor lists them all. AddTab has set the
            // handler before IsOn is assigned, so the tab of the shown area draws its road.
            if (PlatformAware.IsEditor || int.Parse(area.Id!, CultureInfo.InvariantCulture) <= Data.InfiniteAreaIndex)
                AddTab(area.ShowName, () => ShowArea(area)).IsOn = area == shown;
        }
        FadeInAreas();
        RefreshIdleMoney();
    }

    private void ShowArea(InfiniteAreaBean area)
    {
        ShowMap(area.Icon);
        var current = Data.CurrentInfiniteTowerFloorId;
        var places = new List<InfiniteTowerFloorItem>();
        foreach (var floor in area.Floors ?? [])
        {
            var id = FloorFight.IdOf(floor);
            var place = AddPlace(Text(floor.AreaIndex), isWon: id < current, () => m_BattleDetailWidget.Show(area, floor));
            place.Boss.Active = floor.IsBossModel();
            // True when at least one of the three texts is filled: a floor with just
            // UnlockFarmBoss gets the mark. The floor on which the hero stands goes without it.
            place.Info.Active = id != current && (floor.ShowFarmBoss, floor.UnlockFarmBoss, floor.WinSetKeyValues) is not (null or "", null or "", null or "");
            place.Icon.Active = id == current;
            places.Add(place);
        }
        // No place has the hero when the area lies behind the player, so the last one is chosen.
        // An area without floors gives -1, which Choose ignores.
        var here = places.FindIndex(place => place.Icon.Active);
        Choose(places, here < 0 ? places.Count - 1 : here);
    }

    private void ShowFarms()
    {
        // Ids without a table entry drop out. The part before the first underscore makes the
        // group, so "a_1" and "a_2" share a tab, and groups keep the order in which their first
        // dungeon is listed.
        var groups = Data.UnLockedFarmBoss.Select(FarmFieldBean.Get).OfType<FarmFieldBean>().GroupBy(farm => farm.id!.Split('_')[0]).ToList();
        if (groups.Count == 0)
        {
            // With nothing unlocked, both lists are emptied and the map and details hidden.
            // ShowPage is skipped, so the tab colours stay as they were; the next ShowPage brings
            // the map back.
            m_AreaRoot.ClearChildren();
            m_BattleRoot.ClearChildren();
            ShowInfo(false);
            UITools.ShowConfirmBox($"请先{FarmGates.HowFarmOpens(ConfigTable.GetAll<FarmFieldBean>().First(farm => farm.Type == FarmType.Equip).id!)}，解锁第一个装备副本。");
            return;
        }
        ShowPage(m_FarmButton);
        m_AreaRoot.ClearChildren();
        var tabs = groups.ConvertAll(group => AddTab(NameParts(group.First())[0], () => ShowFarmArea([.. group])));
        FadeInAreas();
        // Set only after the tabs exist; it draws the first group's fights.
        tabs[0].IsOn = true;
    }

    private void ShowFarmArea(FarmFieldBean[] farms)
    {
        ShowMap(farms[0].icon);
        // Fights can be repeated as far as this page goes: none gets the won mark.
        var places = farms.Select(farm => AddPlace(NameParts(farm)[^1], isWon: false, () => m_BattleDetailWidget.Show(farm))).ToList();
        // The hero walks to the fight that is chosen.
        places.ForEach(place => place.Button.Mark = place.Icon);
        // The last in the order of the unlocked list is chosen.
        Choose(places, places.Count - 1);
    }

    /// <summary>"藏书楼·夹墙": the group and the place in it.</summary>
    private static string[] NameParts(FarmFieldBean farm) => (farm.showname ?? "").Split('·', 2);

    private void ShowPage(Button tab)
    {
        ShowInfo(true);
        m_InfinityTowerButton.Label!.Color = tab == m_InfinityTowerButton ? activeTab : otherTab;
        m_FarmButton.Label!.Color = tab == m_FarmButton ? activeTab : otherTab;
    }

    private void ShowInfo(bool isShown) => m_MapBG.Owner.Active = m_BattleDetailWidget.Owner.Active = isShown;

    private void ShowMap(string? icon)
    {
        // Clears the old road before the caller adds new places; otherwise the places of two tabs
        // would mix.
        m_BattleRoot.ClearChildren();
        m_MapBG.Sprite = Background(icon) ?? Background("farm1");
    }

    private static Sprite? Background(string? name) => World.Current.Assets.Get<Sprite>($"Assets/BuildSource/TempBG/{name}.png");

    private Toggle AddTab(string? name, Action chosen)
    {
        var tab = AreaTab.Instantiate(m_AreaRoot).Get<Toggle>()!;
        tab.Label!.Text = name ?? "";
        tab.Changed = isOn =>
        {
            // Turning off does nothing, since the tab that turns on replaces the road.
            if (isOn)
                chosen();
        };
        return tab;
    }

    private InfiniteTowerFloorItem AddPlace(string name, bool isWon, Action chosen)
    {
        var place = Place.Instantiate(m_BattleRoot).Get<InfiniteTowerFloorItem>()!;
        place.Show(name, isWon, chosen);
        return place;
    }

    /// <summary>Chooses a place of the road and brings it into the middle.</summary>
    private void Choose(List<InfiniteTowerFloorItem> places, int index)
    {
        if (index < 0)
            return;
        // Each place needs its index and whether it is the last, so this waits until the whole
        // list is built.
        for (var i = 0; i < places.Count; i++)
            places[i].Stand(i, isLast: i == places.Count - 1);
        places[index].Button.IsOn = true;
        // Shifts the road left by one width per place: index 3 at width 200 gives -600.
        m_BattleRoot.LocalPosition = new(-index * places[0].Rect.Width, 0, 0);
    }

    private void FadeInAreas() => m_AreaRoot.Owner.GetOrAdd<FadeInChildrenHelper>().BeginFadeIn();

    private void RefreshIdleMoney() => UITools.BlockUIConnectTask(async () =>
    {
        await GameHostApiCtrl.Current!.CalcIdleMoney();
        // The panel may have been closed while the host was answering.
        if (!this.IsGone())
            ShowIdleMoney();
    });

    private void ShowIdleMoney()
    {
        // Without a floor the rate is 0, and so is the room.
        var (money, rate) = (Data.InfiniteIdleMoney, _selFloor?.IdleMoneyPerHour ?? 0);
        var room = rate * KeyValuesBean.GetInt("idle_hours");
        var pool = $"金钱池：{money}/{room}";
        // Money accrues at the full hour by this text: at minute 45 it says 15, at minute 0 it
        // says 60. The pool turns green from 1 on.
        m_GoldPerHourTxt.Text = $"{(money < 1 ? pool : $"<color=green>{pool}</color>")}\r\n每小时金钱：{rate}/小时\r\n距下次累积金钱还有{60 - DateTime.UtcNow.Minute}分钟";
        // The check for 0 avoids a division by zero, and the cast keeps the fraction: 100 of 400
        // gives 0.25, shown as 25%.
        m_Slider.Value = room == 0 ? 0 : (float)money / room;
        m_SliderText.Text = string.Create(CultureInfo.InvariantCulture, $"{m_Slider.Value * 100:F0}%");
        m_GatherButton.GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(money > 0);
    }

    private void OnGatherClick()
    {
        if (Data.InfiniteIdleMoney == 0)
        {
            UITools.DisplayPopInfo("当前没有可收集的金钱");
            return;
        }
        UITools.BlockUIConnectTask(async () =>
        {
            var money = await GameHostApiCtrl.Current!.GatherIdleMoney();
            // The pool is asked for again when the reward panel closes.
            if (BonusHelper.ConvertToShowInfo($"money:{money}") is { } reward)
                UITools.ShowBonusPanel([reward], closed: RefreshIdleMoney);
        });
    }

    /// <summary>
    /// Ids in the tables are text, so numbers are written the same way in every culture.
    /// </summary>
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A place on the road: a floor, or a fight of a dungeon.</summary>
public sealed class InfiniteTowerFloorItem : Component
{
    private const float HopHeight = 40, HopSeconds = 1;

    public Toggle Button { get; set; } = null!;
    public Label Text { get; set; } = null!;

    /// <summary>Won already. While it is chosen it has its number.</summary>
    public SceneObject Finish { get; set; } = null!;

    public SceneObject Boss { get; set; } = null!;

    /// <summary>Winning it opens something.</summary>
    public SceneObject Info { get; set; } = null!;

    /// <summary>The hero, where he stands.</summary>
    public SceneObject Icon { get; set; } = null!;

    /// <summary>The way to the next place.</summary>
    public RectTransform Way { get; set; } = null!;

    /// <summary>The road goes up and down: how high it is at its n-th place.</summary>
    public static float HeightAt(int index) => 45 * MathF.Sin(index * 0.8f) + (index % 2 == 0 ? -26 : 26);

    public void Show(string name, bool isWon, Action chosen)
    {
        Text.Text = name;
        Finish.Active = isWon;
        Button.Changed = isOn =>
        {
            Finish.Active = isWon && !isOn;
            if (isOn)
                chosen();
        };
    }

    /// <summary>Puts it on the road.</summary>
    public void Stand(int index, bool isLast)
    {
        // The way runs from this place to the next, one width on. From place 0 it climbs from -26
        // to about 58.
        var (from, to) = (new Vector2(0, HeightAt(index)), new Vector2(Rect.Width, HeightAt(index + 1)));
        Button.Rect.AnchoredPosition = from;
        Way.Owner.Active = !isLast;
        var dots = Way.Children;
        // Keeps the dots in the middle of the way, clear of both places: three dots lie at 0.36,
        // 0.5 and 0.64 of it.
        for (var i = 0; i < dots.Count; i++)
            ((RectTransform)dots[i]).AnchoredPosition = Vector2.Lerp(from, to, 0.36f + 0.28f * i / (dots.Count - 1));
    }

    /// <summary>
    /// Relative to the height that the icon has at the start, so the hop fits wherever the pattern
    /// puts it.
    /// </summary>
    protected override void OnStart() => _ = Icon.Transform.LocalMoveYTo(Icon.Transform.LocalPosition.y + HopHeight, HopSeconds).With(Ease.Linear).Swing();
}
