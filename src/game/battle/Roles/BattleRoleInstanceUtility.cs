/*
 * Picks a role's nearest target from the battle's role list, and turns lists of roles into arrays
 * in the same order.
 */
namespace K7.BattleSystem;

public static class BattleRoleInstanceUtility
{
    /// <summary>The nearest enemy; of those equally near, who was there first.</summary>
    public static BattleRoleInstance? GetNearestEnemy(BattleRoleInstance role, BattleInstance battle)
    {
        BattleRoleInstance? nearest = null;
        var least = float.MaxValue;
        var from = role.Transform.Position;
        foreach (var other in battle.RoleHelper.RoleList)
        {
            if (other.Team == role.Team || !other.Stat.IsSelectable)
                continue;
            // Only x and z count, so a role high above the same spot is at distance 0.
            var distance = other.Transform.DistanceTo(from);
            if (distance < least)
                (nearest, least) = (other, distance);
        }
        // Null when no role of another team is selectable.
        return nearest;
    }

    public static RoleInfo[] ToFullInfo(List<BattleRoleInstance> list) => [.. list.Select(role => role.ToFullInfo())];
    /// <summary>
    /// Team, level, speed and weight stay unset here; ToFullInfo fills them.
    /// </summary>
    public static RoleInfo[] ToSyncInfo(List<BattleRoleInstance> list) => [.. list.Select(role => role.ToSyncInfo())];

    public static int[] ToIdInfo(List<BattleRoleInstance> list) => [.. list.Select(role => role.Id)];
}
