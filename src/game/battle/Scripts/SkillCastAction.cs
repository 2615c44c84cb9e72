namespace K7.BattleSystem.Utility;

/// <summary>A cast that a role has in mind: at somebody, or at a point.</summary>
public sealed class SkillCastAction
{
    public readonly BattleSkillInstance Skill;
    public readonly Vector2 TargetPos;
    public readonly BattleRoleInstance? TargetRole;

    public SkillCastAction(BattleSkillInstance skill, Vector2 targetPos) => (Skill, TargetPos) = (skill, targetPos);

    public SkillCastAction(BattleSkillInstance skill, BattleRoleInstance targetRole) => (Skill, TargetRole) = (skill, targetRole);
}
