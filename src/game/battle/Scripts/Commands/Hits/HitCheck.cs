namespace K7.BattleSystem;

/// <summary>Hits everybody around a role whom the casting skill reaches.</summary>
[KXSkillCmd("hit_check")]
public sealed class HitCheck : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (cast.GetCastSkill() is { } skill)
            cast.CastRole!.Skill.ExecuteHitAction(skill, role.Transform.Position);
    }
}
