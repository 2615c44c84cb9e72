namespace K7.BattleGUI;

/// <summary>
/// Fighters may stand closer to each other than figures are wide. On the screen they step aside, so that one sees who is there
/// and blows have room.
/// </summary>
internal sealed class Crowd
{
    private const float FromMate = 1.4f, FromEnemy = 1.5f, MostAside = 1;

    /// <summary>The field is seen from the front: as much in depth parts two figures less than sideways.</summary>
    private const float Depth = 0.4f;

    /// <summary>From the middle of the field to where teams wait. Farther out the window may end.</summary>
    private const float Edge = 9;

    /// <summary>Shares of the way in a second: apart, and back to where they belong.</summary>
    private const float Parts = 5, Returns = 0.8f;

    /// <summary>The angle after which directions never repeat.</summary>
    private const float Golden = 2.4f;

    private readonly List<BattleRoleView> standing = new(32);

    public void Part(Dictionary<int, BattleRoleView> roles, float seconds)
    {
        standing.Clear();
        foreach (var role in roles.Values)
            if (!role.IsGone() && role.RoleInfo is { State: BattleRoleState.IsFighting or BattleRoleState.OnBench })
                standing.Add(role);
        for (var i = 0; i < standing.Count; i++)
        {
            var one = standing[i];
            one.Aside *= 1 - MathF.Min(1, seconds * Returns);
            for (var j = 0; j < i; j++)
                Part(one, standing[j], MathF.Min(1, seconds * Parts) / 2);
        }
    }

    private static void Part(BattleRoleView one, BattleRoleView other, float share)
    {
        var way = one.Stand - other.Stand;
        var distance = (one.RoleInfo!.Tid == other.RoleInfo!.Tid ? FromMate : FromEnemy) * (one.Breadth + other.Breadth) / 2;
        var depth = way.z * Depth;
        if (MathF.Abs(depth) >= distance)
            return;
        var missing = MathF.Sqrt(distance * distance - depth * depth) - MathF.Abs(way.x);
        if (missing <= 0)
            return;
        // Those who stand in a column part to both sides.
        var side = MathF.Abs(way.x) > 0.05f ? way.x : MathF.Cos(one.Uid * Golden) - MathF.Cos(other.Uid * Golden);
        var step = MathF.CopySign(missing * share, side);
        Step(one, step);
        Step(other, -step);
    }

    private static void Step(BattleRoleView role, float step)
    {
        var home = role.Stand.x - role.Aside.x;
        var (left, right) = (MathF.Min(0, -Edge - home), MathF.Max(0, Edge - home));
        role.Aside.x = Math.Clamp(role.Aside.x + step, MathF.Max(-MostAside, left), MathF.Min(MostAside, right));
    }
}
