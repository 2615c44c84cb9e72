namespace K7.BattleSystem;

/// <summary>Whatever a role does, it stops, unless it is unstoppable.</summary>
[KXSkillCmd("interrupt")]
public sealed class Interrupt : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (role.Buff.Has("不可阻挡"))
            return;
        role.Stat.SetBlock(0, true, false);
        role.Stat.IsCollider = true;
        role.Movement.StopMove();
        battle.CommandSystem.CancelRoleSkillCmds(role.Id, true, cast.CastSource);
        battle.View.RoleStopTimeline(role);
    }
}
