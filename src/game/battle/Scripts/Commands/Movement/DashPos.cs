/*
 * Sets the role's position directly, height included, without a path or a duration, then syncs the
 * movement plugin, which is told of the change separately.
 */
namespace K7.BattleSystem;

/// <summary>Is at a point at once.</summary>
[KXSkillCmd("dash_pos")]
public sealed class DashPos : SkillCmd
{
    public string? Tar { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        role.Transform.PositionVec3 = BattleConvertor.GetTagPosVec3(battle, cast, Tar, role);
        role.Movement.SyncPositionToPlugin();
    }
}
