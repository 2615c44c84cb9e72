/*
 * Keeps the battle's roll of roles and answers questions about sides and distances by scanning it
 * from the start. The CreateRole overloads all end in Place, which sets position and facing, hooks
 * the role into the battle's updates and appends it to RoleList. Nothing here takes a role out
 * again, so each query filters by the role's current state instead. Being on the roll isn't the
 * same as being in a team: JoinBattle or SummonInBattle fills the team's own lists.
 */
namespace K7.BattleSystem;

/// <summary>
/// Everybody who ever was in a battle, in the order in which they came, and who is near whom. Lists are made anew for each
/// question.
/// </summary>
public sealed class BattleRoleHelper(BattleInstance battle) : BattleSystemBase(battle)
{
    /// <summary>Five times what large fights have.</summary>
    private const int MostAlive = 100;

    /// <summary>The dead, the benched and the things on the field, too.</summary>
    public List<BattleRoleInstance> RoleList { get; } = [];

    /// <summary>
    /// Finds the dead and the benched as well, so a caller that needs a living fighter has to check
    /// the state itself.
    /// </summary>
    public BattleRoleInstance? Find(int id)
    {
        foreach (var role in RoleList)
        {
            if (role.Id == id)
                return role;
        }
        return null;
    }

    /// <summary>All who can be found on the field.</summary>
    public List<BattleRoleInstance> GetFightingRoleList() => RoleList.FindAll(static role => role.Stat.IsSelectable);

    /// <summary>On the bench, too.</summary>
    public List<BattleRoleInstance> GetTeammates(int teamId) =>
        RoleList.FindAll(role => role.Team.Id == teamId && !role.Stat.IsDead && !role.Stat.IsNeutral);

    public List<BattleRoleInstance> GetFightingTeammates(int teamId) => RoleList.FindAll(role => role.IsFightingMateOf(teamId));

    /// <summary>On the bench, too.</summary>
    public List<BattleRoleInstance> GetEnemies(int teamId) =>
        RoleList.FindAll(role => role.Team.Id != teamId && !role.Stat.IsDead && !role.Stat.IsNeutral);

    public List<BattleRoleInstance> GetFightingEnemies(int teamId) => RoleList.FindAll(role => role.IsFightingEnemyOf(teamId));

    /// <summary>
    /// Draws from GetEnemies, so a benched enemy can come up. The draw uses the battle's own
    /// Random, and one draw more or less shifts those that follow.
    /// </summary>
    public BattleRoleInstance? GetRandomEnemy(int teamId) => BattleTools.GetRandomElement(GetEnemies(teamId), _battle.Random);

    /// <summary>
    /// Leaves out the asking role and counts a mate at exactly the distance: with mates at 3, 5 and
    /// 6, a distance of 5 gives 2.
    /// </summary>
    public int GetFightingTeammatesWithinRange(BattleRoleInstance br, float distance)
    {
        var (count, at) = (0, br.Transform.Position);
        foreach (var role in RoleList)
        {
            if (role != br && role.IsFightingMateOf(br.Team.Id) && role.Transform.DistanceTo(at) <= distance)
                count++;
        }
        return count;
    }

    public int GetFightingEnemiesWithinRange(BattleRoleInstance br, float distance) =>
        GetFightingEnemiesWithinRangePoint(br, br.Transform.Position, distance);

    /// <summary>
    /// Only the team of br matters here; distances are taken from pos, and the limit itself still
    /// counts.
    /// </summary>
    public int GetFightingEnemiesWithinRangePoint(BattleRoleInstance br, Vector2 pos, float distance)
    {
        var count = 0;
        foreach (var role in RoleList)
        {
            if (role.IsFightingEnemyOf(br.Team.Id) && role.Transform.DistanceTo(pos) <= distance)
                count++;
        }
        return count;
    }

    /// <summary>The largest number when there is none.</summary>
    public float GetNearestFightingTeammates(BattleRoleInstance br) => Nearest(br, static (role, teamId) => role.IsFightingMateOf(teamId));

    /// <summary>The largest number when there is none.</summary>
    public float GetNearestFightingEnemy(BattleRoleInstance br) => Nearest(br, static (role, teamId) => role.IsFightingEnemyOf(teamId));

    /// <summary>The nearest hero; of those equally near, who came first.</summary>
    public (BattleRoleInstance? Role, float Distance) GetNearestRole(BattleRoleInstance role, bool isEnemy) =>
        GetNearestRole(role.Team.Id, role.Transform.Position, isEnemy, role);

    /// <summary>
    /// No role is left out here, so when asking for friends, a hero standing on targetPos is found
    /// himself, at distance 0.
    /// </summary>
    public (BattleRoleInstance? Role, float Distance) GetNearestRole(int teamId, Vector2 targetPos, bool isEnemy) =>
        GetNearestRole(teamId, targetPos, isEnemy, null);

    public Dictionary<BattleRoleInstance, float> GetNearbyRoles(BattleRoleInstance role, float range, bool isEnemy)
    {
        var near = new Dictionary<BattleRoleInstance, float>();
        foreach (var other in RoleList)
        {
            // Reads as (teams differ) != isEnemy, which skips the side that isn't wanted: for a
            // teammate with isEnemy true, false != true holds and he is passed over.
            if (other == role || !other.Stat.IsSelectable || other.Team != role.Team != isEnemy)
                continue;
            var distance = other.Transform.DistanceTo(role.Transform.Position);
            // Unlike the counts above, a role at exactly the range is left out. Add throws on a
            // key it already has, so this relies on each role being on the roll once.
            if (distance < range)
                near.Add(other, distance);
        }
        return near;
    }

    /// <summary>
    /// An unknown roleId gives an empty list. Cover type ALL takes the whole roll, with the dead
    /// and the benched, while the types that go by distance see only what Around lets through.
    /// </summary>
    public List<int> GetSkillCoverRoles(SkillCoverType covertype, int roleId, Vector2 targetPos, float coversize) =>
        Find(roleId) is { } caster ? [.. Cover(covertype, caster, targetPos, coversize).Select(role => role.Id)] : [];

    /// <summary>Whom a skill reaches, of either side.</summary>
    internal IEnumerable<BattleRoleInstance> Cover(SkillCoverType covertype, BattleRoleInstance caster, Vector2 at, float size) => covertype switch
    {
        SkillCoverType.TARGET => caster.AI.LockedEnemy is { } enemy ? [enemy] : [],
        SkillCoverType.SELF => [caster],
        SkillCoverType.POINT => Around(at, 1),
        SkillCoverType.CIRCLE or SkillCoverType.CROSS => Around(at, size),
        SkillCoverType.SCREEN => Around(at, float.PositiveInfinity),
        SkillCoverType.ALL => RoleList.ToArray(),
        _ => [],
    };

    /// <summary>
    /// The limit is strict, so a radius of 0 reaches nobody, and an infinite one reaches everybody
    /// at a finite distance who passes the state checks. The caster isn't left out.
    /// </summary>
    private List<BattleRoleInstance> Around(Vector2 at, float radius) => RoleList.FindAll(
        role => role.Stat.IsFighting && !role.Stat.IsVanish && role.Transform.DistanceTo(at) < radius);

    /// <summary>
    /// Skipping distance 0 also skips anyone else on the very same spot: with others at 0, 4 and 7
    /// the result is 4.
    /// </summary>
    private float Nearest(BattleRoleInstance br, Func<BattleRoleInstance, int, bool> isMeant)
    {
        var (least, at) = (float.MaxValue, br.Transform.Position);
        foreach (var role in RoleList)
        {
            // A distance of 0 is the role itself.
            if (isMeant(role, br.Team.Id) && role.Transform.DistanceTo(at) is > 0 and var distance && distance < least)
                least = distance;
        }
        return least;
    }

    /// <summary>
    /// Summons never count. When nobody qualifies, Role is null and the distance is float.MaxValue,
    /// so check Role first.
    /// </summary>
    private (BattleRoleInstance? Role, float Distance) GetNearestRole(int teamId, Vector2 at, bool isEnemy, BattleRoleInstance? except)
    {
        (BattleRoleInstance? Role, float Distance) nearest = (null, float.MaxValue);
        foreach (var role in RoleList)
        {
            if (role == except || role.Stat.IsSummon || !role.Stat.IsSelectable || role.Team.Id != teamId != isEnemy)
                continue;
            var distance = role.Transform.DistanceTo(at);
            // The first candidate is taken whatever its distance; after that only a strictly
            // nearer one replaces it, which keeps the earlier of two equals. Distances 6, 4, 4
            // give the second role.
            if (nearest.Role is null || distance < nearest.Distance)
                nearest = (role, distance);
        }
        return nearest;
    }

    public BattleRoleInstance CreateRole(ClientRoleInfo roleInfo, BattleTeamInstance team, Vector2 initPos) =>
        CreateRole(BattleRoleInstance.Create(_battle, team, roleInfo), team, initPos);

    /// <summary>
    /// The fixed arguments load attributes and skills from the content, leave LimitKey alone and,
    /// as it isn't made as a summon, keep the team's summon bonus off the level.
    /// </summary>
    public BattleRoleInstance CreateRole(string roleKey, int level, BattleTeamInstance team, Vector2 initPos) =>
        CreateRole(BattleRoleInstance.Create(_battle, team, roleKey, level, true, "", false), team, initPos);

    /// <summary>Puts a role on the field, facing the other side. From now on it takes part in each pass.</summary>
    public BattleRoleInstance CreateRole(BattleRoleInstance role, BattleTeamInstance team, Vector2 initPos)
    {
        // Goes first because it may throw; then no watcher is added for a role that never got onto
        // the field.
        Place(role, team, initPos);
        _battle.StatisticsSystem.AddWatcher(role.Id);
        return role;
    }

    /// <summary>For a role that goes to the bench.</summary>
    public BattleRoleInstance CreateRole(string roleKey, int level, BattleTeamInstance team) =>
        CreateRole(BattleRoleInstance.Create(_battle, team, roleKey, level, true, "", false), team);

    /// <summary>
    /// Adds no statistics watcher, unlike the overload with a position. The role stands at the
    /// origin until SitDown gives it a seat.
    /// </summary>
    public BattleRoleInstance CreateRole(BattleRoleInstance role, BattleTeamInstance team)
    {
        Place(role, team, default);
        return role;
    }

    /// <exception cref="InvalidOperationException">Somebody summons without end.</exception>
    private void Place(BattleRoleInstance role, BattleTeamInstance team, Vector2 at)
    {
        // Runs before anything is changed, so a refused role leaves no trace in the roll or the
        // updates. The benched count as well: with 100 not dead, the next one throws.
        if (RoleList.Count(static one => !one.Stat.IsDead) == MostAlive)
            throw new InvalidOperationException("场上站不下了");
        BattleLogger.GameInfo("生成角色：{0}@{1}", role.Name, at);
        // The field is flat: y of the 2D point becomes z, and height starts at 0. SummonInBattle
        // adds its starting height afterwards, which this would wipe out if it came later.
        role.Transform.PositionVec3 = new(at.x, 0, at.y);
        role.Transform.Rotation = QuaternionServer.Euler(0, team.Id == 0 ? 90 : -90, 0);
        // Has to follow the new position, which is what it passes on.
        role.Movement.SyncPositionToPlugin();
        // Placing the same role twice would also update it twice in each pass.
        _battle.UpdateAction += role.OnUpdate;
        // Appending keeps the order of arrival, on which ties in GetNearestRole depend. It also
        // breaks any foreach running over RoleList, so code that may summon has to walk a copy.
        RoleList.Add(role);
    }
}
