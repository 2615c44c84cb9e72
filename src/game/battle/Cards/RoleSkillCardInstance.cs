namespace K7.BattleSystem;

/// <summary>A card that makes its role cast a skill.</summary>
public abstract class RoleSkillCardInstance(
    BattleInstance battle, BattleCardType type, BattleRoleInstance role, BattleSkillInstance? skill)
    : BattleCardInstanceBase(battle, type, role.Team, role.Key, role.Level, skill?.Key ?? "")
{
    public BattleSkillInstance? BindSkill { get; } = skill;

    /// <summary>Whatever the role does, it drops it.</summary>
    protected void Interrupt(BattleRoleInstance role)
    {
        role.Stat.SetBlock(0, true, false);
        role.Stat.IsCollider = true;
        role.Movement.StopMove();
        _battle.CommandSystem.CancelRoleSkillCmds(role.Id, false, null);
        _battle.View.RoleStopTimeline(role);
    }

    protected bool CanExecute =>
        State == CardState.InExecutingQueue && BindSkill is not null && BindRole is { Stat.IsDead: false } && BindTeam.FightingRoleList.Contains(BindRole);
}
