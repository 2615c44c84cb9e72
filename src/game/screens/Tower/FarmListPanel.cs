/*
 * Lists the dungeons of one type behind tabs and shows the chosen one in detail, with a button
 * that unlocks or fights it. OnSpawn wires the tabs and buttons; a tab that turns on calls
 * ShowList, which builds the entries and shows the first through ShowFarmDetail. That method
 * stores the dungeon and its entry, and OnFightClick acts on the stored dungeon. After an unlock
 * or an answered victory, ShowAgain rebuilds the list so that the locks match the player's data.
 */
using K7Engine;
using Scripts.GUI.Logic;

namespace QinglanValley;

/// <summary>Fights that can be won again and again, by what they bring.</summary>
public sealed class FarmListPanel : UIWindow
{
    private const string Template = "Items/FarmFieldItem";

    public Button m_BackButton = null!;

    /// <summary>One for each <see cref="FarmType"/>, from <see cref="FarmType.Equip"/> on.</summary>
    public Toggle[] m_TypeButtons = null!;

    public RectTransform m_FarmListContainer = null!;
    public SceneObject m_DetailPanel = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public Label m_FarmNameText = null!;
    public Label m_FarmDescText = null!;
    public Label m_FarmTicketText = null!;
    public Label m_FarmBonusText = null!;
    public Button m_ChallengeButton = null!;

    /// <summary>The first opponent who has a portrait. Older windows of mods have no place for him.</summary>
    public Image? Figure { get; set; }

    private FarmFieldBean? _currentFarm;
    private FarmFieldItem? _currentFarmItem;

    /// <summary>The first one is shown in full.</summary>
    public void ShowFarmsByType(FarmType type, string farmFieldId)
    {
        // Types count from 1 and tabs from 0, so type 1 is tab 0.
        var tab = m_TypeButtons[(int)type - 1];
        // Turning a tab on builds its list through the Changed handler; one that is already on
        // gets it rebuilt directly.
        if (tab.IsOn)
            ShowList(type);
        else
            tab.IsOn = true;
    }

    public void ShowFarmDetail(FarmFieldBean farm, FarmFieldItem item)
    {
        _currentFarm = farm;
        m_DetailPanel.Active = true;
        m_FarmNameText.Text = farm.showname ?? "";
        m_FarmDescText.Text = farm.desc ?? "";
        m_FarmTicketText.Text = farm.ticketcount.ToString(CultureInfo.InvariantCulture);
        m_FarmBonusText.Text = farm.bonusdesc ?? "";
        // The old mark goes before the new one is set, so a second click on the same entry leaves
        // it marked. The old entry may be gone with a rebuilt list.
        _currentFarmItem.Alive()?.SetStatus(false);
        item.SetStatus(true);
        _currentFarmItem = item;
        if (Figure is not null)
        {
            // Opponents are tried in order until one has a portrait; if none has, the sprite is
            // null and the place is hidden.
            Figure.Sprite = farm.GetBattleKeys()
                .Select(static enemy => World.Current.Assets.Find<Sprite>($"{ConStr.CharacterPath}{enemy.Name}.png"))
                .FirstOrDefault(static picture => picture is not null);
            Figure.Owner.Active = Figure.Sprite is not null;
        }
        m_ChallengeButton.Label!.Text = FarmFight.IsOpen(farm) ? "挑战" : "解锁";
    }

    public void OnFightClick()
    {
        if (_currentFarm is not { } farm)
            return;
        // A dungeon neither open nor found only gets a hint; one found but not open is offered for
        // key pieces; an open one needs enough tickets before the fight starts.
        if (!FarmFight.IsOpen(farm) && !FarmFight.IsFound(farm))
            UITools.DisplayPopInfo($"请先{FarmGates.HowFarmOpens(farm.id!)}");
        else if (!FarmFight.IsOpen(farm))
            FarmFight.OfferUnlock(farm, unlocked: ShowAgain);
        else if (FarmFight.CheckTickets(farm))
            Fights.Start(BattleWarp.Type.Farm, farm.id!, announcement: 0, () => FarmFight.Report(farm), (_, answer) => OnFinishBattle(answer));
    }

    /// <param name="answer">The reward for a victory.</param>
    public void OnFinishBattle(Task<BonusMsgDTO>? answer)
    {
        // The reward is asked for only after a victory, so a defeat arrives here as null and the
        // list stays as it is.
        if (answer is null)
        {
            UITools.ShowConfirmBox("挑战失败");
            return;
        }
        UITools.BlockUIConnectTask(async () =>
        {
            var reply = await answer;
            if (reply.RetCode == CommonRetCode.Success)
                UITools.ShowBonusPanel(BonusHelper.ConvertToShowInfoList(reply.Rst), null);
            else
                UITools.ShowConfirmBox("出错：" + reply.Msg);
            ShowAgain();
        });
    }

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        m_ChallengeButton.Clicked = OnFightClick;
        RegisterWidget(m_StatusBarWidget);
        m_StatusBarWidget.BindSingleItemBar(GameHostApiCtrl.Current, "ChallengeTicket", "挑战券");
        for (var i = 0; i < m_TypeButtons.Length; i++)
        {
            // Declared inside the loop, so each handler keeps its own type; the shared i would
            // have moved on by the time a tab changes.
            var type = (FarmType)(i + 1);
            m_TypeButtons[i].Changed = isOn =>
            {
                if (isOn)
                    ShowList(type);
            };
        }
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_farm_list");

    private void ShowAgain()
    {
        // The window may have closed during the wait. The stored dungeon supplies only the type;
        // the rebuilt list selects its first dungeon again.
        if (!this.IsGone())
            ShowFarmsByType(_currentFarm!.Type, "");
    }

    private void ShowList(FarmType type)
    {
        m_FarmListContainer.ClearChildren();
        m_FarmListContainer.BeginAtTop();
        Action? first = null;
        foreach (var farm in ConfigTable.GetAll<FarmFieldBean>().Where(farm => farm.Type == type))
        {
            var item = UIManager.CreatePrefabInstance<FarmFieldItem>(UIManager.TemplateOf(Template), m_FarmListContainer)!;
            item.Init(farm.icon, farm.showname, !FarmFight.IsOpen(farm), Show);
            first ??= Show;

            void Show() => ShowFarmDetail(farm, item);
        }
        first?.Invoke();
    }
}

/// <summary>A dungeon in a list.</summary>
public sealed class FarmFieldItem : Component
{
    public const string IconFolder = "Assets/BuildSource/UIResource/FarmIcon/";

    public Image m_Icon = null!;
    public SceneObject m_Lock = null!;
    public SceneObject m_HighLight = null!;
    public Label m_NameText = null!;

    public void Init(string? icon, string? name, bool isLock, Action? callback)
    {
        m_Icon.Sprite = World.Current.Assets.Get<Sprite>($"{IconFolder}{icon}.png");
        m_NameText.Text = name ?? "";
        m_Lock.Active = isLock;
        SetStatus(false);
        Get<Button>()!.Clicked = callback;
    }

    public void SetStatus(bool isSelect) => m_HighLight.Active = isSelect;
}
