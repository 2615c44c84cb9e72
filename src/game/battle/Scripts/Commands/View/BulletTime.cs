/*
 * Starts bullet time for the battle and the view, and sets a timer that ends it for both. The ids
 * of those reached are collected once, so start and finish name the same roles.
 */
namespace K7.BattleSystem;

/// <summary>Everything stands still but the cast and those whom it reaches.</summary>
[KXSkillCmd("bullet_time")]
public sealed class BulletTime : SkillCmd
{
    public float Duration { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (cast.GetCastSkill() is not { } skill)
            return;
        // Either list may be null, which counts as nobody.
        var (friends, enemies) = role.Skill.GetSkillCoverTargets(skill, cast.TargetPos);
        List<int> targets = [.. (friends ?? []).Concat(enemies ?? []).Select(static target => target.Id)];
        battle.StartBulletTime();
        battle.View.BulletTime(role, targets, Duration);
        // It has to update during bullet time, since its own callback is what ends it.
        battle.BattleObservable.Timer(
            Duration,
            _ =>
            {
                battle.StopBulletTime();
                battle.View.FinishBulletTime(role, targets);
            },
            isUpdateInBulletTime: true);
    }
}
