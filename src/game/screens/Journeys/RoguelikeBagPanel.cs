/*
 * Lists the heroes or the skills that the current journey holds and shows the details of the one
 * that was pressed. Either toggle leads to List, which builds a row per key from RoguelikeLogic,
 * binds both of its buttons and then opens the first row through OnCardClick. The team itself is
 * kept in RoguelikeLogic: the status button changes it there, and BindStatus then reads it back to
 * set the button's text and next action.
 */
using QinglanValley;

namespace RV58.Roguelike;

/// <summary>All cards of a journey, with their values. Each can join the team or leave it.</summary>
public sealed class RoguelikeBagPanel : UIWindow
{
    /// <summary>
    /// Counted from 1, so it picks the third entry of a level curve.
    /// </summary>
    private const int BaseLevel = 3;

    public Button m_CloseBtn = null!;
    public Label m_CardName = null!;
    public Toggle m_RoleToggle = null!;
    public Toggle m_SkillToggle = null!;
    public Transform m_CardContent = null!;
    public Image m_SkillCardImage = null!;
    public Label m_RoleInfo = null!;
    public SceneObject m_SkillsContent = null!;
    public TurningFigure m_RoleModelParent = null!;
    public Label m_AttackName = null!;
    public Label m_ActiveSkillName = null!;
    public Label m_PassiveSkillName = null!;
    public RoguelikeBagCardUI m_CardItemPrefab = null!;

    private readonly RoguelikeLogic _logic = RoguelikeLogic.Instance;

    /// <summary>
    /// Also runs when the toggle is switched off; List ignores that call, so the list is filled by
    /// the toggle that comes on.
    /// </summary>
    public void OnRoleToggleValueChange(bool isOn) => List(isOn, RoguelikeCards.Role, _logic.GetRoleCards().Keys);
    public void OnSkillToggleValueChange(bool isOn) => List(isOn, RoguelikeCards.Skill, _logic.GetSkillCards().Keys);

    /// <param name="type">1 for a hero, 2 for a skill.</param>
    public void OnCardClick(string cardKey, int type)
    {
        var isRole = type == RoguelikeCards.Role;
        m_RoleModelParent.Owner.Active = m_SkillsContent.Active = isRole;
        m_SkillCardImage.Owner.Active = !isRole;
        m_RoleInfo.Text = GetCardInfo(cardKey, type);
        m_CardName.Text = (isRole ? BattleAssetLoader.Get<RoleAsset>(cardKey)?.Name : BattleAssetLoader.Get<CardAsset>(cardKey)?.Name) ?? cardKey;
        if (!isRole)
        {
            m_SkillCardImage.Sprite = CardCovers.Skill(cardKey);
        }
        else if (BattleAssetLoader.Get<RoleAsset>(cardKey) is { } role)
        {
            ShowModel(role);
            ShowSkill(role);
        }
    }

    public void ShowModel(RoleAsset roleAsset)
    {
        // The high prefab wins unless it is null or empty. Without a model asset the figure isn't
        // changed.
        if (BattleAssetLoader.Get<RoleModelAsset>(roleAsset.Model) is { } model)
            m_RoleModelParent.Show(World.Current.Assets.Get<SceneObject>(model.HighPrefab is { Length: > 0 } high ? high : model.Prefab ?? ""));
    }

    public void ShowSkill(RoleAsset roleAsset)
    {
        m_AttackName.Text = NameOf(roleAsset.AttackSkills?.FirstOrDefault());
        m_ActiveSkillName.Text = NameOf(roleAsset.Aoyi?.FirstOrDefault());
        m_PassiveSkillName.Text = BattleAssetLoader.Get<TalentAsset>(roleAsset.Talents)?.Name ?? roleAsset.Talents ?? "";

        // Falls back to the key itself when no asset has it, and to an empty text when the role
        // names no skill.
        static string NameOf(string? skill) => BattleAssetLoader.Get<SkillAsset>(skill)?.Name ?? skill ?? "";
    }

    /// <summary>A hero's values as they are at the third level, and what the journey has added; nothing for a skill.</summary>
    public string GetCardInfo(string roleKey, int type)
    {
        if (type != RoguelikeCards.Role || ConfigTable.Get<BattleRoleBean>(roleKey) is not { } role)
            return "";
        // Without a curve for this value, the role's own number stands in.
        var attack = Level("DPS" + role.Dps, BaseLevel) ?? role.Dps;
        var health = Level("生命" + role.MaxHp, BaseLevel) ?? role.MaxHp;
        // Falls back to the base health, so that the gain then shows as 0.
        var grown = Level("生命" + role.MaxHp, _logic.GetCardLevel(roleKey)) ?? health;
        // The journey's gain is a share of the base attack, cut to a whole number: a delta of 0.25
        // on 50 gives 12. Text that isn't a number gives 0.
        var more = RunText.IsNumber(attack ?? "", out var strength) ? (int)(_logic.GetRoleDpsDelta(roleKey) * strength) : 0;
        return $"生命值：{health} + {(RunText.IsNumber(grown ?? "", out var now) && RunText.IsNumber(health ?? "", out var first) ? now - first : 0):0}\n攻击力：{attack} + {more}\n" +
            $"攻击段数：{role.AtkCombo}\n攻击距离：{role.AtkRange}\n攻击间隔：{role.AtkDur}\n移动速度：{role.MoveSpeed}";

        // Reads one entry of a curve such as "100|120|150|180": level 3 gives 150 and level 4
        // gives 180, so health reads "150 + 30". Levels outside the curve take its nearest end, so
        // level 9 also gives 180.
        static string? Level(string curve, int level) =>
            ConfigTable.Get<BattleLevelFactorBean>(curve + RoguelikeCards.Suffix)?.Val?.Split('|') is { } values ? values[Math.Clamp(level, 1, values.Length) - 1] : null;
    }

    public void OnAddTeamClick(string cardKey, int type, Button btn)
    {
        if (_logic.IsCardCanAddToTeam(type))
            return;
        _logic.AddCardToCurTeam(cardKey, type);
        BindStatus(cardKey, type, btn);
    }

    public void OnRemoveTeamClick(string cardKey, int type, Button btn)
    {
        _logic.RemoveCardFromCurTeam(cardKey);
        BindStatus(cardKey, type, btn);
    }

    protected override void OnSpawn()
    {
        m_CloseBtn.BindButton(Close);
        m_RoleToggle.BindToggle(OnRoleToggleValueChange);
        m_SkillToggle.BindToggle(OnSkillToggleValueChange);
        // Fills the list at once, without waiting for a toggle to be pressed.
        OnRoleToggleValueChange(true);
    }

    private void List(bool isOn, int type, IEnumerable<string> keys)
    {
        if (!isOn)
            return;
        m_CardContent.ClearChildren();
        m_CardContent.BeginAtTop();
        foreach (var key in keys)
        {
            var card = m_CardItemPrefab.Instantiate(m_CardContent);
            card.Show(type == RoguelikeCards.Role ? CardCovers.Role(key) : CardCovers.Skill(key), () => OnCardClick(key, type));
            BindStatus(key, type, card.m_StatusBtn);
        }
        // With no cards, the details stay as they were.
        if (keys.FirstOrDefault() is { } first)
            OnCardClick(first, type);
    }

    /// <summary>
    /// Must run after each change of the team. Text and action come from the same answer, so the
    /// button does what it says.
    /// </summary>
    private void BindStatus(string cardKey, int type, Button btn)
    {
        var isInTeam = _logic.IsCardInCurTeam(cardKey);
        btn.Label!.Text = isInTeam ? "下阵" : "上阵";
        btn.BindButton(isInTeam ? () => OnRemoveTeamClick(cardKey, type, btn) : () => OnAddTeamClick(cardKey, type, btn));
    }
}

/// <summary>A card that the journey has, and the button that puts it into the team or takes it out.</summary>
public sealed class RoguelikeBagCardUI : Component
{
    public Image m_Cover = null!;
    public Button m_StatusBtn = null!;

    public void Show(Sprite? cover, Action clicked)
    {
        m_Cover.Sprite = cover;
        // Pressing the card itself needs a Button on this same object, apart from m_StatusBtn,
        // which the panel binds.
        Get<Button>()!.Clicked = clicked;
    }
}
