namespace K7.BattleSystem;

/// <summary>The role may attack at once.</summary>
[KXSkillCmd("cancel_attack_delay")]
public sealed class CancelAttackDelay : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (role.Skill.AttackSkills.Length == 0)
            return;
        foreach (var skill in role.Skill.AttackSkills)
            skill?.CDTimer = 0;
        role.Stat.AttackTimer = 0;
    }
}
