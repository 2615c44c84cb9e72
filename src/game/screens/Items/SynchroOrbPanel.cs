namespace QinglanValley;

/// <summary>The player's orbs, kind by kind, with the five for ranked battles.</summary>
public sealed partial class SynchroOrbPanel : PiecePanel<SynchroOrbInstance>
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

    private static readonly string
        _synchroOrbItemPath = UIManager.TemplateOf("Items/SynchroOrbItem"),
        _synchroOrbItemTypePath = UIManager.TemplateOf("Items/SynchroOrbTypeItem");

    private SynchroOrbBean? _selectedType;
    private SynchroOrbItemUI? _selectedOrbTypeItemUI;

    /// <summary>The name of the kind whose orbs are listed.</summary>
    public Label KindText { get; set; } = null!;

    protected override FadeInChildrenHelper List => m_OrbMainRoot;

    protected override IEnumerable<SynchroOrbInstance> Free => SortOrbByLevelAndEquipStatus(Player!.SynchroOrbs.Where(Player.IsFree));

    protected override void OnSpawn()
    {
        base.OnSpawn();
        HideCards();
        Refresh();
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_synchro_orb");

    protected override PieceItemUI CreateItem(SynchroOrbInstance piece, Transform parent)
    {
        var item = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(_synchroOrbItemPath, parent)!;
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
        m_RankEquipButton.Clicked = () => SetRanked(piece, !isRanked);
        base.RefreshDetailInfo(piece);
    }

    protected override void ShowGain(SynchroOrbInstance piece, string level, string exp, int fours)
    {
        Write("NameText", piece.Data?.showname ?? "");
        Write("LevelText", level);
        Write("ExpText", exp);
        Write("DescText", $"{Describe(piece)}\n新增卡片：{fours}");

        void Write(string name, string value) => m_UpgradeInfoRoot.Find($"Frame/{name}")!.Get<Label>()!.Text = value;
    }

    protected override Task<CommonRetCode> LevelUp(string piece, List<string> materials)
    {
        AudioManager.Instance?.PlayEffect("ui/recast_synthesis.ogg");
        return GameHostApiCtrl.Current!.LevelUpSynchroOrb(piece, materials);
    }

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
        foreach (var kind in ConfigTable.GetAll<SynchroOrbBean>().Where(kind => OfKind(kind).Any()))
        {
            var tile = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(_synchroOrbItemTypePath, list)!;
            tile.BindBean(kind, () =>
            {
                _selectedOrbTypeItemUI.Alive()?.SetHighlight(false);
                (_selectedType, _selectedOrbTypeItemUI) = (kind, tile);
                tile.SetHighlight(true);
                KindText.Text = kind.showname ?? "";
                m_OrbMainRoot.Transform.BeginAtTop();
                RefreshList(SortOrbByLevelAndEquipStatus(OfKind(kind)), UnseenPieces.SynchroOrbs());
            });
            if (chosen is null || kind == shown)
                chosen = tile;
        }
        chosen?.TriggerClickEvent();
        m_OrbTypeRoot.BeginFadeIn();
    }

    private void RefreshRankOrbList()
    {
        m_RankOrbRoot.ClearChildren();
        var orbs = (Player?.RankSynchroOrbs ?? []).Select(uuid => Player!.GetSynchroOrbsByUuid(uuid)).OfType<SynchroOrbInstance>().ToList();
        foreach (var orb in orbs)
            CreateChoice(orb, m_RankOrbRoot);
        m_RankOrbTitleText.Text = $"论剑契印{orbs.Count}/{MostRankOrbs}";
    }

    private void SetRanked(SynchroOrbInstance orb, bool isRanked) => UITools.BlockUIConnectTask(async () =>
    {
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
        if (this.IsGone())
            return;
        RefreshDetailInfo(orb);
        RefreshRankOrbList();
    });
}
