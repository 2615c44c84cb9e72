/*
 * Lists the journeys as tabs and lets the player unlock, start, continue or give up the one shown.
 * OnSpawn calls Show, which builds the tabs and ends in Choose; switching a tab on leads to
 * ShowRecord, which redraws the details, buttons, cards, goals and enhancements for that record.
 * What is unlocked or under way is read from RoguelikeLogic, not kept here. So unlocking, giving
 * up and closing the map each end by calling ShowRecord again.
 */
using QinglanValley;

namespace RV58.Roguelike;

/// <summary>All journeys that there are. The player opens one, chooses what goes along, and sets out.</summary>
public sealed partial class RecordMainPanel : UIWindow
{
    public Button m_CloseBtn = null!;
    public Label m_RecordName = null!;
    public Label m_RecordDesc = null!;
    public Image m_rolePic = null!;
    public SceneObject m_UnlockInfoObj = null!;
    public Label m_UnlockInfo = null!;
    public Button m_PlayButton = null!;
    public Button m_DeleteButton = null!;

    /// <summary>One tab for each journey.</summary>
    public Transform m_RecordContent = null!;
    public Toggle RecordTab { get; set; } = null!;

    public Button m_ShopButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public Image m_MoneySlider = null!;
    public Label m_MoneyText = null!;

    private readonly RoguelikeLogic _logic = RoguelikeLogic.Instance;
    private readonly Dictionary<string, Toggle> tabs = [];
    /// <summary>
    /// The journey on display, which need not be the one under way; that is
    /// RoguelikeLogic.Data.CurrentRecordKey.
    /// </summary>
    private string _currentRecordKey = "";

    public override bool IsFullScreen => true;

    public GameHostApi Api => GameHostApiCtrl.Current!;

    /// <summary>
    /// Looked up at each use, so it follows the current host. Both the host and its Root must be
    /// set before the panel is used.
    /// </summary>
    private GameData Player => Api.Root!;

    public void Show()
    {
        _logic.InitGame();
        m_RecordContent.ClearChildren();
        // Goes together with the children above, so that calling Show again neither doubles the
        // tabs nor keeps cleared ones in the dictionary.
        tabs.Clear();
        // The table needs at least one record: without tabs, First at the end of this method
        // throws.
        foreach (var record in ConfigTable.GetAll<RecordBean>())
        {
            var tab = tabs[record.key!] = RecordTab.Instantiate(m_RecordContent);
            tab.Label!.Text = record.showname ?? "";
            // Only switching on draws. A tab that is switched off must not put its own record back
            // on display.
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
        // With a limit of 1000 and 250 taken, 750 are left and the slider stands at 0.75. Below 1
        // the division is skipped, which also covers a limit of 0. The cast keeps it from being a
        // whole-number division.
        var left = most - Player.GetDailyFlag("RoguelikeDailyMoney");
        m_MoneySlider.Amount = left < 1 ? 0 : (float)left / most;
        m_MoneyText.Text = left < 1 ? "已获取所有金币" : $"剩余金币:{left}";
    }

    public void ShowRecord(RecordBean record)
    {
        // Set first, because ShowAchievement and ShowEnhancement find their record by this key and
        // not by a parameter.
        _currentRecordKey = record.key!;
        m_EnhancementContent.BeginAtTop();
        m_AchievementContent.BeginAtTop();
        (m_RecordName.Text, m_RecordDesc.Text) = (record.showname ?? "", record.desc ?? "");
        m_rolePic.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/CardCover/{record.rolepic}.png");
        // Read once and passed on, so the buttons, cards and enhancements agree. Only 1 hides the
        // choices; with 2 they are still shown.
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
        // Checked here to tell the player the reason; having exactly the needed number is enough.
        // The call below still decides, and its refusal gets only a general message.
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
        // Comes after the awaited success, since the padlocks and the button are both drawn from
        // the unlocked set.
        ShowLocks();
        ShowRecord(record);
    }

    public void OnPlayButtonClick(RecordBean record)
    {
        // Also runs for a journey already under way, as the button then keeps this handler and
        // only its label differs.
        _logic.Start(_currentRecordKey, ChosenCards(record), _currentSelectEnhancementList);
        if (UIManager.Instance.ShowWindow<RoguelikeMainPanel>() is not { } map)
            return;
        map._Record = record;
        map.Show();
        // The map may close after this panel is gone, hence the check before any control is
        // touched. Otherwise the journey may have moved on or ended, so record and money are drawn
        // again.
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
        // A tab that is already on has nothing to switch, so the record is drawn directly.
        // Otherwise the handler bound in Show draws it, and calling ShowRecord here too would do
        // it twice. The key must belong to a tab.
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
        // The floor must lie below the player's current one: for floor 12, being on 12 is not
        // enough, but 13 is. Without a condition the way is open.
        var isNear = floor is null || RunText.Int(floor.Id!) < Player.CurrentInfiniteTowerFloorId;
        m_UnlockInfoObj.Active = !isOpen;
        // Key pieces read needed first, then owned: 5/2 means five needed and two held.
        m_UnlockInfo.Text = $"通关主线{floor?.AreaId}-{floor?.AreaIndex}{(record.needkeypiece < 1 ? "" : $" 消耗钥匙碎片:{record.needkeypiece}/{Player.KeyPiece}")}";
        // A locked journey within reach keeps the button, which then unlocks; a lack of key pieces
        // shows only on the click.
        m_PlayButton.Owner.Active = isOpen || isNear;
        m_DeleteButton.Owner.Active = playing == 1;
        m_DeleteButton.BindButton(() => UITools.ShowMessageBox("是否放弃本次行侠？放弃后不能再继续。", () => UITools.BlockUIConnectTask(() => GiveUp(record)), null));
        m_PlayButton.Label!.Text = playing == 1 ? "继续游戏" : isOpen ? "开始游戏" : "解锁";
        // Being on another journey is tested first, so the button then leads there and neither
        // starts nor unlocks this one.
        m_PlayButton.BindButton(playing == 2 ? ShowCurrent : isOpen ? () => OnPlayButtonClick(record) : () => UITools.BlockUIConnectTask(() => UnlockRecord(record)));
    }

    private void ShowCurrent()
    {
        Choose(RoguelikeLogic.Data.CurrentRecordKey);
        UITools.DisplayPopInfo("其他行侠进行中,已为你自动跳转");
    }

    private async Task GiveUp(RecordBean record)
    {
        // A stored run is expected here, since the button that leads to this shows only while this
        // journey is under way.
        var run = FakeRoguelikeRuntimeData.LoadFromData(record.key!, Player)!;
        // The current round isn't counted: giving up in round 5 settles with 4. It is awaited so
        // that the redraw below comes after the settling.
        await _logic.SettleGame(run.Round - 1, RoguelikeFinishType.GiveUp);
        ShowRecord(record);
        RefreshMoneyInfo();
    }
}
