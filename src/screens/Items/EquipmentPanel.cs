using System.Text.RegularExpressions;
using RV58;

namespace QinglanValley;

/// <summary>The player's equipment, type by type. A piece grows by using up others.</summary>
public sealed partial class EquipmentPanel : UIWindow
{
    private const int MostSuggested = 6;

    public Button m_BackButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;

    public Toggle m_WeaponToggle = null!;
    public Toggle m_ArmorToggle = null!;
    public Toggle m_AccessoryToggle = null!;
    public FadeInChildrenHelper m_EquipmentsRoot = null!;

    public SceneObject m_DetailObj = null!;
    public Label m_LevelText = null!;
    public Label m_ExpText = null!;
    public Label m_NameText = null!;
    public Label m_DescText = null!;
    public Button m_UpgradeButton = null!;

    public SceneObject m_UpgradeObj = null!;
    public RectTransform m_UpgradeRoot = null!;
    public Label m_UpgradeInfoText = null!;
    public Button m_UpgradeConfirmButton = null!;
    public Button m_UpgradeCancelButton = null!;
    public Button m_AutoSelectButton = null!;

    private static readonly string _equipmentItemPath = UIManager.TemplateOf("Items/EquipmentItem");

    /// <summary>What is to be used up, in the order chosen.</summary>
    private readonly List<EquipmentInstance> _selectedEquipments = [];

    private EquipmentType _selectedType = EquipmentType.Weapon;
    private EquipmentInstance? _selectedEquipment;
    private EquipmentItemUI? _selectedEquipmentItemUI;
    private ScrollView _scrollRect = null!;
    private UnseenPieces _newEquipList = null!;

    public override bool IsFullScreen => true;

    private static GameData? Player => GameHostApiCtrl.Current?.Root;

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        m_UpgradeCancelButton.Clicked = CloseUpgradePanel;
        RegisterWidget(m_StatusBarWidget).BindNormalBar(GameHostApiCtrl.Current);
        BindTab(m_WeaponToggle, EquipmentType.Weapon);
        BindTab(m_ArmorToggle, EquipmentType.Armor);
        BindTab(m_AccessoryToggle, EquipmentType.Accessory);
        _scrollRect = m_EquipmentsRoot.Transform.Parent!.Parent!.Owner.Get<ScrollView>()!;
        _scrollRect.Changed += _ => OnScroll();
        RefreshList(_selectedType);
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_equipments");

    private void BindTab(Toggle tab, EquipmentType type)
    {
        tab.BindToggle(isOn =>
        {
            // The tab that goes off reports, too.
            if (!isOn)
                return;
            m_EquipmentsRoot.Transform.BeginAtTop();
            RefreshList(_selectedType = type);
        });
        tab.GetBelow<DotBinder>(includeInactive: true)?.SetCheckRedDotFunc(() => OfType(type).Any(piece => _newEquipList.Contains(piece.UUID)));
    }

    private static IEnumerable<EquipmentInstance> OfType(EquipmentType type) => Player?.Equipments.Where(piece => piece.Data?.Type == type) ?? [];

    /// <summary>What heroes wear, then the best.</summary>
    private static IEnumerable<EquipmentInstance> Sort(IEnumerable<EquipmentInstance> pieces) => pieces
        .OrderByDescending(piece => (piece.IsEquipped ? 1000 : 0) + 100 * piece.Star + 10 * piece.Level)
        .ThenBy(piece => piece.BeanID, StringComparer.Ordinal);

    private void RefreshList(EquipmentType type)
    {
        _newEquipList = UnseenPieces.Equipment();
        var list = m_EquipmentsRoot.Transform;
        list.Fill(Sort(OfType(type)), piece =>
        {
            var item = CreateItem(piece, list);
            item.m_Button.Clicked = () => Choose(piece, item);
            item.SetDot(_newEquipList.Contains(piece.UUID));
            return item;
        });
        if (_selectedEquipment is null && list.Children is [var first, ..])
            first.Owner.Get<Button>()!.Click();
        m_EquipmentsRoot.BeginFadeIn();
        ShowDots();
        LookSoon().CatchAndLog();
    }

    private static EquipmentItemUI CreateItem(EquipmentInstance piece, Transform parent)
    {
        var item = UIManager.CreatePrefabInstance<EquipmentItemUI>(_equipmentItemPath, parent)!;
        item.Owner.Name = piece.UUID ?? "";
        item.BindInstance(piece, null, piece.Owner);
        return item;
    }

    private void ShowDots()
    {
        foreach (var tab in (Toggle[])[m_ArmorToggle, m_AccessoryToggle, m_WeaponToggle])
            tab.GetBelow<DotBinder>(includeInactive: true)?.OnCheckRedDot();
    }

    private async Task LookSoon()
    {
        await Frame.Wait(0.1f);
        if (!this.IsGone())
            OnScroll();
    }

    private void OnScroll()
    {
        if (_newEquipList.See(_scrollRect.InSight(m_EquipmentsRoot.Transform)))
            ShowDots();
    }

    private void Choose(EquipmentInstance piece, EquipmentItemUI item)
    {
        _selectedEquipmentItemUI.Alive()?.SetStatus(false);
        (_selectedEquipment, _selectedEquipmentItemUI) = (piece, item);
        item.SetStatus(true);
        if (_newEquipList.See(piece.UUID))
            ShowDots();
        item.SetDot(false);
        RefreshUpgradeInfo(piece, _selectedEquipments);
        ShowDetailInfo(piece);
        // What is confirmed holds for the piece that the player sees.
        if (m_UpgradeObj.Active)
            ShowUpgradePanel(piece);
    }

    private void ShowDetailInfo(EquipmentInstance piece)
    {
        m_DetailObj.ComeInFrom(new(500, 0));
        RefreshDetailInfo(piece, _selectedEquipments);
        m_UpgradeButton.Clicked = () => ShowUpgradePanel(piece);
    }

    /// <summary>The piece as it is, and what it gains by using up others.</summary>
    private void RefreshDetailInfo(EquipmentInstance target, List<EquipmentInstance> materials)
    {
        var (level, newEffects, _) = Preview(target, materials);
        var gain = level - target.Level;
        m_LevelText.Text = $"等级：{target.Level}{(gain > 0 ? $"<color=#00ff00> +{gain}</color>" : "")}/{EquipmentHelper.GetEquipmentMaxLevel(target.Star)}";
        m_ExpText.Text = $"经验：{target.Exp} + <color=#ff0000>{EquipmentHelper.CalcEquipExp(materials)}</color>/ {EquipmentHelper.GetCurrentLevelMaxExp(target.Star, target.Level)}";
        m_NameText.Text = $"{target.Data?.showname}  {target.Star}星";
        var effects = CommonHelperClient.GetEquipTriggerAndTaozhuangInfo(target, 1);
        // Above the materials there is room for all of them only in letters of one size.
        if (m_UpgradeObj.Active)
            effects = Sizes().Replace(effects, "").Replace("\n\n", "\n", StringComparison.Ordinal);
        m_DescText.Text = effects + (newEffects > 0 ? $"\n<color=#E08F34>新增词条：{newEffects}</color>" : "");
    }

    [GeneratedRegex("</?size[^>]*>")]
    private static partial Regex Sizes();

    private static (int Level, int NewEffects, int Cost) Preview(EquipmentInstance target, List<EquipmentInstance> materials)
    {
        var level = target.Level;
        var exp = EquipmentHelper.CalcEquipExp(materials) + target.Exp;
        var newEffects = EquipmentHelper.CalcLevelupResult(target, exp, EquipmentHelper.GetEquipmentMaxLevel(target.Star), ref level, out _, out var cost);
        return (level, newEffects, cost);
    }

    private void ShowUpgradePanel(EquipmentInstance target)
    {
        if (target.Level >= EquipmentHelper.GetEquipmentMaxLevel(target.Star))
        {
            CloseUpgradePanel();
            UITools.DisplayPopInfo("已满级！", PopKind.Refusal);
            return;
        }
        m_UpgradeButton.Owner.Active = false;
        m_UpgradeObj.Active = true;
        _selectedEquipments.Clear();
        List<EquipmentInstance> offered = [.. Sort(Player!.Equipments.Where(piece => piece != target && piece.CanOperate))];
        List<EquipmentItemUI> items = [];
        m_UpgradeRoot.Fill(offered, piece =>
        {
            var item = CreateItem(piece, m_UpgradeRoot);
            item.SetSelect(_selectedEquipments.Contains(piece));
            item.m_Button.Clicked = () =>
            {
                if (!_selectedEquipments.Remove(piece))
                    _selectedEquipments.Add(piece);
                ShowChosen();
            };
            items.Add(item);
            return item;
        });
        m_AutoSelectButton.Clicked = () =>
        {
            var suggested = EquipmentHelper.SelectSuggestUpgradeEquipments(target, [.. offered], MostSuggested);
            _selectedEquipments.Clear();
            _selectedEquipments.AddRange(offered.Where(suggested.Contains));
            ShowChosen();
            // There lies what is worth least.
            m_UpgradeRoot.Owner.GetAbove<ScrollView>()!.VerticalPosition = 0;
        };
        m_UpgradeConfirmButton.Clicked = () => Upgrade(target);
        ShowChosen();

        void ShowChosen()
        {
            foreach (var item in items)
                item.SetSelect(_selectedEquipments.Contains(item.Data!));
            RefreshDetailInfo(target, _selectedEquipments);
            RefreshUpgradeInfo(target, _selectedEquipments);
        }
    }

    private void RefreshUpgradeInfo(EquipmentInstance target, List<EquipmentInstance> materials)
    {
        var cost = Preview(target, materials).Cost;
        var text = $"消耗金钱：{cost}";
        m_UpgradeInfoText.Text = Player!.Money < cost ? $"<color=red>{text}</color>" : text;
        m_UpgradeConfirmButton.Interactable = CanUpgrade(target, materials);
    }

    private static bool CanUpgrade(EquipmentInstance target, List<EquipmentInstance> materials) =>
        materials.Count > 0 && materials.TrueForAll(piece => piece.CanOperate) && Preview(target, materials).Cost <= Player!.Money;

    private void Upgrade(EquipmentInstance target)
    {
        if (!CanUpgrade(target, _selectedEquipments))
            return;
        UITools.BlockUIConnectTask(async () =>
        {
            var before = target.Level;
            AudioManager.Instance?.PlayEffect("ui/recast_equipment.ogg");
            var reply = await UITools.WithLoadingUI(
                GameHostApiCtrl.Current!.LevelUpEquipment(target.UUID!, _selectedEquipments.ConvertAll(piece => piece.UUID!)), "升级中……", 1);
            if (this.IsGone())
                return;
            if (reply != CommonRetCode.Success)
            {
                UITools.DisplayPopInfo("升级失败", PopKind.Refusal);
                return;
            }
            UITools.DisplayPopInfo($"升级成功！{before}->{target.Level}级", PopKind.Success);
            AudioManager.Instance?.PlayEffect("ui/levelup.ogg");
            CloseUpgradePanel();
            RefreshList(_selectedType);
            ShowDetailInfo(target);
        });
    }

    private void CloseUpgradePanel()
    {
        m_UpgradeButton.Owner.Active = true;
        m_UpgradeObj.Active = false;
        _selectedEquipments.Clear();
        if (_selectedEquipment is not null)
            RefreshDetailInfo(_selectedEquipment, _selectedEquipments);
    }
}
