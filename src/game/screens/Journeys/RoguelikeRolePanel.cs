using RV58.Roguelike;

namespace QinglanValley;

/// <summary>Heroes and skills as they are in the running journey.</summary>
public sealed class RoguelikeRolePanel : RoleBrowser
{
    private FakeRoguelikeRuntimeData _logic = new();
    private List<string> _roleList = [], _skillList = [];
    private string? _currentRole, _currentSkill;

    public override void ShowRoleInfo(string? roleKey)
    {
        _currentSubPanelIndex = Properties;
        m_RoleToggle.IsOn = true;
        Fill(GameCardType.HERO, WithLevels(_roleList, _logic.RoleCards), roleKey, _logic.CurRoleCards, ChangeRole);
        Choose(_roleList.IndexOf(roleKey ?? ""));
    }

    public override void ShowSkillInfo(string? skillKey)
    {
        _currentSubPanelIndex = Skill;
        m_SkillToggle.IsOn = true;
        Fill(GameCardType.SKILL, WithLevels(_skillList, _logic.SkillCards), skillKey, _logic.CurSkillCards, ChangeSkill);
        Choose(_skillList.IndexOf(skillKey ?? ""));
    }

    protected override void OnSpawn()
    {
        base.OnSpawn();
        _logic = UIManager.Instance.GetWindow<RoguelikeDeckPanel>()?.Run ?? Running() ?? Saved() ?? _logic;
        _roleList = [.. _logic.RoleCards.Keys];
        _skillList = [.. _logic.SkillCards.Keys];
        m_RoleToggle.Changed += on =>
        {
            if (on && _currentSubPanelIndex == Skill)
                ShowRoleInfo(_currentRole);
        };
        m_SkillToggle.Changed += on =>
        {
            if (!on || _currentSubPanelIndex == Skill)
                return;
            if (_skillList.Count > 0)
            {
                ShowSkillInfo(_currentSkill);
                return;
            }
            UITools.DisplayPopInfo("暂无功法");
            m_RoleToggle.IsOn = true;
        };
        DoShow();
    }

    protected override void DoShow()
    {
        var role = _currentSubPanelIndex == Skill ? null : _currentRole;
        var skill = _currentSubPanelIndex == Skill ? _currentSkill : null;
        m_RoleModelParent.Owner.Active = m_SkillListObject.Active = role is not null;
        m_PropertySubPanel.Show(role is not null);
        m_SkillSubPanel.Show(skill is not null);
        if (role is not null)
            m_PropertySubPanel.ShowRoguelikeRoleInfo(role, _logic.RoleCards[role], _logic);
        if (skill is not null)
            m_SkillSubPanel.ShowRoguelikeSkillInfo(skill, _logic.SkillCards[skill]);
    }

    /// <summary>With all that has changed since it was saved.</summary>
    private static FakeRoguelikeRuntimeData? Running() =>
        UIManager.Instance.GetWindow<RoguelikeMainPanel>() is null ? null : RoguelikeLogic.Instance._roguelikeRuntimeData;

    private static FakeRoguelikeRuntimeData? Saved() =>
        GameData.RoguelikeData.CurrentRecordKey is { Length: > 0 } record && FakeRoguelikeRuntimeData.IsDataExist(record, GameData)
            ? FakeRoguelikeRuntimeData.LoadFromData(record, GameData)
            : null;

    private static IEnumerable<(string Key, int Level)> WithLevels(List<string> keys, Dictionary<string, int> levels) => keys.Select(key => (key, levels[key]));

    private void ChangeRole(string roleKey)
    {
        _currentRole = roleKey;
        ShowName(BattleAssetLoader.Get<RoleAsset>(roleKey)?.Name, "R");
        ShowModel(roleKey);
        DoShow();
    }

    private void ChangeSkill(string skillKey)
    {
        _currentSkill = skillKey;
        DoShow();
    }
}
