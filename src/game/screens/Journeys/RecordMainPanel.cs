using QinglanValley;

namespace RV58.Roguelike;

/// <summary>All journeys that there are. The player opens one, chooses what goes along, and sets out.</summary>
public sealed class RecordMainPanel : UIWindow
{
    private const string Broken = "已损坏卡牌";

    private static readonly Color met = Color.Parse("#2B6E63"), unmet = Color.Parse("#A3301F");

    public Button m_CloseBtn = null!;
    public Label m_RecordName = null!;
    public Label m_RecordDesc = null!;
    public Image m_rolePic = null!;
    public SceneObject m_UnlockInfoObj = null!;
    public Label m_UnlockInfo = null!;

    /// <summary>Before the condition, until it is met and then. Older windows of mods have no place for the tick.</summary>
    public SceneObject? Padlock { get; set; }
    public SceneObject? Tick { get; set; }

    public Button m_PlayButton = null!;
    public Button m_DeleteButton = null!;

    /// <summary>One tab for each journey.</summary>
    public Transform m_RecordContent = null!;
    public Toggle RecordTab { get; set; } = null!;

    public Button m_ShopButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public Image m_MoneySlider = null!;
    public Label m_MoneyText = null!;

    // What goes along on the journey, and what it can bring.
    public RecordCardUI m_PresetCard = null!;
    public RecordCardUI m_CustomeCard1 = null!;
    public RecordCardUI m_CustomeCard2 = null!;
    public Transform m_EnhancementContent = null!;
    public Label m_EnhancementPoint = null!;
    public RecordEnhancementUI m_EnhancementItemPrefab = null!;
    public Transform m_AchievementContent = null!;
    public RecordAchievementUI m_AchievementItemPrefab = null!;

    /// <summary>All skills of the player, to choose one from. A click beside them closes it.</summary>
    public Button m_SelectCardSubPanel = null!;
    public Transform m_SelectCardContent = null!;
    public RecordCardUI m_CardItemPrefab = null!;

    private readonly RoguelikeLogic _logic = RoguelikeLogic.Instance;
    private readonly Dictionary<string, Toggle> tabs = [];

    /// <summary>The skills that the player takes along, by their places: 1 and 2.</summary>
    private readonly Dictionary<int, GamecardInstance> _currentSelectCardDict = [];

    private readonly List<RoguelikeEnhancement> _currentSelectEnhancementList = [];
    private string _currentRecordKey = "";
    private int _point;

    public override bool IsFullScreen => true;

    public GameHostApi Api => GameHostApiCtrl.Current!;

    private GameData Player => Api.Root!;

    public void Show()
    {
        _logic.InitGame();
        m_RecordContent.ClearChildren();
        tabs.Clear();
        foreach (var record in ConfigTable.GetAll<RecordBean>())
        {
            var tab = tabs[record.key!] = RecordTab.Instantiate(m_RecordContent);
            tab.Label!.Text = record.showname ?? "";
            tab.BindToggle(isOn =>
            {
                if (isOn)
                    ShowRecord(record);
            });
        }
        ShowLocks();
        m_RecordContent.Owner.Get<FadeInChildrenHelper>()?.BeginFadeIn();
        m_CloseBtn.BindButton(Close);
        RefreshMoneyInfo();
        // Whoever is on his way sees that first.
        Choose(RoguelikeLogic.Data.CurrentRecordKey is { Length: > 0 } current && tabs.ContainsKey(current) ? current : tabs.Keys.First());
    }

    /// <summary>What the player has, and what is left of the money that journeys bring in a day.</summary>
    public void RefreshMoneyInfo()
    {
        // The first of this money comes with the first journey; nobody could tell of it before.
        m_StatusBarWidget.BindBar(Api, ["钥匙碎片", "RogueLike货币"]);
        var most = KeyValuesBean.GetInt("rogue_daily");
        var left = most - Player.GetDailyFlag("RoguelikeDailyMoney");
        m_MoneySlider.Amount = left < 1 ? 0 : (float)left / most;
        m_MoneyText.Text = left < 1 ? "已获取所有金币" : $"剩余金币:{left}";
    }

    public void ShowRecord(RecordBean record)
    {
        _currentRecordKey = record.key!;
        m_EnhancementContent.BeginAtTop();
        m_AchievementContent.BeginAtTop();
        (m_RecordName.Text, m_RecordDesc.Text) = (record.showname ?? "", record.desc ?? "");
        m_rolePic.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/CardCover/{record.rolepic}.png");
        var playing = RoguelikeLogic.IsRoguelikePlaying(record.key!);
        ShowWayIn(record, playing);
        ShowCards(record, isShown: playing != 1);
        ShowAchievement();
        if (playing == 1)
            HideEnhancements();
        else
            ShowEnhancement();
    }

    public async Task UnlockRecord(RecordBean record)
    {
        if (Player.KeyPiece < record.needkeypiece)
        {
            UITools.DisplayPopInfo("钥匙碎片不足，请在弈台残局中获得。", PopKind.Refusal);
            return;
        }
        if (!await Api.UnlockRecord(record.key!))
        {
            UITools.DisplayPopInfo("解锁失败", PopKind.Refusal);
            return;
        }
        ShowLocks();
        ShowRecord(record);
    }

    public void OnPlayButtonClick(RecordBean record)
    {
        _logic.Start(_currentRecordKey, ChosenCards(record), _currentSelectEnhancementList);
        if (UIManager.Instance.ShowWindow<RoguelikeMainPanel>() is not { } map)
            return;
        map._Record = record;
        map.Show();
        map.SetCloseCallback(() =>
        {
            if (IsDestroyed)
                return;
            ShowRecord(record);
            RefreshMoneyInfo();
            Tell();
        });
    }

    protected override void OnSpawn()
    {
        RegisterWidget(m_StatusBarWidget);
        m_ShopButton.BindButton(static () => UIManager.Instance.ShowWindow<ShopPanel>()?.Show(["行侠商店"]));
        Show();
    }

    protected override void OnStart() => Tell();

    /// <summary>Somebody sees the player off, or waits to hear how a journey has ended.</summary>
    private static void Tell() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_xingxia");

    private void Choose(string recordKey)
    {
        if (tabs[recordKey].IsOn)
            ShowRecord(ConfigTable.Get<RecordBean>(recordKey)!);
        else
            tabs[recordKey].IsOn = true;
    }

    private void ShowLocks()
    {
        foreach (var (key, tab) in tabs)
            if (tab.Owner.Find("Lock") is { } padlock)
                padlock.Active = !RoguelikeLogic.Data.UnlockRecord.Contains(key);
    }

    /// <summary>The red button, and what stands over it.</summary>
    /// <param name="playing">1 when the player is on this journey, 2 when he is on another.</param>
    private void ShowWayIn(RecordBean record, int playing)
    {
        var isOpen = RoguelikeLogic.Data.UnlockRecord.Contains(record.key!);
        var floor = string.IsNullOrEmpty(record.condition) ? null : InfiniteAreaBean.GetFloor(record.condition);
        var isNear = floor is null || RunText.Int(floor.Id!) < Player.CurrentInfiniteTowerFloorId;
        m_UnlockInfoObj.Active = !isOpen;
        m_UnlockInfo.Text = $"通关主线{floor?.AreaId}-{floor?.AreaIndex}{(record.needkeypiece < 1 ? "" : $" 消耗钥匙碎片:{record.needkeypiece}/{Player.KeyPiece}")}";
        var isMet = isNear && Player.KeyPiece >= record.needkeypiece;
        m_UnlockInfo.Color = isMet ? met : unmet;
        Padlock?.Active = !isMet;
        Tick?.Active = isMet;
        m_PlayButton.Owner.Active = isOpen || isNear;
        m_DeleteButton.Owner.Active = playing == 1;
        m_DeleteButton.BindButton(() => UITools.ShowMessageBox("是否放弃本次行侠？放弃后不能再继续。", () => UITools.BlockUIConnectTask(() => GiveUp(record)), null));
        m_PlayButton.Label!.Text = playing == 1 ? "继续游戏" : isOpen ? "开始游戏" : "解锁";
        m_PlayButton.BindButton(playing == 2 ? ShowCurrent : isOpen ? () => OnPlayButtonClick(record) : () => UITools.BlockUIConnectTask(() => UnlockRecord(record)));
    }

    private void ShowCurrent()
    {
        Choose(RoguelikeLogic.Data.CurrentRecordKey);
        UITools.DisplayPopInfo("其他行侠进行中,已为你自动跳转");
    }

    private async Task GiveUp(RecordBean record)
    {
        var run = FakeRoguelikeRuntimeData.LoadFromData(record.key!, Player)!;
        await _logic.SettleGame(run.Round - 1, RoguelikeFinishType.GiveUp);
        ShowRecord(record);
        RefreshMoneyInfo();
    }

    // What goes along on a journey, and what it can bring.

    /// <param name="index">1 or 2.</param>
    public void ShowCardSelect(int index, RecordBean record)
    {
        m_SelectCardSubPanel.Owner.Active = true;
        m_SelectCardContent.ClearChildren();
        m_SelectCardContent.BeginAtTop();
        foreach (var card in Player.GetAllUnlockSkillGameCards().Where(card => card.Key != Broken && card.type != RoguelikeCards.Role
            && !IsForbidden(record, card.Key) && _currentSelectCardDict.GetValueOrDefault(3 - index)?.Key != card.Key))
        {
            var item = m_CardItemPrefab.Instantiate(m_SelectCardContent);
            item.Owner.Name = card.Key;
            item.Show($"{card.showname} 等级：{Player.GetSkillByKey(card.Key)?.Level}", CardCovers.Skill(card.Key));
            var isPreset = record.PresetKey() == card.Key;
            item.m_LockCover!.Active = isPreset;
            item.Get<Button>()!.BindButton(isPreset ? null : () => OnCardItemClick(card, index));
        }
    }

    public void OnCardItemClick(GamecardInstance gamecard, int index)
    {
        _currentSelectCardDict[index] = gamecard;
        ShowCustomCard(index);
        HideCards();
    }

    public void ShowEnhancement()
    {
        _currentSelectEnhancementList.Clear();
        _point = RoguelikeLogic.GetPointsCount(_currentRecordKey);
        ShowPoints();
        m_EnhancementContent.ClearChildren();
        foreach (var enhancement in ConfigTable.Get<RecordBean>(_currentRecordKey)?.enhancements ?? [])
            m_EnhancementItemPrefab.Instantiate(m_EnhancementContent).Show(enhancement, mark => OnEnhancementItemClick(enhancement, mark));
    }

    /// <summary>Hides the enhancements, which help at the start only.</summary>
    private void HideEnhancements()
    {
        m_EnhancementContent.ClearChildren();
        m_EnhancementPoint.Text = "";
    }

    /// <summary>Chooses it, if the player can, or leaves it out again.</summary>
    /// <param name="callback">Gets whether it is chosen now.</param>
    public void OnEnhancementItemClick(RoguelikeEnhancement enhancement, Action<bool>? callback)
    {
        var isChosen = !_currentSelectEnhancementList.Remove(enhancement);
        if (isChosen && _point < enhancement.cost)
            return;
        if (isChosen)
            _currentSelectEnhancementList.Add(enhancement);
        _point += isChosen ? -enhancement.cost : enhancement.cost;
        ShowPoints();
        callback?.Invoke(isChosen);
    }

    public void ShowAchievement()
    {
        m_AchievementContent.ClearChildren();
        foreach (var achievement in ConfigTable.Get<RecordBean>(_currentRecordKey)?.achievements ?? [])
            m_AchievementItemPrefab.Instantiate(m_AchievementContent).Show(achievement, RoguelikeLogic.Data.Achievement.ContainsKey($"{_currentRecordKey}_{achievement.id}"));
    }

    private static bool IsForbidden(RecordBean record, string key) => (record.forbiddencards ?? "").Split('\n').Contains(key);

    /// <summary>Until the player chooses, the first skills of his formation that may come along.</summary>
    private void FillPlaces(RecordBean record)
    {
        foreach (var index in (int[])[1, 2])
        {
            if (_currentSelectCardDict.ContainsKey(index))
                continue;
            var other = _currentSelectCardDict.GetValueOrDefault(3 - index)?.Key;
            var key = Array.Find(Player.GetDeckSkillCards(Player.SelectedTeamIndex), key => key != other && key != record.PresetKey() && !IsForbidden(record, key));
            if (key is not null && Player.GetGameCardByKey(key) is { } card)
                _currentSelectCardDict[index] = card;
        }
    }

    /// <param name="isShown">Nothing can be chosen any more on the way.</param>
    private void ShowCards(RecordBean record, bool isShown)
    {
        HideCards();
        var key = record.PresetKey();
        var isRole = BattleAssetLoader.Has<RoleAsset>(key);
        var name = isRole ? BattleAssetLoader.Get<RoleAsset>(key)!.Name : BattleAssetLoader.Get<CardAsset>(key)?.Name;
        m_PresetCard.Show($"{name}  等级：{record.PresetLevel()}", isRole ? CardCovers.Role(key) : CardCovers.Skill(key));
        foreach (var index in (int[])[1, 2])
        {
            // What went along on another journey may not be welcome here.
            if (_currentSelectCardDict.GetValueOrDefault(index) is { } custom && (IsForbidden(record, custom.Key) || custom.Key == key))
                _currentSelectCardDict.Remove(index);
        }
        FillPlaces(record);
        foreach (var index in (int[])[1, 2])
        {
            ShowCustomCard(index);
            SlotOf(index).Get<Button>()!.BindButton(() => ShowCardSelect(index, record));
        }
        m_PresetCard.Owner.Active = m_CustomeCard1.Owner.Active = m_CustomeCard2.Owner.Active = isShown;
    }

    private RecordCardUI SlotOf(int index) => index == 1 ? m_CustomeCard1 : m_CustomeCard2;

    private void ShowCustomCard(int index)
    {
        if (_currentSelectCardDict.GetValueOrDefault(index) is { } card)
            SlotOf(index).Show($"{card.showname}  等级：{Player.GetSkillByKey(card.Key)?.Level}", CardCovers.Skill(card.Key));
        else
            SlotOf(index).Show("自选武学", null);
    }

    private void ShowPoints() => m_EnhancementPoint.Text = $"剩余强化点数：{_point}";

    private void HideCards()
    {
        m_SelectCardSubPanel.Owner.Active = false;
        m_SelectCardSubPanel.BindButton(HideCards);
    }

    /// <summary>The journey's own card and the player's, with their levels.</summary>
    private IEnumerable<KeyValuePair<string, int>> ChosenCards(RecordBean record) =>
        [KeyValuePair.Create(record.PresetKey(), record.PresetLevel()), .. _currentSelectCardDict.OrderBy(static slot => slot.Key)
            .Select(slot => KeyValuePair.Create(slot.Value.Key, Player.GetSkillByKey(slot.Value.Key)?.Level ?? 1))];
}

/// <summary>A card that goes on a journey, or could.</summary>
public sealed class RecordCardUI : Component
{
    public Image m_Cover = null!;
    public Label m_Text = null!;

    /// <summary>Covers a card that can't be left behind.</summary>
    public SceneObject? m_LockCover;

    public void Show(string text, Sprite? cover)
    {
        m_Text.Text = text;
        m_Cover.Sprite = cover;
        m_Cover.Owner.Active = cover is not null;
    }
}

/// <summary>A goal of a journey, and what it brings.</summary>
public sealed class RecordAchievementUI : Component
{
    public Label m_DescText = null!;
    public Label m_BonusDescText = null!;
    public SceneObject m_Finish = null!;

    public void Show(RoguelikeAchievement achievement, bool isReached)
    {
        m_DescText.Text = achievement.desc ?? "";
        m_BonusDescText.Text = FarmFieldBean.Get(achievement.unlockfarm) is { } farm ? $"{achievement.bonusdesc}，解锁副本-{farm.showname}" : achievement.bonusdesc ?? "";
        m_Finish.Active = isReached;
    }
}

/// <summary>Something that makes the start of a journey easier.</summary>
public sealed class RecordEnhancementUI : Component
{
    private static readonly Color plain = Color.Parse("#241D22"), chosen = Color.Parse("#A3301F");

    public Label m_Cost = null!;
    public Label m_DescText = null!;
    public SceneObject m_Chosen = null!;

    /// <summary>In its box.</summary>
    public SceneObject Tick { get; set; } = null!;

    /// <param name="choose">Gets what shows whether it is chosen.</param>
    public void Show(RoguelikeEnhancement enhancement, Action<Action<bool>> choose)
    {
        (m_DescText.Text, m_Cost.Text) = (enhancement.desc ?? "", $"消耗成就点:{enhancement.cost}");
        Get<Button>()!.Clicked = () => choose(isChosen =>
        {
            m_Chosen.Active = Tick.Active = isChosen;
            m_DescText.Color = isChosen ? chosen : plain;
        });
    }
}

/// <summary>Shows the journeys in a scene of their own.</summary>
public sealed class RoguelikeManager : Component
{
    public Transform m_PanelParent = null!;
    public RecordMainPanel mRecordMainPanel = null!;

    protected override void OnStart() => mRecordMainPanel.Instantiate(m_PanelParent).Show();
}
