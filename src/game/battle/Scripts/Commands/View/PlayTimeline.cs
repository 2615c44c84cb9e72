/*
 * Plays a timeline on the role after optionally moving and turning it. The move comes first, so
 * that the role turns towards the other from its new place. A role that is dead, blocked or
 * stunned is left as it is, unless IsForce is 1.
 */
namespace K7.BattleSystem;

/// <summary>Plays a scene of the role's, which may begin at another place.</summary>
[KXSkillCmd("timeline")]
public sealed class PlayTimeline : SkillCmd
{
    public string? Timeline { get; set; }

    /// <summary>1: whatever its state.</summary>
    public int IsForce { get; set; }
    public string? OffsetBasePos { get; set; }
    public float OffsetPosX { get; set; }
    public float OffsetPosY { get; set; }
    public float OffsetPosZ { get; set; }
    public string? FaceToRole { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (IsForce != 1 && (role.Stat.IsDead || role.Stat.IsBlock || role.Attr.Stun))
            return;
        // The offsets count only when a base point is given.
        if (!string.IsNullOrEmpty(OffsetBasePos))
        {
            // The offset turns with the caster, who may be another than the role that is moved.
            var turned = BattleConvertor.GetOffsetPos(new(OffsetPosX, OffsetPosY, OffsetPosZ), cast.CastRole!.Transform.Rotation);
            // Only x and z of the turned offset are added; the height stays that of the base
            // point.
            role.Transform.PositionVec3 = BattleConvertor.GetTagPosVec3(battle, cast, OffsetBasePos, role) + new Vector3(turned.x, 0, turned.z);
            role.Movement.SyncPositionToPlugin();
        }
        if (BattleConvertor.GetRoleInstance(battle, cast, FaceToRole) is { } other)
            role.Movement.LookAt(other.Transform.Position);
        battle.View.RolePlayTimeline(role, Timeline, cast.RunInBulletTime);
    }
}
