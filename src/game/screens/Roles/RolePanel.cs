/*
 * Switches between the player's heroes and skills and shows the chosen one in the sub-panel of the
 * current tab. One index holds the state: Skill means the skill list, the other values are tabs of
 * a hero. A click on a card reaches ChangeRole or ChangeSkill, which store the choice and call
 * DoShow, and DoShow decides which sub-panels are visible. The list toggles call the Show methods
 * and the Show methods set those toggles, so the index must change before a list toggle does, to
 * keep them from calling each other again.
 */
namespace QinglanValley;

/// <summary>The player's heroes and skills.</summary>
public sealed class RolePanel : RoleBrowser
{
    private HeroInstance? _currentRole;
    private SkillInstance? _currentSkill;

    public Toggle m_PropertyButton = null!;
    public Toggle m_EquipButton = null!;
    public Toggle m_TalentButton = null!;
    public Toggle? m_InfoButton;
    public SceneObject m_ToggleParent = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public LevelBarWidget m_LevelBarWidget = null!;
    public DropDown m_FilterDropdown = null!;
    public RoleEquipSubPanel m_EquipSubPanel = null!;
    public RoleTalentSubPanel m_TalentSubPanel = null!;

    /// <summary>One character for what the hero is good at.</summary>
    public Label TagText { get; set; } = null!;

    public Label DescText { get; set; } = null!;

    /// <summary>What he learned, and what for.</summary>
    public Label SchoolText { get; set; } = null!;

    public override void ShowRoleInfo(string? roleKey)
    {
        if (_currentSubPanelIndex == Skill)
            _currentSubPanelIndex = Properties;
        m_RoleToggle.IsOn = true;
        // A key that is null or not in the list gives -1, which Choose turns into the first card.
        Choose(RefreshRoleList().FindIndex(hero => hero.Key == roleKey));
    }

    public override void ShowSkillInfo(string? skillKey)
    {
        // Set before the toggle: its handler then sees Skill already and doesn't call back here.
        _currentSubPanelIndex = Skill;
        m_SkillToggle.IsOn = true;
        Choose(RefreshSkillList().FindIndex(skill => skill.Key == skillKey));
    }

    public override void CheckCardItemDot()
    {
        base.CheckCardItemDot();
        m_RoleToggle.GetBelow<DotBinder>(includeInactive: true)?.OnCheckRedDot();
        m_SkillToggle.GetBelow<DotBinder>(includeInactive: true)?.OnCheckRedDot();
    }

    /// <summary>Somebody tells how cards get better. On journeys they do so by other ways.</summary>
    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_cards");

    protected override void OnSpawn()
    {
        base.OnSpawn();
        RegisterWidget(m_StatusBarWidget);
        m_StatusBarWidget.BindNormalBar(GameHostApiCtrl.Current);
        RegisterWidget(m_LevelBarWidget);
        RegisterWidget(m_EquipSubPanel);
        RegisterWidget(m_TalentSubPanel);

        Tab(m_PropertyButton, Properties);
        Tab(m_EquipButton, Equipment);
        Tab(m_TalentButton, Talent);
        // Each list belongs to a tab, whoever switches it on.
        m_RoleToggle.Changed += on =>
        {
            if (!on || _currentSubPanelIndex != Skill)
                return;
            // The index is still Skill here, so the tab's handler ignores this and draws nothing.
            // ShowRoleInfo then sets the index to Properties, which matches the tab now lit.
            m_PropertyButton.IsOn = true;
            ShowRoleInfo(_currentRole?.Key);
        };
        m_SkillToggle.Changed += on =>
        {
            if (on && _currentSubPanelIndex != Skill)
                ShowSkillInfo(_currentSkill?.Key);
        };
        // Sorts the list again without choosing a card: Fill marks the current one, and the
        // details beside it stay.
        m_FilterDropdown.Changed += _ =>
        {
            if (m_RoleToggle.IsOn)
                RefreshRoleList();
            else
                RefreshSkillList();
        };
        m_RoleToggle.GetBelow<DotBinder>(includeInactive: true)?.SetCheckRedDotFunc(GameData.HasRoleCardCanLevelUp);
        m_SkillToggle.GetBelow<DotBinder>(includeInactive: true)?.SetCheckRedDotFunc(GameData.HasSkillCardCanLevelUp);
        CheckCardItemDot();
        DoShow();
    }

    protected override void DoShow()
    {
        // At most one of the two is set, so the panels of heroes and of skills are not shown
        // together. Before the first choice both are null and all the sub-panels are hidden.
        var hero = _currentSubPanelIndex == Skill ? null : _currentRole;
        var skill = _currentSubPanelIndex == Skill ? _currentSkill : null;
        m_ToggleParent.Active = m_RoleModelParent.Owner.Active = hero is not null;
        m_PropertySubPanel.Show(hero is not null && _currentSubPanelIndex == Properties);
        m_SkillListObject.Active = m_PropertySubPanel.Visible;
        m_EquipSubPanel.Show(hero is not null && _currentSubPanelIndex == Equipment);
        m_TalentSubPanel.Show(hero is not null && _currentSubPanelIndex == Talent);
        m_SkillSubPanel.Show(skill is not null);
        if (skill is not null)
            m_SkillSubPanel.ShowSkillInfo(skill);
        if (hero is null)
            return;
        // Built anew on each call, so switching tabs after a change of equipment gives fresh
        // values.
        var role = FinalHeroInstanceFactory.Generate(GameData, hero, 0);
        switch (_currentSubPanelIndex)
        {
            case Properties: m_PropertySubPanel.ShowRoleInfo(role); break;
            case Equipment: m_EquipSubPanel.ShowRoleInfo(role); break;
            case Talent: m_TalentSubPanel.ShowRoleInfo(role); break;
        }
    }

    private void Tab(Toggle toggle, int index) => toggle.Changed += on =>
    {
        // While skills are shown, a tab may light up but must not change the index, or DoShow
        // would hide the skill.
        if (!on || _currentSubPanelIndex == Skill)
            return;
        _currentSubPanelIndex = index;
        DoShow();
    };

    private List<HeroInstance> RefreshRoleList()
    {
        // The same order goes to Fill and to the caller, so an index in this list is also that of
        // the card.
        var heroes = Sorted(GameData.KnownHeroes, static hero => hero.Level, static hero => hero.Rarity);
        Fill(GameCardType.HERO, heroes.Select(static hero => (hero.Key, hero.Level)), _currentRole?.Key, GameData.GetDeckRoleCards(0), ChangeRole);
        return heroes;
    }

    private List<SkillInstance> RefreshSkillList()
    {
        var skills = Sorted(GameData.KnownSkills, static skill => skill.Level, static skill => skill.Rarity);
        Fill(GameCardType.SKILL, skills.Select(static skill => (skill.Key, skill.Level)), _currentSkill?.Key, GameData.GetDeckSkillCards(0), ChangeSkill);
        return skills;
    }

    /// <summary>
    /// The sort is stable: levels 3, 5, 3 come out as 5 and then the two 3s in the order they came
    /// in. Index 2 keeps that incoming order for all.
    /// </summary>
    private List<T> Sorted<T>(IEnumerable<T> cards, Func<T, int> level, Func<T, int> rarity) => m_FilterDropdown.Index switch
    {
        0 => [.. cards.OrderByDescending(level)],
        1 => [.. cards.OrderByDescending(rarity)],
        2 => [.. cards],
        _ => throw new InvalidOperationException("未知的排序类型"),
    };

    private void ChangeRole(string roleKey)
    {
        // Also runs when a level-up clicks the current card again, so the hero is fetched anew by
        // his key.
        _currentRole = GameData.GetHeroByKey(roleKey);
        ShowName(_currentRole?.showname, GameData.GetGameCardByKey(roleKey)?.quality);
        var role = BattleAssetLoader.Get<RoleAsset>(roleKey);
        TagText.Text = role?.Tag is { Length: > 0 } tag ? tag[..1] : "";
        TagText.Transform.Parent!.Owner.Active = TagText.Text.Length > 0;
        DescText.Text = role?.Desc ?? "";
        SchoolText.Text = string.Join(" · ", new[] { role?.Wuxue, role?.Tag }.Where(static word => !string.IsNullOrEmpty(word)));
        // The model comes first because it sets the accent of the property panel, which DoShow may
        // then fill.
        ShowModel(roleKey);
        DoShow();
    }

    private void ChangeSkill(string skillKey)
    {
        _currentSkill = GameData.GetSkillByKey(skillKey);
        DoShow();
    }
}

/// <summary>The place for a hero's talents. It looks as its template says, whoever is shown.</summary>
public sealed class RoleTalentSubPanel : UIWindowWidget
{
    public Label m_NameText = null!;
    public Label m_LevelText = null!;
    public Label m_LevelUpNeedText = null!;
    public Label m_PropertyText = null!;
    public Label m_DescText = null!;
    public Button m_LevelUpButton = null!;

    public void ShowRoleInfo(FinalHeroInstance roleInstance) { }
}
