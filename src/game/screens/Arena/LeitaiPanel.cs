/*
 * Lists the arena's entries and shows the team of the one clicked. OnSpawn wires the buttons and
 * runs UpdateAll, which hides the details, makes sure the player has a place, loads the list and
 * rebuilds the rows. A click on a row leads to ShowRivalDetail, which remembers the rival that
 * OnFight needs. Fights go to ArenaFight with UpdateAll as the callback, so a refresh can arrive
 * after the window has closed and has to check for that. The ticket count follows the player's
 * data through a listener that lives from spawn to despawn.
 */
namespace QinglanValley;

/// <summary>The arena: those whom the player can challenge, and their teams.</summary>
public sealed class LeitaiPanel : UIWindow
{
    public Button m_BackButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;

    public Button m_NearButton = null!;
    public Button m_TopButton = null!;
    public Button m_FightButton = null!;
    public Button m_UploadButton = null!;
    public Button m_PractiseButton = null!;

    public RectTransform m_RivalListRoot = null!;
    public Label m_TicketCountTxt = null!;

    public SceneObject m_RoleCardRoot = null!;
    public SceneObject m_SkillCardRoot = null!;
    public List<DeckSlotUI> m_RoleCardList = null!;
    public List<DeckSlotUI> m_SkillCardList = null!;

    public SceneObject m_SynchroOrbRoot = null!;
    public SynchroOrbItemUI EquippedOrb { get; set; } = null!;
    public Label EquippedOrbInfo { get; set; } = null!;
    public Button AmplifyButton { get; set; } = null!;

    /// <summary>Stands where the teams are shown, until one is.</summary>
    public SceneObject Hint { get; set; } = null!;

    private static readonly string _leitaiItemPath = UIManager.TemplateOf("Items/LeitaiItem");

    /// <summary>By their places, from 0.</summary>
    private Dictionary<int, LeitaiInfo> _rivalDic = [];

    /// <summary>
    /// Null until a row is clicked, and set together with _lastSelectItem. A refresh leaves it as
    /// it is but hides the fight button until the next choice.
    /// </summary>
    private LeitaiInfo? _selRival;
    private LeitaiItemUI? _lastSelectItem;
    /// <summary>
    /// The very object that got the listener. The current host may be another by the time the
    /// window goes, and the listener must come off the one it was put on.
    /// </summary>
    private GameData? watched;

    public override bool IsFullScreen => true;

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        RegisterWidget(m_StatusBarWidget).BindLeitaiTicketBar(GameHostApiCtrl.Current);
        m_FightButton.Clicked = OnFight;
        m_PractiseButton.Clicked = OnPractise;
        m_UploadButton.Clicked = OnUpload;
        UITools.BlockUIConnectTask(async () =>
        {
            // The list comes first, so the question about an earlier win stands over a filled
            // arena. The window can close during the wait, and then nothing is asked.
            await UpdateAll();
            if (!this.IsGone())
                ArenaFight.AskAgain(UpdateAll);
        });
        watched = GameHostApiCtrl.Current?.Root;
        watched?.RegisterChangedEvent(nameof(GameData.LeitaiTicket), OnTicketsChanged);
    }

    protected override void OnDespawn() => watched?.UnRegisterChangedEvent(nameof(GameData.LeitaiTicket), OnTicketsChanged);

    private async Task UpdateAll()
    {
        // A battle or a dialog may have outlived the window.
        if (this.IsGone() || GameHostApiCtrl.Current is not { } api)
            return;
        // Takes back what an earlier choice had shown: the places may have changed, so the team
        // and the fight button wait for a new click.
        foreach (var part in (SceneObject[])[m_NearButton.Owner, m_TopButton.Owner, m_FightButton.Owner, m_RoleCardRoot, m_SkillCardRoot, m_SynchroOrbRoot])
            part.Active = false;
        Hint.Active = true;
        SetTicketCount();
        // Who comes for the first time gets his place now, and is on the list.
        await api.GetOrCreateLeitaiInfo();
        // The window may have closed during either wait, so it is checked again before rows are
        // built.
        _rivalDic = await api.GetLeitaiInfoList();
        if (!this.IsGone())
            RefreshRivalList();
    }

    /// <summary>
    /// Ignores the value it is handed and reads the count anew, so the label has one source.
    /// </summary>
    private void OnTicketsChanged(Saveable source, string attribute, object? value) => SetTicketCount();

    private void SetTicketCount() => m_TicketCountTxt.Text = $"擂台券：{GameHostApiCtrl.Current?.Root?.LeitaiTicket}";

    private void RefreshRivalList()
    {
        // The old rows go first, or a refresh would list everybody twice. _lastSelectItem may then
        // point to a removed row.
        m_RivalListRoot.ClearChildren();
        foreach (var (place, entry) in _rivalDic)
        {
            var item = UIManager.CreatePrefabInstance<LeitaiItemUI>(_leitaiItemPath, m_RivalListRoot)!;
            // Each row's handler captures its own entry and item, as both are new in each turn of
            // the loop.
            item.Show(place, entry, () => ShowRivalDetail(entry, item));
        }
        // Only a list of place 0 alone means that nobody is above the player. A single entry at
        // place 5, say, keeps the usual hint.
        if (_rivalDic.ContainsKey(0) && _rivalDic.Count == 1)
            Hint.Get<Label>()!.Text = "你已是擂台第一，上面没有人了\n练习得胜，也能用擂台券领奖";
    }

    private void ShowRivalDetail(LeitaiInfo entry, LeitaiItemUI item)
    {
        // The old mark goes off before the new one goes on, so a second click on the same row
        // leaves it marked. Alive passes over a row that a refresh has removed.
        if (_lastSelectItem.Alive() is { } last)
            last.Chosen.Active = false;
        item.Chosen.Active = true;
        (_lastSelectItem, _selRival) = (item, entry);
        // The player can look at his own team but gets no button to fight it.
        m_FightButton.Owner.Active = entry.Id != GameHostApiCtrl.Current?.Root?.Uid;
        Hint.Active = false;
        m_RoleCardRoot.Active = m_SkillCardRoot.Active = m_SynchroOrbRoot.Active = true;

        var team = new ArenaTeam(entry.TeamInfo);
        // The slots set the count, not the team: with three heroes and four slots the last gets
        // null, which clears away the team shown before.
        for (var i = 0; i < m_RoleCardList.Count; i++)
            m_RoleCardList[i].Show(i < team.Heroes.Count ? Card(CardType.Role, team.Heroes[i].Key, team.Heroes[i].Level) : null);
        for (var i = 0; i < m_SkillCardList.Count; i++)
            m_SkillCardList[i].Show(i < team.Skills.Count ? Card(CardType.Skill, team.Skills[i].Key, team.Skills[i].Level) : null);
        ShowOrb(team.Orb);

        // The level on the card includes what this team's orb adds: level 5 with an orb that gives
        // 2 shows "7". A key without a card gets an empty name.
        DeckCard Card(CardType type, string key, int level) => new(
            key, type, Gamecard.GetCard(key)?.showname ?? "", Gamecard.GetCard(key)?.quality, $"{level + (team.Orb?.GetAmplifyCardValue(key) ?? 0)}", default);
    }

    /// <summary>
    /// Sets each part for a missing orb, too. Otherwise the text and the button's action of the
    /// team shown before would remain.
    /// </summary>
    private void ShowOrb(SynchroOrbInstance? orb)
    {
        EquippedOrb.BindInstance(orb, null);
        EquippedOrbInfo.Text = orb is null ? "" : $"{orb.Data?.showname} 等级：{orb.Level}\n血条加成：{orb.PlayerHpAmplify}\n{OrbTexts.Effect(orb)}";
        AmplifyButton.Interactable = orb is not null;
        AmplifyButton.Clicked = orb is null ? null : () => UITools.ShowHintMessage("加成卡牌", OrbTexts.AmplifiedCards(orb));
    }

    private void OnFight()
    {
        if (_selRival is not null)
            ArenaFight.Begin(_selRival, isPractice: false, UpdateAll);
    }

    /// <summary>
    /// The opponent is drawn at random from the whole list; the chosen row plays no part. Until the
    /// list has come there is nobody to draw.
    /// </summary>
    private void OnPractise()
    {
        if (_rivalDic.Count == 0)
            UITools.DisplayPopInfo("错误：没有获取到对手信息。");
        else
            ArenaFight.Begin(ToolsShared.GetRandomElement(_rivalDic.Values)!, isPractice: true, UpdateAll);
    }

    private void OnUpload() => UITools.BlockUIConnectTask(async () =>
    {
        if (await GameHostApiCtrl.Current!.UpdateLeitaiTeamInfo() == LeitaiRetCode.OK)
            UITools.DisplayPopInfo("阵容已上传", PopKind.Success);
        else
            UITools.DisplayPopInfo("上传失败，当前阵容须有四名侠客、四张武学", PopKind.Refusal);
        // Runs after a refusal as well, so the window shows the arena as the host has it.
        await UpdateAll();
    });
}

/// <summary>Somebody's place in the arena.</summary>
public sealed class LeitaiItemUI : Component
{
    private const int Best = 3;

    public Button m_Button = null!;
    public Label m_RankText = null!;
    public Label m_NameText = null!;

    /// <summary>Behind the number of the best.</summary>
    public SceneObject Seal { get; set; } = null!;

    /// <summary>Marks the player himself.</summary>
    public SceneObject Own { get; set; } = null!;

    /// <summary>Marks the one whose team is shown.</summary>
    public SceneObject Chosen { get; set; } = null!;

    /// <param name="place">From 0.</param>
    public void Show(int place, LeitaiInfo entry, Action chosen)
    {
        // Places count from 0, numbers from 1: place 2 shows a coloured "3" with the seal, place 3
        // a plain "4".
        Seal.Active = place < Best;
        var number = $"{place + 1}";
        m_RankText.Text = place < Best ? $"<color=#FFF3DC>{number}</color>" : number;
        m_NameText.Text = entry.ShowName ?? "";
        // Without the player's data the id is compared with null, which is false, so no row is
        // marked as his.
        Own.Active = entry.Id == GameHostApiCtrl.Current?.Root?.Uid;
        m_Button.Clicked = chosen;
    }
}
