/*
 * Starts a timed dash and, if asked, hangs a stop condition on the role's movement. The goal is
 * worked out once, when the command runs, while the stop condition measures afresh whenever it is
 * called.
 */
namespace K7.BattleSystem;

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
        // Tar is tried as a role first and read as a point only if no role is found.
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
        // "target,2" gives the role "target" and a distance of 2; "target" alone means a distance
        // of 1.
        var parts = StopIfCloseToTarget.Split(',');
        var near = parts.Length > 1 ? Float(parts[1]) : 1;
        // Both positions are read inside the lambda, so the distance follows two moving roles.
        if (BattleConvertor.GetRoleInstance(battle, cast, parts[0]) is { } other)
            role.Movement.CheckStopEvent = () => role.Transform.DistanceTo(other.Transform.Position) < near;
    }
}
