/*
 * Runs the card choice before a ranked battle. Init creates the room client, and Join waits for
 * its connection and then asks the server to begin. SwitchToBPStage and RefreshBPPanel store the
 * room's state in _bpInfo, from which the lists, places, hints and countdown are redrawn. Taps and
 * orbs go out as messages, and a pick shows only when the next state arrives. EnterBattleRoom
 * leaves the room and hands both teams to BattleFactory. IsUserA and Picked read _bpInfo without a
 * null check, so a state must have come before anything is redrawn.
 */
using RV58.ServerAPI;
using Scripts.GUI.Logic;

namespace QinglanValley;

/// <summary>Two players choose the cards of a ranked battle in turns. The room knows the rules; this shows it, and says what the player wants.</summary>
public sealed class RankPickPanel : UIWindow, SPvpMatchRoomClientMB.IRoomUI
{
    private const int Picks = 4;
    private const float MostSecondsToJoin = 15;

    private static readonly string
        _roleItemPath = UIManager.TemplateOf("Items/RankPanelHeadItem"), _synchroOrbItemPath = UIManager.TemplateOf("Items/SynchroOrbItem");

    public Button m_BackButton = null!;
    public Button m_ConfirmButton = null!;
    public Label m_PlayerNameText = null!;
    public Label m_RivalNameText = null!;
    public Label m_CountDownText = null!;
    public Label m_HintText = null!;
    public Label m_TipText = null!;
    public Label m_TimeText = null!;
    public Label m_OrbDescText = null!;

    // What the player can choose.
    public RectTransform m_HeroList = null!;
    public RectTransform m_SkillList = null!;
    public RectTransform m_RankOrbList = null!;

    // What both have chosen.
    public RectTransform m_LeftHeroList = null!;
    public RectTransform m_LeftSkillList = null!;
    public RectTransform m_RightList = null!;
    public RectTransform m_RightSkillList = null!;

    /// <summary>The names of the cards that neither may use.</summary>
    private readonly List<string> banned = [];

    /// <summary>
    /// Empty until OnSpawn makes four places for each. RefreshPicked loops over their length, so
    /// before that it draws nothing.
    /// </summary>
    private CardItemUINew[] m_PlayerSelectCards = [], m_PlayerSelectSkills = [], m_RivalSelectCards = [], m_RivalSelectSkills = [];
    private SPvpMatchRoomClientMB _clientMB = null!;
    /// <summary>
    /// Both come from RefreshRoom and stay null until it has seen the player. EnterBattleRoom does
    /// nothing while either is null.
    /// </summary>
    private RoomPlayerInfo? _me, _enemy;
    private SPvpBPInfo? _bpInfo;
    private CardItemUINew? _selectItem;
    private SynchroOrbInstance? _selectedOrb;
    private SynchroOrbItemUI? _selectedOrbItemUI;
    /// <summary>
    /// In UTC by the local clock, set anew by each CalcTurnByStep while the choosing goes on.
    /// </summary>
    private DateTime m_EndTime;

    public override bool IsFullScreen => true;

    /// <summary>
    /// Compares with the uid of side A in the state, so it throws before the first state has come.
    /// </summary>
    private bool IsUserA => _bpInfo!.UID_A == _clientMB.Uid;

    /// <param name="isPvp">Unused.</param>
    public void Init(RoomInfo rInfo, RoomPlayerInfo pInfo, bool isPvp)
    {
        _clientMB = new SceneObject(nameof(SPvpMatchRoomClientMB)).Add<SPvpMatchRoomClientMB>();
        _clientMB.SetPanel(this);
        _clientMB.InitRoom(rInfo, pInfo);
        _clientMB.JoinRoom();
        UITools.BlockUIConnectTask(Join);
    }

    public void ShowChat(string chat) => Mini.Info(chat);

    public void RefreshRoom(RoomInfo info)
    {
        Mini.Info("刷新界面");
        if (info?.Players is not { } players)
        {
            Mini.Info("程序编写错误，Players不能为空！");
            return;
        }
        // A player missing from the new list keeps his last known info, so EnterBattleRoom can
        // still use it.
        _me = players.Find(player => player.Uid == _clientMB.Uid) ?? _me;
        _enemy = players.Find(player => player.Uid != _clientMB.Uid) ?? _enemy;
    }

    public void SwitchToBPStage(SPvpBPInfo sInfo)
    {
        // Must come first: IsUserA, the card lists and the first orb's click below all read it.
        _bpInfo = sInfo;
        (m_PlayerNameText.Text, m_RivalNameText.Text) = IsUserA ? (sInfo.Name_A ?? "", sInfo.Name_B ?? "") : (sInfo.Name_B ?? "", sInfo.Name_A ?? "");
        m_CountDownText.Text = "30";
        RefreshSelfCardInfo();
        CalcTurnByStep();
        ShowRankOrbList();
    }

    public void RefreshBPPanel(SPvpBPInfo sInfo)
    {
        // The old state tells whether the step just played was a ban, so it is examined before it
        // is replaced. The card counts only if LastCard has changed; a state that repeats the same
        // last card adds no name. A key without a card row is listed as the key itself.
        if (_bpInfo is { } before && IsBan(before) && sInfo.LastCard is { } card && card != before.LastCard)
            banned.Add(Gamecard.GetCard(card)?.showname ?? card);
        _bpInfo = sInfo;
        // The redraw destroys the marked item, so the next tap on any card marks it again instead
        // of taking it.
        _selectItem = null;
        RefreshSelfCardInfo();
        CalcTurnByStep();
    }

    /// <summary>Both have chosen: to the battle, which has a room of its own.</summary>
    public void EnterBattleRoom(RoomInfo info, ClientTeamInfo teamInfoA, ClientTeamInfo teamInfoB) => UITools.BlockUIConnectTask(async () =>
    {
        await Frame.Wait(3);
        // The window may have closed during the wait. The pattern also copies both players into
        // locals that the rest can use without null checks.
        if (this.IsGone() || _me is not { } me || _enemy is not { } rival)
            return;
        LeaveRoom();
        // The player with index 0 gets team A, any other index team B. The team is also stored in
        // his info, which goes to the battle along with it.
        var (own, other) = me.Index == 0 ? (teamInfoA, teamInfoB) : (teamInfoB, teamInfoA);
        me.Data = own;
        Close();
        BattleFactory.StartBattle(info, me, own, rival, other);
    });

    public void DoQuit() => Close();

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = () =>
        {
            // Before Close, while the client is still there to send the message.
            LeaveRoom();
            Close();
        };
        m_PlayerSelectCards = Places(m_LeftHeroList);
        m_PlayerSelectSkills = Places(m_LeftSkillList);
        m_RivalSelectCards = Places(m_RightList);
        m_RivalSelectSkills = Places(m_RightSkillList);

        static CardItemUINew[] Places(RectTransform list)
        {
            var items = new CardItemUINew[Picks];
            // By reference, so that the assignment writes into the array and not into a copy.
            foreach (ref var item in items.AsSpan())
            {
                item = UIManager.CreatePrefabInstance<CardItemUINew>(_roleItemPath, list)!;
                item.Owner.Active = false;
            }
            return items;
        }
    }

    /// <summary>
    /// Also reached after LeaveRoom, when the client may be gone already; Alive skips it then.
    /// </summary>
    protected override void OnDespawn() => _clientMB.Alive()?.Close();

    protected override void OnUpdate()
    {
        // Shows whole seconds, rounded down: 12.7 left reads 12秒. Past the deadline, or before one
        // is set, the difference is negative and the text stays as it is.
        if (m_EndTime - DateTime.UtcNow is { Ticks: >= 0 } left)
            m_TimeText.Text = $"{left.Seconds}秒";
    }

    private async Task Join()
    {
        await Frame.Wait(0.1f);
        var end = Time.UnscaledNow + MostSecondsToJoin;
        // Ends on the first of three: the client is gone, it is connected, or 15 seconds are over.
        // The tests below tell them apart, and "gone" comes first because a destroyed client must
        // not be asked or sent anything.
        await Frame.Until(() => _clientMB.IsGone() || _clientMB.IsConnected() || Time.UnscaledNow > end);
        if (_clientMB.IsGone())
            return;
        if (!_clientMB.IsConnected())
        {
            Close();
            UITools.ShowConfirmBox("房间加入失败，请重试");
            return;
        }
        _clientMB.SendPackedMethod(SPvpMatchServerAPI.BytesPacker.DoChangeReady());
        await Frame.Wait(1);
        // Asked again, since the player may have left during the wait.
        if (!_clientMB.IsGone())
            _clientMB.SendPackedMethod(SPvpMatchServerAPI.BytesPacker.DoBeginBP());
    }

    private void LeaveRoom()
    {
        // The message needs the open connection, so it goes out before the client closes.
        _clientMB.SendPackedMethod(SPvpMatchServerAPI.BytesPacker.DoQuit());
        _clientMB.Close();
    }

    /// <summary>
    /// BanPickTurn holds one character for each step, and '1' and '2' are bans. With "13", step 0
    /// is a ban and step 1 a pick. The finish test comes first, so that Step is no index once the
    /// choosing is over.
    /// </summary>
    private static bool IsBan(SPvpBPInfo bp) => !bp.IsBPFinish() && bp.config.BanPickTurn[bp.Step] is '1' or '2';

    /// <summary>
    /// Sets hint, deadline and prompt from the current step. A finished choice changes only the
    /// hint and leaves the old deadline and prompt.
    /// </summary>
    private void CalcTurnByStep()
    {
        var bp = _bpInfo!;
        m_HintText.Text = Hint(bp);
        if (bp.IsBPFinish())
            return;
        m_EndTime = DateTime.UtcNow.AddSeconds(bp.config.ExpireTime);
        // For other characters the hint and the deadline are already new, but the prompt stays.
        if (bp.config.BanPickTurn[bp.Step] is < '1' or > '4')
            return;
        var what = IsBan(bp) ? "禁用卡牌" : "选择卡牌";
        m_TipText.Text = bp.GetBpUID() == _clientMB.Uid ? $"请你{what}！" : $"等待对方{what}……";
    }

    /// <summary>How to do what is asked, and what nobody can choose any more.</summary>
    private string Hint(SPvpBPInfo bp)
    {
        // The order matters: a finished choice has no turn to ask about, and IsBan matters only
        // when it is the player's own turn.
        var how = bp.IsBPFinish() ? "这就开打"
            : bp.GetBpUID() != _clientMB.Uid ? "等待时可以更换契印"
            : IsBan(bp) ? "点一下看中，再点一下禁用；禁用的牌双方都不能用"
            : "点一下看中，再点一下选定";
        return banned.Count == 0 ? how : $"已禁用：{string.Join('、', banned)}　　{how}";
    }

    /// <summary>
    /// Redraws the cards on offer and all four rows of places from _bpInfo, _me, _enemy and the
    /// selected orb. It runs after each new state and each change of orb.
    /// </summary>
    private void RefreshSelfCardInfo()
    {
        var bp = _bpInfo!;
        Offer(m_HeroList, IsUserA ? bp.UserA_Heroes : bp.UserB_Heroes, isRole: true);
        Offer(m_SkillList, IsUserA ? bp.UserA_Skills : bp.UserB_Skills, isRole: false);
        RefreshPicked(m_PlayerSelectCards, Picked(IsUserA, isRole: true), _me, isRole: true);
        RefreshPicked(m_PlayerSelectSkills, Picked(IsUserA, isRole: false), _me, isRole: false);
        RefreshPicked(m_RivalSelectCards, Picked(!IsUserA, isRole: true), _enemy, isRole: true);
        RefreshPicked(m_RivalSelectSkills, Picked(!IsUserA, isRole: false), _enemy, isRole: false);
    }

    private void Offer(RectTransform list, List<string>? keys, bool isRole)
    {
        // Built anew each time, so references to earlier items, such as _selectItem, point to
        // destroyed ones afterwards.
        list.ClearChildren();
        foreach (var key in keys ?? [])
        {
            var item = UIManager.CreatePrefabInstance<CardItemUINew>(_roleItemPath, list)!;
            Bind(item, key, _me, isRole, () => Tap(item, key, isRole), showAmplifyLevel: true);
            // A card already picked stays in the list and shows its "Taken" child. An item without
            // such a child is left alone.
            item.Owner.Find("Taken")?.Active = Picked(IsUserA, isRole)?.Contains(key) == true;
        }
    }

    private void RefreshPicked(CardItemUINew[] items, List<string>? keys, RoomPlayerInfo? owner, bool isRole)
    {
        // Goes by places, not by keys: with two keys, places 0 and 1 show and 2 and 3 are hidden.
        // Keys past the fourth are not drawn.
        for (var i = 0; i < items.Length; i++)
        {
            var key = keys?.ElementAtOrDefault(i);
            items[i].Owner.Active = !string.IsNullOrEmpty(key);
            // Only the player's own cards show the orb's gain, and only once an orb is chosen; the
            // rival's orb is not known here.
            if (!string.IsNullOrEmpty(key))
                Bind(items[i], key, owner, isRole, () => { }, showAmplifyLevel: owner == _me && _selectedOrb is not null);
        }
    }

    /// <summary>
    /// The level comes from the owner's team and is 0 when the owner, his data or the card is
    /// missing.
    /// </summary>
    private void Bind(CardItemUINew item, string key, RoomPlayerInfo? owner, bool isRole, Action onClick, bool showAmplifyLevel)
    {
        var orb = showAmplifyLevel ? _selectedOrb : null;
        if (isRole)
            item.BindRole(key, owner?.Data?.Roles.Find(role => role.RoleKey == key)?.Level ?? 0, onClick, showAmplifyLevel, orb);
        else
            item.BindSkill(key, owner?.Data?.Cards.Find(card => card.CardKey == key)?.Level ?? 0, onClick, showAmplifyLevel, orb);
    }

    /// <summary>The first tap marks a card and tells what it does, the second takes it.</summary>
    private void Tap(CardItemUINew item, string key, bool isRole)
    {
        // Compares items, not keys. Choosing an orb rebuilds the list, so a card marked before
        // needs two taps again.
        if (item == _selectItem)
        {
            PickCard(key, isRole);
            return;
        }
        _selectItem.Alive()?.SetSelect(false);
        _selectItem = item;
        item.SetSelect(true);
        if (Gamecard.GetCard(key) is { } card)
            m_HintText.Text = $"{card.showname}（{card.tags?.Replace(',', '、')}）：{card.desc}";
    }

    /// <summary>
    /// Sends the same message for a pick and a ban. Nothing changes here; the lists follow when
    /// RefreshBPPanel gets the next state.
    /// </summary>
    private void PickCard(string key, bool isRole)
    {
        if (Picked(IsUserA, isRole)?.Contains(key) == true)
        {
            UITools.DisplayPopInfo("不可选择重复卡牌");
            return;
        }
        Mini.Success("Pick了卡牌：{0}", key);
        _clientMB.SendPackedMethod(SPvpMatchServerAPI.BytesPacker.PickCard(key));
    }

    private List<string>? Picked(bool ofUserA, bool isRole) => (ofUserA, isRole) switch
    {
        (true, true) => _bpInfo!.UserA_PickedHeroes,
        (true, false) => _bpInfo!.UserA_PickedSkills,
        (false, true) => _bpInfo!.UserB_PickedHeroes,
        (false, false) => _bpInfo!.UserB_PickedSkills,
    };

    private void ShowRankOrbList()
    {
        m_RankOrbList.ClearChildren();
        var player = GameHostApiCtrl.Current!.Root!;
        SynchroOrbItemUI? first = null;
        foreach (var uuid in player.RankSynchroOrbs)
        {
            // A uuid that leads to no orb is passed over, so the first item may belong to a later
            // uuid.
            if (player.GetSynchroOrbsByUuid(uuid) is not { } orb)
                continue;
            var item = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(_synchroOrbItemPath, m_RankOrbList)!;
            item.Transform.LocalScale = new(0.7f, 0.7f, 0.7f);
            item.BindInstance(orb, () => Choose(orb, item));
            first ??= item;
        }
        // Goes through the click, so Choose also redraws the cards and tells the server. Without
        // any orb nothing is selected.
        first?.TriggerClickEvent();
    }

    private void Choose(SynchroOrbInstance orb, SynchroOrbItemUI item)
    {
        // The fields change before the redraw, because Bind reads _selectedOrb for the levels it
        // shows.
        _selectedOrbItemUI.Alive()?.SetHighlight(false);
        (_selectedOrb, _selectedOrbItemUI) = (orb, item);
        item.SetHighlight(true);
        m_OrbDescText.Text = $"{orb.Data?.showname}\n血量加成{orb.PlayerHpAmplify}\n{OrbTexts.Effect(orb)}";
        RefreshSelfCardInfo();
        _clientMB.SendPackedMethod(SPvpMatchServerAPI.BytesPacker.PickOrb(orb.UUID!));
    }
}
