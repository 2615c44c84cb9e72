using K7Engine;
using RV58.GameDemo;
using RV58.Roguelike;

namespace QinglanValley;

/// <summary>The lobby: the ways to everything that the game offers, the player's level and money, and a chat.</summary>
public sealed class MainPanel : UIWindow
{
    private const int MostChatLines = 200;

    /// <summary>What the lobby has seen the player have isn't news.</summary>
    private static readonly HashSet<string> _equipCache = [], _synchroOrbCache = [];

    public Button m_RoleInfoButton = null!;
    public Button m_DeckButton = null!;
    public Button m_SynchroOrbButton = null!;
    public Button m_EquipButton = null!;
    public Button m_InfiniteTowerButton = null!;
    public Button m_RecordButton = null!;
    public Button m_RoleButton = null!;
    public Button m_PrayButton = null!;
    public Button m_FarmButton = null!;
    public Button m_GuideButton = null!;
    public Button m_LeitaiButton = null!;
    public Button m_DailyTaskButton = null!;
    public Button m_ShopButton = null!;
    public Button m_MailButton = null!;
    public Button m_AnnoButton = null!;
    public Button m_CheckInButton = null!;
    public Button m_ForumButton = null!;

    /// <summary>Older windows of mods have no place for it.</summary>
    public Image? m_Head;

    public Label m_PvpText = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public LevelBarWidget m_LevelBarWidget = null!;

    public TextField m_InputField = null!;
    public Button m_SendButton = null!;
    public Label m_ChatText = null!;
    public ScrollView m_ChatScrollRect = null!;

    private readonly Queue<string> chat = [];
    private GuideSteps guide = null!;

    public override bool IsFullScreen => true;

    private static GameHostApi Api => GameHostApiCtrl.Current!;

    private static GameData Data => Api.Root!;

    protected override void RegisterEvent()
    {
        AddUIEvent(ClientEventID.TriggerGuide, () => UITools.BlockUIConnectTask(guide.Check));
        AddUIEvent<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, (_, _, _, _) => ShowTowerProgress());
        AddUIEvent(ClientEventID.OnCheckRedDot, () => DotChecker().CatchAndLog());
        ListenToHost();
    }

    protected override void OnSpawn()
    {
        m_Head?.Sprite = CardCovers.Portrait(Data.Head);
        SetText(m_RoleInfoButton, "Who/title", Data.Name);
        BindButtons();
        RegisterWidget(m_LevelBarWidget);
        m_LevelBarWidget.MakeRoomFor(m_RoleInfoButton.Owner.AllBelow<Label>().First(static label => label.Name == "title"));
        RegisterWidget(m_StatusBarWidget);
        m_StatusBarWidget.BindNormalBar(Api);
        guide = new(m_GuideButton);
        guide.Check().CatchAndLog();

        ShowTowerProgress();
        ShowCollection();
        ShowDecks();
        Welcome();
        RememberPieces();
    }

    protected override void OnStart() => AfterScript("system_triggers/on_play_lobby_music", Greet);

    protected override void OnVisible()
    {
        ShowJourneys();
        ShowEndOfChat();
        DotChecker().CatchAndLog();
    }

    protected override void OnDespawn() => StopListeningToHost();

    private void BindButtons()
    {
        m_RoleInfoButton.Clicked = Open<UserInfoPanel>;
        m_DeckButton.Clicked = Open<DeckPanel>;
        m_SynchroOrbButton.Clicked = Open<SynchroOrbPanel>;
        m_EquipButton.Clicked = Open<EquipmentPanel>;
        m_InfiniteTowerButton.Clicked = Open<InfiniteTowerPanel>;
        m_RoleButton.Clicked = static () => UITools.ShowRoleInfo("");
        m_PrayButton.Clicked = Open<PrayPanel>;
        m_FarmButton.Clicked = static () => UIManager.Instance.ShowWindow<FarmListPanel>()?.ShowFarmsByType(FarmType.Equip, "");
        m_LeitaiButton.Clicked = static () => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_pvp");
        m_ShopButton.Clicked = static () => AfterScript("system_triggers/on_enter_shop", OpenShop);
        m_MailButton.Clicked = UITools.ShowEmailPanel;
        m_AnnoButton.Clicked = Open<AnnouncementPanel>;
        m_CheckInButton.Clicked = Open<SevenDayCheckInPanel>;
        m_DailyTaskButton.Clicked = Open<DailyTaskPanel>;
        m_RecordButton.Clicked = Open<RecordMainPanel>;
        m_ForumButton.Clicked = LockedFunction;
        m_SendButton.Clicked = Send;
        m_InputField.Submitted = _ => Send();
    }

    // What stands on the buttons.

    private void ShowTowerProgress() => SetText(m_InfiniteTowerButton, "DetailInfo",
        Data.CurrentInfiniteTowerFloorId == int.MaxValue ? "已全部通关" : $"当前进度{Data.InfiniteAreaIndex}-{Data.InfiniteFloorIndex}");

    private void ShowCollection() => SetText(m_RoleButton, "DetailInfo", $"收集度{Data.CollectedCards}/{ConfigTable.GetAll<PrayBean>().Count()}");

    private void ShowJourneys()
    {
        var info = LuaBridge.GetRoguelikeInfo();
        var achieved = info.AchieveTotal == 0 ? 0 : 100f * info.AchieveCount / info.AchieveTotal;
        SetText(m_RecordButton, "DetailInfo", string.Create(CultureInfo.InvariantCulture, $"解锁{info.UnlockCount}/{info.RougelikeTotal}\n成就完成{achieved:F2}%"));
    }

    private void ShowDecks() =>
        SetText(m_DeckButton, "DeckInfo", $"当前阵容:{DeckPanel.DeckName[Data.SelectedTeamIndex]}\n论剑阵容:{DeckPanel.DeckName[Data.SelectedRankTeamIndex]}");

    private static void SetText(Button button, string child, string text) => EngineUtil.SetChildrenText(button.Transform, child, text);

    private static void Greet() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_game_lobby");

    private static void OpenShop() => UIManager.Instance.ShowWindow<ShopPanel>()?.Show(["基础商店", "行侠商店"]);

    /// <summary>Runs the action after the script, even when that can't be read: it may have come with a mod.</summary>
    private static void AfterScript(string script, Action action)
    {
        if (!LuaExecutor.ExecuteLuaFileSimple(script, action))
            action();
    }

    private static void Open<T>() where T : UIWindow => UIManager.Instance.ShowWindow<T>();

    private static void LockedFunction() => UITools.DisplayPopInfo("尚未开放，敬请期待");

    // The red dots.

    private async Task DotChecker()
    {
        var login = Api;
        try
        {
            await MarkAll(login);
        }
        catch (Exception) when (GameHostApiCtrl.Current != login)
        {
            // Who has left needs no dots.
        }
    }

    private async Task MarkAll(GameHostApi host)
    {
        Mark(m_RoleButton, Data.HasCardCanLevelUp());
        Mark(m_InfiniteTowerButton, Data.InfiniteIdleMoney > 0);
        ShowCollection();
        await RefreshPvpText(host);
        if (GameHostApiCtrl.Current != host)
            return;
        Mark(m_MailButton, await host.HasNewMail());
        Mark(m_CheckInButton, (await host.CanCheckIn()).CanCheckIn);
        var tasks = await host.GetAllDailyTask() ?? [];
        if (GameHostApiCtrl.Current != host)
            return;
        Mark(m_DailyTaskButton, tasks.Exists(task => task.IsCompleted(Data.DailyFlags) && !task.HasCollected(Data.DailyFlags)));
        MarkNewPieces();
        ShowDecks();
    }

    private async Task RefreshPvpText(GameHostApi host)
    {
        var arena = await host.GetOrCreateLeitaiInfo();
        if (arena is null)
        {
            EngineConsole.Error("GetLeitaiRank接口异常");
            return;
        }
        var ranked = await host.GetOrCreateRankUser();
        if (ranked is null)
        {
            EngineConsole.Error("论剑接口异常！");
            return;
        }
        var place = await host.GetRankRanking();
        if (!this.IsGone())
            m_PvpText.Text = $"擂台排名：{arena.Rank + 1}\n论剑：{ranked.Score}分（排名:{place})";
    }

    private static void RememberPieces()
    {
        _equipCache.Clear();
        _synchroOrbCache.Clear();
        _equipCache.UnionWith(Data.Equipments.Concat(Data.Heroes.SelectMany(hero => new[] { hero.Weapon, hero.Armor, hero.Accessory }))
            .Select(piece => piece?.UUID).OfType<string>());
        _synchroOrbCache.UnionWith(Data.SynchroOrbs.Select(orb => orb.UUID).OfType<string>());
    }

    private void MarkNewPieces()
    {
        var pieces = UnseenPieces.Equipment();
        pieces.Update(Data.Equipments.Select(piece => piece.UUID), _equipCache.Add);
        World.Preferences.Set("ShowEquipDot", pieces.Count > 0 ? 1 : 0);
        Mark(m_EquipButton, pieces.Count > 0);
        var orbs = UnseenPieces.SynchroOrbs();
        orbs.Update(Data.SynchroOrbs.Select(orb => orb.UUID), _synchroOrbCache.Add);
        Mark(m_SynchroOrbButton, orbs.Count > 0);
    }

    private static void Mark(Button button, bool isNew) => button.Owner.GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isNew);

    // The chat, and what else the host says unasked.

    private void ListenToHost()
    {
        GameHostService.OnChatFromServer += OnChat;
        GameHostService.OnNewMailFromServer += OnNewMail;
        GameHostService.OnSystemMsgFromServer += OnSystemMessage;
        GameHostService.OnSystemChatFromServer += OnSystemChat;
    }

    private void StopListeningToHost()
    {
        GameHostService.OnChatFromServer -= OnChat;
        GameHostService.OnNewMailFromServer -= OnNewMail;
        GameHostService.OnSystemMsgFromServer -= OnSystemMessage;
        GameHostService.OnSystemChatFromServer -= OnSystemChat;
    }

    private void Welcome()
    {
        chat.Clear();
        ShowChat($"<color=yellow>欢迎来到青岚谷，{Data.Name}</color>");
    }

    private void Send()
    {
        var text = m_InputField.Text;
        if (string.IsNullOrWhiteSpace(text))
            return;
        UITools.BlockUIConnectTask(() => ChatLogic.SendChat(true, text));
        m_InputField.Text = "";
    }

    private void OnChat(object? sender, SMsg_Chat message)
    {
        ChatLogic.AddMsgToCache(sender, message.Type, message.Msg);
        ShowChat(ChatLogic.ToMsg(message.Msg).Line);
    }

    private void OnNewMail(object? sender, EventArgs e) => Mark(m_MailButton, true);

    private void OnSystemMessage(object? sender, string text)
    {
        var line = $"<color=#ff0000>系统消息:{text}</color>";
        UITools.DisplayPopInfo(line);
        ShowChat(line);
    }

    private void OnSystemChat(object? sender, string text) => ShowChat($"系统消息:{text}");

    private void ShowChat(string line)
    {
        if (chat.Count == MostChatLines)
            chat.Dequeue();
        chat.Enqueue(line);
        m_ChatText.Text = string.Join('\n', chat);
        ShowEndOfChat();
    }

    /// <summary>Once its height is known. It isn't while another window covers the lobby.</summary>
    private async void ShowEndOfChat()
    {
        await Frame.Next();
        if (!this.IsGone())
            m_ChatScrollRect.VerticalPosition = 0;
    }
}
