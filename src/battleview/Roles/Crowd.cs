using K7.BattleSystem;

namespace K7.BattleGUI;

/// <summary>
/// Fighters may stand closer to each other than figures are wide. On the screen they step aside, so that one sees who is there
/// and blows have room.
/// </summary>
internal sealed class Crowd
{
    private const float FromMate = 1.1f, FromEnemy = 1.5f, MostAside = 0.8f;

    /// <summary>Shares of the way in a second: apart, and back to where they belong.</summary>
    private const float Parts = 5, Returns = 0.8f;

    /// <summary>The angle after which directions never repeat.</summary>
    private const float Golden = 2.4f;

    private readonly List<BattleRoleView> standing = new(32);

    public void Part(Dictionary<int, BattleRoleView> roles, float seconds)
    {
        standing.Clear();
        foreach (var role in roles.Values)
            if (!role.IsGone() && role.RoleInfo is { State: BattleRoleState.IsFighting })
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
        var apart = way.Length;
        var missing = (one.RoleInfo!.Tid == other.RoleInfo!.Tid ? FromMate : FromEnemy) - apart;
        if (missing <= 0)
            return;
        // Sideways rather than in depth: figures are higher than they are wide.
        // Those on one point part in all directions.
        var direction = apart > 0.05f ? new(way.x, 0, way.z / 2) : new Vector3(MathF.Cos(one.Uid * Golden), 0, MathF.Sin(one.Uid * Golden));
        var step = direction.Normalized * (missing * share);
        one.Aside = Limit(one.Aside + step);
        other.Aside = Limit(other.Aside - step);
    }

    private static Vector3 Limit(Vector3 aside) => aside.Length > MostAside ? aside.Normalized * MostAside : aside;
}
