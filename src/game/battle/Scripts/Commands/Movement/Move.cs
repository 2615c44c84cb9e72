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
