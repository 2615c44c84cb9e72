/*
 * Shows a hero's three places for equipment and lets the player put on, swap or take off a piece.
 * ShowRoleInfo draws the hero and all his effects; a click on a worn piece goes to
 * ShowEquipmentInfo, and one on an empty place to the selection list. Both ways of changing end in
 * Change, which asks the host and then draws the hero again. ShowRoleInfo has to come first,
 * because Change redraws only the hero it remembered.
 */
namespace QinglanValley;

/// <summary>What a hero wears, and what it does for him.</summary>
public sealed class RoleEquipSubPanel : UIWindowWidget
{
    private const string _equipmentItemPath = "Assets/BuildSource/Prefabs/UI/Items/EquipmentItem.prefab";

    public Label m_NameText = null!;
    public Label m_LevelText = null!;
    public Label m_TriggerText = null!;
    public Label m_TaozhuangTriggerText = null!;
    public Transform m_WeaponRoot = null!;
    public Transform m_ArmorRoot = null!;
    public Transform m_AccessoryRoot = null!;
    public Button m_ReplaceButton = null!;
    public Button m_UnEquipButton = null!;

    /// <summary>Stands where the buttons are, until a piece is chosen.</summary>
    public SceneObject HintText { get; set; } = null!;

    /// <summary>
    /// Kept for Change, whose answer comes later and brings no hero along. It is null until
    /// ShowRoleInfo runs, and until then a successful change redraws nothing.
    /// </summary>
    private FinalHeroInstance? _roleInstance;

    private static GameData GameData => GameHostApiCtrl.Current!.Root!;

    public void ShowRoleInfo(FinalHeroInstance roleInstance)
    {
        _roleInstance = roleInstance;
        var hero = roleInstance.HeroInstance;
        // Main, lesser and set effects go through one merge, so the sheet describes them together
        // rather than piece by piece.
        var effects = TriggerHelper.MergeTriggerDelegates([.. hero.GetAllEquipmentMainTrigger(), .. hero.GetAllEquipmentSubTrigger(), .. hero.GetTaozhuangTrigger()]);
        // With no piece chosen the name, level and set texts are empty, which hides their labels.
        Describe("", "", string.Concat(effects.Select(effect => "\n" + CommonHelperClient.GetDesc(effect))), "");
        // They belong to the piece that was chosen, perhaps another hero's.
        OfferChange(false);
        ShowEquipments(hero);
    }

    public void ShowEquipments(HeroInstance heroInstance)
    {
        ShowPlace(m_WeaponRoot, EquipmentType.Weapon);
        ShowPlace(m_ArmorRoot, EquipmentType.Armor);
        ShowPlace(m_AccessoryRoot, EquipmentType.Accessory);

        void ShowPlace(Transform root, EquipmentType type)
        {
            root.ClearChildren();
            // Looked up once and held by the click below, so the item reacts to what was worn when
            // it was drawn. The redraw after a successful change builds new items.
            var worn = heroInstance.GetEquipmentByType(type);
            UIManager.CreatePrefabInstance<EquipmentItemUI>(_equipmentItemPath, root)?.BindInstance(worn, () =>
            {
                if (worn is null)
                    Choose(type, heroInstance);
                else
                    ShowEquipmentInfo(worn, heroInstance);
            });
        }
    }

    /// <summary>Shows a piece that he wears.</summary>
    public void ShowEquipmentInfo(EquipmentInstance? target, HeroInstance heroInstance)
    {
        OfferChange(target is not null);
        if (target is null)
            return;
        // Both buttons are bound anew for each piece, because they act on the piece and hero
        // captured here. A piece without data asks for type None.
        m_ReplaceButton.Clicked = () => Choose(target.Data?.Type ?? EquipmentType.None, heroInstance);
        m_UnEquipButton.Clicked = () => Change(api => api.UnEquipEquipment(target.UUID!, heroInstance.Key));

        var main = target.MainTrigger is { } trigger ? TriggerHelper.GetMainTriggerTotalEffectByLevel(trigger, target.Level) : null;
        Describe(
            $"{target.Data?.showname ?? "残破的装备"} {target.Star}星",
            $"等级:{target.Level}/{EquipmentHelper.GetEquipmentMaxLevel(target.Star)}",
            $"{target.Data?.GetTypeStr()}\n主词条：\n{main}\n副词条：\n{string.Join('\n', TriggerHelper.MergeTrigger(target.SubTriggers))}",
            "套装效果：\n" + DescribeSet(target, isActive: heroInstance.GetTaozhuangTrigger().Count > 0));
    }

    public void ChangeEquipment(EquipmentInstance equipmentInstance, HeroInstance heroInstance) =>
        Change(api => api.EquipEquipment(equipmentInstance.UUID!, heroInstance.Key));

    /// <summary>What can be put on there: free pieces, which are not locked.</summary>
    public static List<EquipmentInstance> GetEquipmentsByType(EquipmentType type) =>
        [.. GameData.Equipments.Where(piece => piece.CanOperate && piece.Data?.Type == type)];

    private static string DescribeSet(EquipmentInstance piece, bool isActive)
    {
        // A piece without data, without a set or with a set that has no trigger gets the word for
        // none.
        if (piece.Data?.Taozhuang?.trigger is not { } effect)
            return "无";
        var text = CommonHelperClient.GetDesc(effect);
        return isActive ? text : $"<color=gray>{text}</color>";
    }

    private void Describe(string name, string level, string effects, string set)
    {
        m_NameText.Transform.BeginAtTop();
        ReadOnlySpan<(Label, string)> texts = [(m_NameText, name), (m_LevelText, level), (m_TriggerText, effects), (m_TaozhuangTriggerText, set)];
        foreach (var (label, text) in texts)
        {
            label.Text = text;
            // An empty one takes no room.
            label.Owner.Active = text.Length > 0;
        }
    }

    private void OfferChange(bool offer)
    {
        m_ReplaceButton.Owner.Active = m_UnEquipButton.Owner.Active = offer;
        HintText.Active = !offer;
    }

    private void Choose(EquipmentType type, HeroInstance hero) =>
        UITools.ShowSelect(GetEquipmentsByType(type), chosen => ChangeEquipment(chosen, hero));

    /// <summary>
    /// A refusal shows the code's name and leaves the display as it was. A success goes back to the
    /// whole hero, with no piece chosen. The panel may be gone by the time the host answers, so
    /// that is checked before the redraw.
    /// </summary>
    private void Change(Func<GameHostApi, Task<CommonRetCode>> call) => UITools.BlockUIConnectTask(async () =>
    {
        var result = await call(GameHostApiCtrl.Current!);
        if (result != CommonRetCode.Success)
            UITools.DisplayPopInfo($"{result}", PopKind.Refusal);
        else if (!IsDestroyed && _roleInstance is { } shown)
            ShowRoleInfo(shown);
    });
}
