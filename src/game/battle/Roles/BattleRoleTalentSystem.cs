namespace K7.BattleSystem;

/// <summary>A role's talents. Their scripts bind the triggers that make them work.</summary>
public sealed class BattleRoleTalentSystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    private readonly HashSet<string> active = [];

    public List<TalentAsset?> TalentList { get; set; } = [];

    /// <summary>Begins anew: what was bound before is gone.</summary>
    public void InitTriggers()
    {
        _role.Trigger.Reset();
        active.Clear();
        foreach (var talent in TalentList)
        {
            if (talent is not null && !active.Contains(talent.Key))
                BindTalents(talent);
        }
    }

    public void BindTalents(TalentAsset talent)
    {
        active.Add(talent.Key);
        SkillCastHelper.AddCmdToExecuteList(
            _battle, new BattleCastContext { CastRole = _role, CardLevel = _role.Level }, talent.TriggerCmds);
    }
}
