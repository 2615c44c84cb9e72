namespace K7.BattleSystem;

/// <summary>Walks to a point, unless the role is on its way somewhere.</summary>
[KXSkillCmd("move")]
public sealed class Move : SkillCmd
{
    public string? Tar { get; set; }
    public string? Speed { get; set; } = "1";

    /// <summary>How far the way is planned.</summary>
    public string? Range { get; set; } = "1";

    /// <summary>Until it is there, it chases nobody.</summary>
    public bool IsForce { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var (speed, range, movement) = (Float(Speed), Float(Range), role.Movement);
        if (movement.IsMoving)
            return;
        var point = BattleConvertor.GetTagPos(battle, cast, Tar, role);
        if (IsForce)
            (movement.ForceMovePos, movement.IsForceMoving) = (point, true);
        movement.ClearMovePath();
        // Without a way there it is free again.
        if (!movement.CaculatePath(point, 2 * range) || !movement.MoveOnPath(speed * (1 + role.Attr.MoveSpeedUp / 100)))
            movement.IsForceMoving = false;
    }
}

/// <summary>Dashes to a role or a point.</summary>
[KXSkillCmd("dash")]
public sealed class Dash : SkillCmd
{
    public string? Tar { get; set; }

    /// <summary>In seconds.</summary>
    public string? Dur { get; set; }

    /// <summary>1 looks ahead, -1 back, 0 as before.</summary>
    public int Faceto { get; set; }
    public bool PassThrough { get; set; }

    /// <summary>"target,2": ends when it is that near to somebody.</summary>
    public string? StopIfCloseToTarget { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var duration = Float(Dur);
        var point = BattleConvertor.GetRoleInstance(battle, cast, Tar)?.Transform.Position ?? BattleConvertor.GetTagPos(battle, cast, Tar, role);
        role.Movement.DashTo(point, new(point)
        {
            Duration = duration,
            LookAt = (LookAtState)Faceto,
            IsDash = true,
            PassThough = PassThrough,
            MoveInBulletTime = cast.RunInBulletTime,
        });
        if (string.IsNullOrEmpty(StopIfCloseToTarget))
            return;
        var parts = StopIfCloseToTarget.Split(',');
        var near = parts.Length > 1 ? Float(parts[1]) : 1;
        if (BattleConvertor.GetRoleInstance(battle, cast, parts[0]) is { } other)
            role.Movement.CheckStopEvent = () => role.Transform.DistanceTo(other.Transform.Position) < near;
    }
}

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

/// <summary>Two roles swap their places.</summary>
[KXSkillCmd("exchange_pos")]
public sealed class ExchangePos : SkillCmd
{
    public string? Tar { get; set; }

    /// <summary>Without effect, like <see cref="FilterRoleInfo"/>: <see cref="Tar"/> alone says who it is.</summary>
    public string? SelRoleTag { get; set; }

    public string? FilterRoleInfo { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (BattleConvertor.GetRoleInstance(battle, cast, Tar) is not { } other || other == role)
            return;
        (role.Transform.PositionVec3, other.Transform.PositionVec3) = (other.Transform.PositionVec3, role.Transform.PositionVec3);
        role.Movement.SyncPositionToPlugin();
        other.Movement.SyncPositionToPlugin();
    }
}

[KXSkillCmd("back_to_seat")]
public sealed class BackToSeat : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        BattleTeamRoleUtility.DropRole(role.Team, battle, role);
}

[KXSkillCmd("cancel_move")]
public sealed class CancelMove : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) => role.Movement.StopMove();
}

/// <summary>The team remembers a point: "saved_pos".</summary>
[KXSkillCmd("team_save_pos")]
public sealed class TeamSavePos : SkillCmd
{
    public string? Tar { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Team.SavedPos = BattleConvertor.GetTagPos(battle, cast, Tar, role);
}
