using System.Text.RegularExpressions;

namespace QinglanValley;

/// <summary>The player's equipment, type by type.</summary>
public sealed partial class EquipmentPanel : PiecePanel<EquipmentInstance>
{
    private const int MostSuggested = 6;

    public Toggle m_WeaponToggle = null!;
    public Toggle m_ArmorToggle = null!;
    public Toggle m_AccessoryToggle = null!;
    public FadeInChildrenHelper m_EquipmentsRoot = null!;
    public SceneObject m_DetailObj = null!;
    public Button m_AutoSelectButton = null!;

    private static readonly string _equipmentItemPath = UIManager.TemplateOf("Items/EquipmentItem");

    private EquipmentType _selectedType = EquipmentType.Weapon;

    protected override FadeInChildrenHelper List => m_EquipmentsRoot;

    protected override IEnumerable<EquipmentInstance> Free => Sort(Player!.Equipments.Where(piece => piece.CanOperate));

    protected override void OnSpawn()
    {
        base.OnSpawn();
        BindTab(m_WeaponToggle, EquipmentType.Weapon);
        BindTab(m_ArmorToggle, EquipmentType.Armor);
        BindTab(m_AccessoryToggle, EquipmentType.Accessory);
        Refresh();
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_equipments");

    protected override PieceItemUI CreateItem(EquipmentInstance piece, Transform parent)
    {
        var item = UIManager.CreatePrefabInstance<EquipmentItemUI>(_equipmentItemPath, parent)!;
        item.Owner.Name = piece.UUID ?? "";
        item.BindInstance(piece, null, piece.Owner);
        return item;
    }

    protected override void Refresh()
    {
        RefreshList(Sort(OfType(_selectedType)), UnseenPieces.Equipment());
        if (!HasChosen && m_EquipmentsRoot.Transform.Children is [var first, ..])
            first.Owner.Get<Button>()!.Click();
        OnSeen();
    }

    protected override void OnSeen()
    {
        foreach (var tab in (Toggle[])[m_ArmorToggle, m_AccessoryToggle, m_WeaponToggle])
            tab.GetBelow<DotBinder>(includeInactive: true)?.OnCheckRedDot();
    }

    protected override void RefreshDetailInfo(EquipmentInstance piece)
    {
        m_DetailObj.ComeInFrom(new(500, 0));
        m_AutoSelectButton.Clicked = () => UseSuggested(piece);
        base.RefreshDetailInfo(piece);
    }

    protected override void ShowGain(EquipmentInstance piece, string level, string exp, int fours)
    {
        (m_LevelText.Text, m_ExpText.Text) = (level, exp);
        m_NameText.Text = $"{piece.Data?.showname}  {piece.Star}星";
        var effects = CommonHelperClient.GetEquipTriggerAndTaozhuangInfo(piece, 1);
        // Above the materials there is room for all of them only in letters of one size.
        if (m_UpgradeObj.Active)
            effects = Sizes().Replace(effects, "").Replace("\n\n", "\n", StringComparison.Ordinal);
        m_DescText.Text = effects + (fours > 0 ? $"\n<color=#E08F34>新增词条：{fours}</color>" : "");
    }

    protected override Task<CommonRetCode> LevelUp(string piece, List<string> materials)
    {
        AudioManager.Instance?.PlayEffect("ui/recast_equipment.ogg");
        return GameHostApiCtrl.Current!.LevelUpEquipment(piece, materials);
    }

    private static IEnumerable<EquipmentInstance> OfType(EquipmentType type) => Player?.Equipments.Where(piece => piece.Data?.Type == type) ?? [];

    /// <summary>What heroes wear, then the best.</summary>
    private static IEnumerable<EquipmentInstance> Sort(IEnumerable<EquipmentInstance> pieces) => pieces
        .OrderByDescending(piece => (piece.IsEquipped ? 1000 : 0) + 100 * piece.Star + 10 * piece.Level)
        .ThenBy(piece => piece.BeanID, StringComparer.Ordinal);

    [GeneratedRegex("</?size[^>]*>")]
    private static partial Regex Sizes();

    private void UseSuggested(EquipmentInstance target)
    {
        var offered = Free.Where(piece => piece != target).ToList();
        Use(EquipmentHelper.SelectSuggestUpgradeEquipments(target, offered, MostSuggested).OrderBy(offered.IndexOf), target);
    }

    private void BindTab(Toggle tab, EquipmentType type)
    {
        tab.BindToggle(isOn =>
        {
            // The tab that goes off reports, too.
            if (!isOn)
                return;
            m_EquipmentsRoot.Transform.BeginAtTop();
            _selectedType = type;
            Refresh();
        });
        tab.GetBelow<DotBinder>(includeInactive: true)?.SetCheckRedDotFunc(() => OfType(type).Any(IsUnseen));
    }
}
