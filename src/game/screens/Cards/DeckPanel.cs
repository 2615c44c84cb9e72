/*
 * Lets the player view and edit formations one at a time, where the one on show may differ from
 * both the active one and the ranked one. FormationPanel draws the slots and lists and handles
 * presses on cards, and asks this class through InForm, Available, Describe and Change for the
 * data and the request. Changes are sent through Host and awaited, and afterwards the window is
 * drawn again from Player. Whatever runs after an await first checks IsDestroyed, since the window
 * may be gone by then.
 */
namespace QinglanValley;

/// <summary>The player's five formations: who stands in them, the orb that each carries, and which are used.</summary>
public sealed class DeckPanel : FormationPanel
{
    /// <summary>What the formations are called.</summary>
    public static readonly IReadOnlyList<string> DeckName = ["阵容一", "阵容二", "阵容三", "阵容四", "阵容五"];

    private const string _synchroOrbItemPath = "Items/SynchroOrbItem";

    public Button m_ActivateButton = null!;
    public Button m_ActivateRankButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;

    /// <summary>One for each formation. The object Tag in it marks the active one.</summary>
    public Toggle[] m_ToggleList = null!;

    public Transform m_OrbRoot = null!;
    public Label m_OrbText = null!;
    public SceneObject m_OrbFrame = null!;
    public Button m_UnEquipButton = null!;
    public Button m_AmplifyButton = null!;

    /// <summary>
    /// Index of the formation on show, used for each read and each request; viewing another one
    /// does not activate it.
    /// </summary>
    private int _currentForm;

    private static GameHostApi Host => GameHostApiCtrl.Current!;
    private static GameData Player => Host.Root!;

    private SynchroOrbInstance? EquippedOrb => Player.GetEquippedSynchroOrbByTeamIndex(_currentForm);

    /// <summary>Shows which formation is the active one.</summary>
    public void RefreshToggle()
    {
        for (var i = 0; i < m_ToggleList.Length; i++)
            m_ToggleList[i].Owner.Find("Tag")!.Active = i == Player.SelectedTeamIndex;
        m_ActivateButton.Owner.Active = _currentForm != Player.SelectedTeamIndex;
        m_ActivateRankButton.Label!.Text = _currentForm == Player.SelectedRankTeamIndex ? "论剑阵容" : "激活论剑";
    }

    public void ShowGameDataTeam()
    {
        RefreshForm();
        RefreshCardList();
        RefreshEquippedOrb();
    }

    public void RefreshEquippedOrb()
    {
        var orb = EquippedOrb;
        m_OrbRoot.ClearChildren();
        // The item is made even without an orb, because pressing it is the way to choose one.
        UIManager.CreatePrefabInstance<SynchroOrbItemUI>(UIManager.TemplateOf(_synchroOrbItemPath), m_OrbRoot)!
            .BindInstance(orb, () => UITools.ShowSelect(Player.SynchroOrbs, ChangeEquipOrb));
        m_OrbText.Text = orb is null ? "" : OrbTexts.Summary(orb);
        // Both buttons' handlers dereference EquippedOrb, so they must stay hidden while there is
        // none.
        m_UnEquipButton.Owner.Active = m_AmplifyButton.Owner.Active = orb is not null;
    }

    public void ChangeEquipOrb(SynchroOrbInstance? orb)
    {
        if (orb is not null)
            ChangeOrb(() => Host.EquipSynchroOrb(orb.UUID!, _currentForm), "ui/use_item.ogg", "装备失败");
    }

    protected override void OnSpawn()
    {
        // Leaving requires that the active formation is full, whichever one is on show. Otherwise
        // the window stays and turns to the active one, where cards are lacking.
        m_BackButton.Clicked = () =>
        {
            if (CommonHelperClient.FormBattleChecker(Player.SelectedTeamIndex))
                Close();
            else
                m_ToggleList[Player.SelectedTeamIndex].IsOn = true;
        };
        RegisterWidget(m_StatusBarWidget);
        m_StatusBarWidget.BindNormalBar(Host);
        m_ActivateButton.Clicked = () => UITools.BlockUIConnectTask(Activate);
        m_ActivateRankButton.Clicked = () => UITools.BlockUIConnectTask(ActivateRank);
        m_UnEquipButton.Clicked = () => ChangeOrb(() => Host.UnEquipSynchroOrb(EquippedOrb!.UUID!, _currentForm), "ui/selection.ogg", "卸下失败");
        m_AmplifyButton.Clicked = () => UITools.ShowHintMessage("加成卡牌", OrbTexts.AmplifiedCards(EquippedOrb!));

        _currentForm = Player.SelectedTeamIndex;
        // Set before the handlers are bound, so this doesn't run ShowForm; RefreshToggle below and
        // OnVisible do the first drawing.
        m_ToggleList[_currentForm].IsOn = true;
        for (var i = 0; i < m_ToggleList.Length; i++)
        {
            // A copy for each round, since the handlers would otherwise share i and all see its
            // final value.
            var form = i;
            m_ToggleList[i].BindToggle(isOn =>
            {
                if (isOn)
                    ShowForm(form);
            });
        }
        RefreshToggle();
    }

    /// <summary>Cards may have risen in a window that lay over this one.</summary>
    protected override void OnVisible() => ShowGameDataTeam();

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_deck_panel");

    protected override IReadOnlyList<string> InForm(CardType type) =>
        type == CardType.Role ? Player.GetDeckRoleCards(_currentForm) : Player.GetDeckSkillCards(_currentForm);

    /// <summary>
    /// Cards without a Gamecard row drop out, as null equals no kind, and so do those at level 0.
    /// Cards already in the formation stay in; the base class leaves them out.
    /// </summary>
    protected override IEnumerable<string> Available(CardType type) =>
        from card in Player.GameCards
        where Gamecard.GetCard(card.Key)?.Type == KindOf(type)
        let level = Player.GetCurLevel(card)
        where level > 0
        orderby level descending
        select card.Key;

    protected override DeckCard? Describe(string key, CardType type, bool isInForm)
    {
        // The list tells what a card is worth in the battles to come, the formation what it is worth there.
        var bonus = isInForm ? EquippedOrb?.GetAmplifyCardValue(key) ?? 0 : Player.GetEquippedSynchroOrbAmplifyCardLevel(key);
        // With level 5 and a bonus of 2, a slot reads "5+2级"; in the list the "+2" is green.
        // Without a bonus it is "5级".
        return DeckCard.Of(Player, key, type, bonus <= 0 ? "" : isInForm ? $"+{bonus}" : $"<color=green>+{bonus}</color>");
    }

    protected override Task Change(string key, OperationType opType, CardType type)
    {
        // Works on a copy, so the player's data stays as it is until the request is answered. The
        // whole half is sent, with a new card at its end; ChangeCardToForm has already checked
        // validity and room.
        var keys = InForm(type).ToList();
        if (opType == OperationType.Add)
            keys.Add(key);
        else
            keys.Remove(key);
        return type == CardType.Role ? Host.UpdateFormRoles(_currentForm, keys) : Host.UpdateFormSkills(_currentForm, keys);
    }

    protected override void ShowInfo(string key, CardType type)
    {
        if (type == CardType.Role)
            UITools.ShowRoleInfo(key);
        else
            UITools.ShowSkillInfo(key);
    }

    private static GameCardType KindOf(CardType type) => type == CardType.Role ? GameCardType.HERO : GameCardType.SKILL;

    private void ShowForm(int index)
    {
        _currentForm = index;
        RefreshToggle();
        ShowGameDataTeam();
    }

    private async Task Activate()
    {
        if (!CommonHelperClient.FormBattleChecker(_currentForm))
            return;
        await Host.ChangeCurrentForm(_currentForm);
        // Draws the lists again too, because their bonuses come from the active formation's orb.
        if (!IsDestroyed)
            ShowForm(_currentForm);
    }

    private async Task ActivateRank()
    {
        if (_currentForm == Player.SelectedRankTeamIndex)
        {
            UITools.DisplayPopInfo("此套阵容是你论剑上场的阵容");
            return;
        }
        if (!CommonHelperClient.FormBattleChecker(_currentForm))
            return;
        await Host.ChangeCurrentRankForm(_currentForm);
        if (!IsDestroyed)
            RefreshToggle();
    }

    /// <summary>
    /// Runs an orb request with the UI blocked. A refusal only shows the failure text; success
    /// redraws the cards as well, since their bonuses depend on the orb.
    /// </summary>
    private void ChangeOrb(Func<Task<CommonRetCode>> call, string sound, string failure) => UITools.BlockUIConnectTask(async () =>
    {
        var result = await call();
        if (IsDestroyed)
            return;
        if (result != CommonRetCode.Success)
        {
            UITools.DisplayPopInfo(failure, PopKind.Refusal);
            return;
        }
        AudioManager.Instance?.PlayEffect(sound);
        ShowGameDataTeam();
    });
}
