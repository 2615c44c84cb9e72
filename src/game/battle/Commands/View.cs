/*
 * Script commands of skills that mostly show something. Each takes its settable properties as
 * arguments, and its Execute hands them to battle.View together with the role it runs on. Two
 * reach further: PlayTimeline also moves and turns the role before its scene starts, and
 * BulletTime halts the battle's time and sets a timer that lets it go on.
 */
namespace K7.BattleSystem;

[KXSkillCmd("effect")]
public sealed class PlayEffect : SkillCmd
{
    public string? EftPath { get; set; }

    /// <summary>In seconds.</summary>
    public float EftDur { get; set; }

    /// <summary>"tag_pos,1,0": at the target, a step behind it.</summary>
    public string? EftPos { get; set; }
    public string? SoundEffect { get; set; }

    /// <summary>Without effect: the picture stays where it begins.</summary>
    public bool IsChainToTarget { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        battle.View.PlayEffect(EftPath ?? "", EftDur, At(cast, role), QuaternionServer.QuaternionToEuler(role.Transform.Rotation));
        battle.View.PlaySound(role, SoundEffect);
    }

    /// <summary>
    /// Finds where the effect plays. The offset is turned by the caster's rotation, not by that of
    /// the role, and then subtracted: "tag_pos,1,0" gives (1, 0, 0) times RangeSizeScale, taken
    /// away from the target's position. Without EftPos it is the role's own place.
    /// </summary>
    private Vector3 At(in BattleCastContext cast, BattleRoleInstance role)
    {
        var own = role.Transform.PositionVec3;
        if (string.IsNullOrEmpty(EftPos))
            return own;
        var parts = EftPos.Split(',');
        // Parts that are left out count as 0, so "tag_pos" alone is the exact place of the target.
        var offset = new Vector3(Part(1), 0, Part(2)) * BattleInstance.RangeSizeScale;
        // An unknown word, or "tag_pos" in a cast without a target role, falls back to the role's
        // own place. "des_pos" lays the flat target point on the ground, its y becoming z.
        var at = parts[0] switch
        {
            "tag_pos" => cast.TargetRole?.Transform.PositionVec3 ?? own,
            "des_pos" => new(cast.TargetPos.x, 0, cast.TargetPos.y),
            "last_battle_pos" => role.LastBattlePos,
            _ => own,
        };
        return at - BattleConvertor.GetOffsetPos(offset, cast.CastRole!.Transform.Rotation);

        float Part(int place) => place < parts.Length ? Float(parts[place]) : 0;
    }
}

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
        // A dead, blocked or stunned role skips the move and the turn too, not just the scene.
        if (IsForce != 1 && (role.Stat.IsDead || role.Stat.IsBlock || role.Attr.Stun))
            return;
        if (!string.IsNullOrEmpty(OffsetBasePos))
        {
            var turned = BattleConvertor.GetOffsetPos(new(OffsetPosX, OffsetPosY, OffsetPosZ), cast.CastRole!.Transform.Rotation);
            // Only x and z of the turned offset are added, so the height is that of the base
            // position.
            role.Transform.PositionVec3 = BattleConvertor.GetTagPosVec3(battle, cast, OffsetBasePos, role) + new Vector3(turned.x, 0, turned.z);
            role.Movement.SyncPositionToPlugin();
        }
        // Comes after the move, so that the role faces the other from its new place. When nobody
        // is found, it keeps its direction.
        if (BattleConvertor.GetRoleInstance(battle, cast, FaceToRole) is { } other)
            role.Movement.LookAt(other.Transform.Position);
        battle.View.RolePlayTimeline(role, Timeline, cast.RunInBulletTime);
    }
}

/// <summary>Everything stands still but the cast and those whom it reaches.</summary>
[KXSkillCmd("bullet_time")]
public sealed class BulletTime : SkillCmd
{
    public float Duration { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // Leaves before time is stopped, as no timer would start it again.
        if (cast.GetCastSkill() is not { } skill)
            return;
        var (friends, enemies) = role.Skill.GetSkillCoverTargets(skill, cast.TargetPos);
        // A list of ids made once, so that the start and the finish name the same roles even if
        // others are in reach by then. Either side may be null.
        List<int> targets = [.. (friends ?? []).Concat(enemies ?? []).Select(static target => target.Id)];
        battle.StartBulletTime();
        battle.View.BulletTime(role, targets, Duration);
        // The timer has to run on in bullet time, because its own callback is what ends it. The
        // callback uses locals only: a lambda can't capture the in parameter cast.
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

/// <summary>Shows or hides a part of a role.</summary>
[KXSkillCmd("set_obj_active")]
public sealed class SetObjActive : SkillCmd
{
    public string? ObjName { get; set; }
    public bool Active { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (Active)
            battle.View.RoleShowObj(role, ObjName);
        else
            battle.View.RoleHideObj(role, ObjName);
    }
}

[KXSkillCmd("set_scale")]
public sealed class SetScale : SkillCmd
{
    /// <summary>
    /// Handed to the view as text, without being parsed here.
    /// </summary>
    public string? Scale { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        battle.View.RoleSetScale(role, Scale);
}

[KXSkillCmd("show_state_text")]
public sealed class ShowStateText : SkillCmd
{
    public string? Text { get; set; }
    public string? Color { get; set; }
    public string? StyleType { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        battle.View.RoleShowStateText(role, Text, Color, StyleType);
}
