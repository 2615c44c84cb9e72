namespace QinglanValley;

/// <summary>The player's orbs, kind by kind, with the five for ranked battles. An orb grows by using up others.</summary>
public sealed partial class SynchroOrbPanel : UIWindow
{
    private const int MostRankOrbs = 5;

    public Button m_BackButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;

    public FadeInChildrenHelper m_OrbTypeRoot = null!;
    public FadeInChildrenHelper m_OrbMainRoot = null!;
    public RectTransform m_RankOrbRoot = null!;
    public Label m_RankOrbTitleText = null!;

    public SceneObject m_InfoFrameObj = null!;
    public Label m_LevelText = null!;
    public Label m_ExpText = null!;
    public Label m_NameText = null!;
    public Label m_StartText = null!;
    public Label m_DescText = null!;
    public Button m_RankEquipButton = null!;
    public Label m_RankEquipText = null!;
    public Button m_UpgradeButton = null!;

    public SceneObject m_UpgradeObj = null!;
    public RectTransform m_UpgradeRoot = null!;

    /// <summary>What the orb gains by using up others.</summary>
    public SceneObject m_UpgradeInfoRoot = null!;

    public Label m_UpgradeInfoText = null!;
    public Button m_UpgradeConfirmButton = null!;
    public Button m_UpgradeCancelButton = null!;

    private static readonly string
        _synchroOrbItemPath = UIManager.TemplateOf("Items/SynchroOrbItem"),
        _synchroOrbItemTypePath = UIManager.TemplateOf("Items/SynchroOrbTypeItem");

    /// <summary>What is to be used up, in the order chosen.</summary>
    private readonly List<SynchroOrbInstance> _selectedOrbs = [];

    private SynchroOrbBean? _selectedType;
    private SynchroOrbInstance? _selectedOrb;
    private SynchroOrbItemUI? _selectedOrbItemUI, _selectedOrbTypeItemUI;
    private ScrollView _scrollRect = null!;
    private UnseenPieces _newOrbList = null!;

    public override bool IsFullScreen => true;

    /// <summary>The name of the kind whose orbs are listed.</summary>
    public Label KindText { get; set; } = null!;

    private static GameData? Player => GameHostApiCtrl.Current?.Root;

    protected override void OnSpawn()
    {
        _scrollRect = m_OrbMainRoot.Transform.Parent!.Parent!.Owner.Get<ScrollView>()!;
        m_BackButton.Clicked = Close;
        m_UpgradeCancelButton.Clicked = CloseUpgradePanel;
        RegisterWidget(m_StatusBarWidget).BindNormalBar(GameHostApiCtrl.Current);
        HideCards();
        ShowOrbType();
        _scrollRect.Changed += _ => OnScroll();
        RefreshRankOrbList();
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_synchro_orb");

    private static IEnumerable<SynchroOrbInstance> OfKind(SynchroOrbBean kind) => Player?.SynchroOrbs.Where(orb => orb.BeanID == kind.id) ?? [];

    /// <summary>What formations carry, then the best.</summary>
    private static IEnumerable<SynchroOrbInstance> SortOrbByLevelAndEquipStatus(IEnumerable<SynchroOrbInstance> orbs) => orbs
        .OrderByDescending(orb => Player!.HasSynchroOrbEquipped(orb))
        .ThenByDescending(orb => orb.Star * 10 + orb.Level);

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
                m_OrbMainRoot.Transform.BeginAtTop();
                RefreshOrbList(kind);
            });
            if (chosen is null || kind == shown)
                chosen = tile;
        }
        chosen?.TriggerClickEvent();
        m_OrbTypeRoot.BeginFadeIn();
    }

    private void RefreshOrbList(SynchroOrbBean kind)
    {
        KindText.Text = kind.showname ?? "";
        _newOrbList = UnseenPieces.SynchroOrbs();
        m_OrbMainRoot.Transform.Fill(SortOrbByLevelAndEquipStatus(OfKind(kind)), orb =>
        {
            var item = CreateItem(orb, m_OrbMainRoot.Transform);
            item.SetDot(_newOrbList.Contains(orb.UUID));
            item.m_Button.Clicked = () =>
            {
                _newOrbList.See(orb.UUID);
                item.SetDot(false);
                Choose(orb, item);
            };
            return item;
        });
        m_OrbMainRoot.BeginFadeIn();
        LookSoon().CatchAndLog();
    }

    private static SynchroOrbItemUI CreateItem(SynchroOrbInstance orb, Transform parent)
    {
        var item = UIManager.CreatePrefabInstance<SynchroOrbItemUI>(_synchroOrbItemPath, parent)!;
        item.Owner.Name = orb.UUID ?? "";
        item.BindInstance(orb, null);
        return item;
    }

    private async Task LookSoon()
    {
        await Frame.Wait(0.1f);
        if (!this.IsGone())
            OnScroll();
    }

    private void OnScroll() => _newOrbList?.See(_scrollRect.InSight(m_OrbMainRoot.Transform));

    private void RefreshRankOrbList()
    {
        m_RankOrbRoot.ClearChildren();
        var orbs = (Player?.RankSynchroOrbs ?? []).Select(uuid => Player!.GetSynchroOrbsByUuid(uuid)).OfType<SynchroOrbInstance>().ToList();
        foreach (var orb in orbs)
        {
            var item = CreateItem(orb, m_RankOrbRoot);
            item.m_Button.Clicked = () => Choose(orb, item);
        }
        m_RankOrbTitleText.Text = $"论剑契印{orbs.Count}/{MostRankOrbs}";
    }

    private void Choose(SynchroOrbInstance orb, SynchroOrbItemUI item)
    {
        _selectedOrbItemUI.Alive()?.SetHighlight(false);
        (_selectedOrb, _selectedOrbItemUI) = (orb, item);
        item.SetHighlight(true);
        ShowDetailInfo(orb);
    }

    private void ShowDetailInfo(SynchroOrbInstance orb)
    {
        ShowCardsAnimation().CatchAndLog();
        m_InfoFrameObj.ComeInFrom(new(0, 500));
        ShowAmplifyCards(orb);
        RefreshDetailInfo(orb);
        m_UpgradeButton.Clicked = () => ShowUpgradePanel(orb);
        var isRanked = Player!.RankSynchroOrbs.Contains(orb.UUID!);
        m_RankEquipText.Text = isRanked ? "卸下(论剑)" : "装备(论剑)";
        m_RankEquipButton.Clicked = () => SetRanked(orb, !isRanked);
    }

    private void RefreshDetailInfo(SynchroOrbInstance orb)
    {
        m_LevelText.Text = $"等级：{orb.Level}/{SynchroOrbHelper.GetSynchroOrbMaxLevel(orb.Star)}";
        m_ExpText.Text = $"经验：{orb.Exp}/{SynchroOrbHelper.GetCurrentLevelMaxExp(orb.Star, orb.Level)}";
        m_NameText.Text = orb.Data?.showname ?? "";
        m_StartText.Text = $"{orb.Star}星级";
        m_DescText.Text = Describe(orb);
    }

    private static string Describe(SynchroOrbInstance orb) =>
        $"血量加成{orb.PlayerHpAmplify}\n{OrbTexts.Effect(orb)}";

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
        ShowDetailInfo(orb);
        RefreshRankOrbList();
    });

    private void ShowUpgradePanel(SynchroOrbInstance target)
    {
        if (target.Level >= SynchroOrbHelper.GetSynchroOrbMaxLevel(target.Star))
        {
            UITools.DisplayPopInfo("已满级！", PopKind.Refusal);
            return;
        }
        m_UpgradeButton.Owner.Active = false;
        m_UpgradeObj.Active = true;
        _selectedOrbs.Clear();
        m_UpgradeRoot.Fill(SortOrbByLevelAndEquipStatus(Player!.SynchroOrbs.Where(orb => orb != target && IsFree(orb))), orb =>
        {
            var item = CreateItem(orb, m_UpgradeRoot);
            item.m_Button.Clicked = () =>
            {
                if (!_selectedOrbs.Remove(orb))
                    _selectedOrbs.Add(orb);
                item.SetSelect(_selectedOrbs.Contains(orb));
                RefreshUpgradeInfo(target, _selectedOrbs);
            };
            return item;
        });
        m_UpgradeConfirmButton.Clicked = () => Upgrade(target);
        RefreshUpgradeInfo(target, _selectedOrbs);
    }

    /// <summary>What the player has set aside or uses somewhere isn't used up.</summary>
    private static bool IsFree(SynchroOrbInstance orb) =>
        orb.IsLocked == 0 && !Player!.HasSynchroOrbEquipped(orb) && !Player.RankSynchroOrbs.Contains(orb.UUID!);

    private void RefreshUpgradeInfo(SynchroOrbInstance target, List<SynchroOrbInstance> materials)
    {
        var (level, newCards, cost) = Preview(target, materials);
        var gain = level - target.Level;
        Write("NameText", target.Data?.showname ?? "");
        Write("LevelText", $"等级：{target.Level}{(gain > 0 ? $"<color=#00ff00> +{gain}</color>" : "")}/{SynchroOrbHelper.GetSynchroOrbMaxLevel(target.Star)}");
        Write("ExpText", $"经验：{target.Exp} + <color=#ff0000>{SynchroOrbHelper.CalcEquipExp(materials)}</color>/ {SynchroOrbHelper.GetCurrentLevelMaxExp(target.Star, target.Level)}");
        Write("DescText", $"{Describe(target)}\n新增卡片：{newCards}");
        var text = $"消耗金钱：{cost}";
        m_UpgradeInfoText.Text = Player!.Money < cost ? $"<color=red>{text}</color>" : text;
        m_UpgradeConfirmButton.Interactable = Player.Money >= cost && materials.Count > 0;

        void Write(string name, string value) => m_UpgradeInfoRoot.Find($"Frame/{name}")!.Get<Label>()!.Text = value;
    }

    private static (int Level, int NewCards, int Cost) Preview(SynchroOrbInstance target, List<SynchroOrbInstance> materials)
    {
        var level = target.Level;
        var exp = SynchroOrbHelper.CalcEquipExp(materials) + target.Exp;
        var newCards = SynchroOrbHelper.CalcLevelupResult(target, exp, SynchroOrbHelper.GetSynchroOrbMaxLevel(target.Star), ref level, out _, out var cost);
        return (level, newCards, cost);
    }

    private void Upgrade(SynchroOrbInstance target)
    {
        if (_selectedOrbs.Count == 0 || !_selectedOrbs.TrueForAll(IsFree) || Player!.Money < Preview(target, _selectedOrbs).Cost)
        {
            UITools.ShowConfirmBox("升级失败");
            return;
        }
        UITools.BlockUIConnectTask(async () =>
        {
            AudioManager.Instance?.PlayEffect("ui/recast_synthesis.ogg");
            var before = target.Level;
            var reply = await UITools.WithLoadingUI(
                GameHostApiCtrl.Current!.LevelUpSynchroOrb(target.UUID!, _selectedOrbs.ConvertAll(orb => orb.UUID!)), "升级中……", 1);
            if (this.IsGone())
                return;
            if (reply != CommonRetCode.Success)
            {
                UITools.DisplayPopInfo("升级失败", PopKind.Refusal);
                return;
            }
            CloseUpgradePanel();
            UITools.DisplayPopInfo($"升级成功！{before}->{target.Level}级", PopKind.Success);
            AudioManager.Instance?.PlayEffect("ui/levelup.ogg");
            // There are fewer orbs now, and perhaps fewer kinds.
            ShowOrbType();
            ShowDetailInfo(target);
            RefreshRankOrbList();
        });
    }

    private void CloseUpgradePanel()
    {
        m_UpgradeButton.Owner.Active = true;
        m_UpgradeObj.Active = false;
        _selectedOrbs.Clear();
        if (_selectedOrb is not null)
            RefreshDetailInfo(_selectedOrb);
    }
}
