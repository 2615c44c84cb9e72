/*
 * Lists the player's orbs by kind, shows the details of one and lets him put it among the ranked
 * ones or take it out. Refresh rebuilds the kind tiles and the ranked row; ShowOrbType then clicks
 * a tile by code, and that click fills the orb list. RefreshDetailInfo fills the details, the card
 * slots and the ranked button, whose click goes through SetRanked to the server API and back into
 * RefreshDetailInfo. _selectedType outlives the tiles, so a rebuild returns to the same kind.
 * AmplifyCardUI draws one card slot, either filled or empty.
 */
namespace QinglanValley;

/// <summary>The player's orbs, kind by kind, with the five for ranked battles.</summary>
public sealed class SynchroOrbPanel : PiecePanel<SynchroOrbInstance>
{
    private const int MostRankOrbs = 5;

    public FadeInChildrenHelper m_OrbTypeRoot = null!;
    public FadeInChildrenHelper m_OrbMainRoot = null!;
    public RectTransform m_RankOrbRoot = null!;
    public Label m_RankOrbTitleText = null!;

    public SceneObject m_InfoFrameObj = null!;
    public Label m_StartText = null!;
    public Button m_RankEquipButton = null!;
    public Label m_RankEquipText = null!;

    /// <summary>What the orb gains by using up others.</summary>
    public SceneObject m_UpgradeInfoRoot = null!;

    /// <summary>The cards that the shown orb makes stronger.</summary>
    public List<AmplifyCardUI> m_AmplifyCardsRoot = null!;

    private static readonly string
        _synchroOrbItemPath = UIManager.TemplateOf("Items/SynchroOrbItem"),
        _synchroOrbItemTypePath = UIManager.TemplateOf("Items/SynchroOrbTypeItem");

    private SynchroOrbBean? _selectedType;
    /// <summary>
    /// The highlighted tile. ShowOrbType clears the tiles at each rebuild, so this may point to one
    /// that is gone; hence the Alive check before its use.
    /// </summary>
    private SynchroOrbItemUI? _selectedOrbTypeItemUI;
    private bool _isCardsAnimationShowed;

    /// <summary>The name of the kind whose orbs are listed.</summary>
    public Label KindText { get; set; } = null!;

    protected override FadeInChildrenHelper List => m_OrbMainRoot;

    /// <summary>
    /// Needs a player. The filter is lazy: it runs when the result is enumerated, not when the
    /// property is read.
    /// </summary>
    protected override IEnumerable<SynchroOrbInstance> Free => SortOrbByLevelAndEquipStatus(Player!.SynchroOrbs.Where(Player.IsFree));

    protected override void OnSpawn()
    {
        base.OnSpawn();
        // Comes before Refresh, which clicks a kind tile: hiding the slots afterwards would also
        // hide whatever that click had brought up.
        HideCards();
        Refresh();
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_synchro_orb");

    protected override PieceItemUI CreateItem(SynchroOrbInstance piece, Transform parent)
    {
        var item = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(_synchroOrbItemPath, parent)!;
        // With the UUID as the object's name, code that reads the names of children, as
        // ScrollViewSight.InSight does, gets UUIDs.
        item.Owner.Name = piece.UUID ?? "";
        item.BindInstance(piece, null);
        return item;
    }

    protected override void Refresh()
    {
        ShowOrbType();
        RefreshRankOrbList();
    }

    protected override void RefreshDetailInfo(SynchroOrbInstance piece)
    {
        // Not awaited, so the texts below are filled while the cards still come in; CatchAndLog
        // takes care of exceptions that nobody here would see.
        ShowCardsAnimation().CatchAndLog();
        m_InfoFrameObj.ComeInFrom(new(0, 500));
        ShowAmplifyCards(piece);
        m_LevelText.Text = $"等级：{piece.Level}/{SynchroOrbHelper.GetSynchroOrbMaxLevel(piece.Star)}";
        m_ExpText.Text = $"经验：{piece.Exp}/{SynchroOrbHelper.GetCurrentLevelMaxExp(piece.Star, piece.Level)}";
        m_NameText.Text = piece.Data?.showname ?? "";
        m_StartText.Text = $"{piece.Star}星级";
        m_DescText.Text = Describe(piece);
        var isRanked = Player!.RankSynchroOrbs.Contains(piece.UUID!);
        m_RankEquipText.Text = isRanked ? "卸下(论剑)" : "装备(论剑)";
        // The handler keeps the state read just now and asks for the opposite. After a change this
        // method has to run again, or the button would repeat the old request; SetRanked sees to
        // that.
        m_RankEquipButton.Clicked = () => SetRanked(piece, !isRanked);
        base.RefreshDetailInfo(piece);
    }

    protected override void ShowGain(SynchroOrbInstance piece, string level, string exp, int fours)
    {
        Write("NameText", piece.Data?.showname ?? "");
        Write("LevelText", level);
        Write("ExpText", exp);
        Write("DescText", $"{Describe(piece)}\n新增卡片：{fours}");

        // The labels are looked up by name below Frame, so renaming one of those objects breaks
        // this at run time, not at compile time.
        void Write(string name, string value) => m_UpgradeInfoRoot.Find($"Frame/{name}")!.Get<Label>()!.Text = value;
    }

    protected override Task<CommonRetCode> LevelUp(string piece, List<string> materials)
    {
        // Sounds when the request is sent, before it is known whether it succeeds.
        AudioManager.Instance?.PlayEffect("ui/recast_synthesis.ogg");
        return GameHostApiCtrl.Current!.LevelUpSynchroOrb(piece, materials);
    }

    /// <summary>
    /// Empty when there is no player, so ShowOrbType then makes no tiles.
    /// </summary>
    private static IEnumerable<SynchroOrbInstance> OfKind(SynchroOrbBean kind) => Player?.SynchroOrbs.Where(orb => orb.BeanID == kind.id) ?? [];

    /// <summary>What formations carry, then the best.</summary>
    private static IEnumerable<SynchroOrbInstance> SortOrbByLevelAndEquipStatus(IEnumerable<SynchroOrbInstance> orbs) => orbs
        .OrderByDescending(orb => Player!.HasSynchroOrbEquipped(orb))
        .ThenByDescending(orb => orb.Star * 10 + orb.Level);

    private static string Describe(SynchroOrbInstance orb) => $"血量加成{orb.PlayerHpAmplify}\n{OrbTexts.Effect(orb)}";

    private void ShowOrbType()
    {
        var list = m_OrbTypeRoot.Transform;
        list.ClearChildren();
        var shown = _selectedType;
        SynchroOrbItemUI? chosen = null;
        // Kinds of which the player has no orb get no tile.
        foreach (var kind in ConfigTable.GetAll<SynchroOrbBean>().Where(kind => OfKind(kind).Any()))
        {
            var tile = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(_synchroOrbItemTypePath, list)!;
            tile.BindBean(kind, () =>
            {
                // The old highlight goes before the fields are overwritten, while the earlier tile
                // can still be reached.
                _selectedOrbTypeItemUI.Alive()?.SetHighlight(false);
                (_selectedType, _selectedOrbTypeItemUI) = (kind, tile);
                tile.SetHighlight(true);
                KindText.Text = kind.showname ?? "";
                m_OrbMainRoot.Transform.BeginAtTop();
                // The unseen orbs are read afresh at each click, so the list gets the state as it
                // is kept now.
                RefreshList(SortOrbByLevelAndEquipStatus(OfKind(kind)), UnseenPieces.SynchroOrbs());
            });
            // The first tile is the fallback, and the kind shown before replaces it. With kinds A,
            // B, C and B shown, chosen is A, then B, and stays B; if the last B was used up, it
            // stays A.
            if (chosen is null || kind == shown)
                chosen = tile;
        }
        // A click by code takes the same path as the player's, so highlight, title and list are
        // set in one place. Without tiles nothing is clicked.
        chosen?.TriggerClickEvent();
        m_OrbTypeRoot.BeginFadeIn();
    }

    private void RefreshRankOrbList()
    {
        m_RankOrbRoot.ClearChildren();
        // OfType drops UUIDs for which no orb is found, so CreateChoice gets no null and the title
        // counts just the orbs in the row.
        var orbs = (Player?.RankSynchroOrbs ?? []).Select(uuid => Player!.GetSynchroOrbsByUuid(uuid)).OfType<SynchroOrbInstance>().ToList();
        foreach (var orb in orbs)
            CreateChoice(orb, m_RankOrbRoot);
        m_RankOrbTitleText.Text = $"论剑契印{orbs.Count}/{MostRankOrbs}";
    }

    private void SetRanked(SynchroOrbInstance orb, bool isRanked) => UITools.BlockUIConnectTask(async () =>
    {
        // Checked before the server is asked, and only for adding: with 4 ranked orbs a fifth
        // passes, with 5 the request isn't sent. Taking one out is possible at any count.
        if (isRanked && Player!.RankSynchroOrbs.Count >= MostRankOrbs)
        {
            UITools.DisplayPopInfo($"论剑契印最多装备{MostRankOrbs}枚，先卸下一枚", PopKind.Refusal);
            return;
        }
        var api = GameHostApiCtrl.Current!;
        var reply = await (isRanked ? api.EquipRankSynchroOrb(orb.UUID!) : api.UnEquipRankSynchroOrb(orb.UUID!));
        if (reply == CommonRetCode.Fail)
        {
            var text = isRanked ? "装备失败" : "卸下失败";
            Mini.Error(text);
            UITools.DisplayPopInfo(text, PopKind.Refusal);
        }
        // The window may have been closed during the await; its labels and buttons must not be
        // touched then.
        if (this.IsGone())
            return;
        RefreshDetailInfo(orb);
        RefreshRankOrbList();
    });

    // The cards that the shown orb makes stronger.

    private void HideCards() => m_AmplifyCardsRoot.ForEach(slot => slot.Owner.Active = false);

    private void ShowAmplifyCards(SynchroOrbInstance orb)
    {
        var cards = orb.AmplifyCards.GetItems();
        // Surplus cards are logged and left out; the loop runs over the slots, not over the cards.
        if (cards.Count > m_AmplifyCardsRoot.Count)
            EngineConsole.Error("增幅卡牌数量超过了预设的数量");
        for (var i = 0; i < m_AmplifyCardsRoot.Count; i++)
        {
            // A slot also counts as empty when Gamecard finds no card for the key.
            if (i < cards.Count && Gamecard.GetCard(cards[i].Key) is { } card)
                m_AmplifyCardsRoot[i].Show(card, cards[i].Value);
            else
                m_AmplifyCardsRoot[i].ShowEmpty(Opening(i, orb.Star));
        }
    }

    /// <summary>An orb begins with two cards, and every fourth level brings another one.</summary>
    private static string Opening(int place, int star)
    {
        // Places count from 0: place 2 opens at level 4, place 3 at 8, place 4 at 12. For an orb
        // whose highest level is 8, place 4 can't be unlocked.
        var level = 4 * place - 4;
        return SynchroOrbHelper.GetSynchroOrbMaxLevel(star) < level ? "不可解锁" : $"{level}级解锁";
    }

    /// <summary>Once, they come in from above, one after another.</summary>
    private async Task ShowCardsAnimation()
    {
        if (_isCardsAnimationShowed)
            return;
        // Set before the first await, so a second call during the animation returns at once
        // instead of starting it again.
        _isCardsAnimationShowed = true;
        for (var i = 0; i < m_AmplifyCardsRoot.Count; i++)
        {
            // The waits add up, so the gaps grow: the first four slots start at 0, 0.03, 0.09 and
            // 0.18.
            await Frame.Wait(i * 0.03f);
            if (this.IsGone())
                return;
            m_AmplifyCardsRoot[i].Owner.ComeInFrom(new(0, 150), Ease.Out);
        }
    }
}

/// <summary>The place for a card that an orb makes stronger.</summary>
public sealed class AmplifyCardUI : Component
{
    public DeckSlotUI m_Card = null!;
    public Label m_AddLevel = null!;
    public SceneObject m_Empty = null!;
    public Label m_EmptyText = null!;

    /// <param name="amplifyLevel">The levels that the orb adds to it.</param>
    public void Show(Gamecard card, int amplifyLevel)
    {
        SetEmpty(false);
        // Heroes become Role and all other card types Skill; the rage cost below is that of level
        // 1, whatever the orb adds.
        var (key, type) = (card.key!, card.Type == GameCardType.HERO ? CardType.Role : CardType.Skill);
        m_Card.Show(new(key, type, card.showname ?? "", card.quality, "", RageCost.Of(key, type, level: 1)), () => ShowInfo(key));
        m_AddLevel.Text = $"+{amplifyLevel}";
    }

    /// <param name="when">Tells when there will be a card.</param>
    public void ShowEmpty(string when)
    {
        SetEmpty(true);
        m_EmptyText.Text = when;
    }

    private static void ShowInfo(string key)
    {
        // Without a loaded player the comparison with true fails too, and the message appears
        // instead of the card.
        if (GameHostApiCtrl.Current?.Root?.HasCard(key) == true)
            UITools.ShowCardInfo(key);
        else
            UITools.ShowConfirmBox("未拥有该卡牌");
    }

    private void SetEmpty(bool isEmpty)
    {
        m_Empty.Active = isEmpty;
        // Switches the label's parent, not just the label, so what surrounds the number disappears
        // with it. The label must have a parent.
        m_Card.Owner.Active = m_AddLevel.Transform.Parent!.Owner.Active = !isEmpty;
    }
}
