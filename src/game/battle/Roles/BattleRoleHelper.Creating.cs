namespace K7.BattleSystem;

public sealed partial class BattleRoleHelper
{
    /// <summary>Five times what large fights have.</summary>
    private const int MostAlive = 100;

    public BattleRoleInstance CreateRole(ClientRoleInfo roleInfo, BattleTeamInstance team, Vector2 initPos) =>
        CreateRole(BattleRoleInstance.Create(_battle, team, roleInfo), team, initPos);

    public BattleRoleInstance CreateRole(string roleKey, int level, BattleTeamInstance team, Vector2 initPos) =>
        CreateRole(BattleRoleInstance.Create(_battle, team, roleKey, level, true, "", false), team, initPos);

    /// <summary>Puts a role on the field, facing the other side. From now on it takes part in each pass.</summary>
    public BattleRoleInstance CreateRole(BattleRoleInstance role, BattleTeamInstance team, Vector2 initPos)
    {
        Place(role, team, initPos);
        _battle.StatisticsSystem.AddWatcher(role.Id);
        return role;
    }

    /// <summary>For a role that goes to the bench.</summary>
    public BattleRoleInstance CreateRole(string roleKey, int level, BattleTeamInstance team) =>
        CreateRole(BattleRoleInstance.Create(_battle, team, roleKey, level, true, "", false), team);

    public BattleRoleInstance CreateRole(BattleRoleInstance role, BattleTeamInstance team)
    {
        Place(role, team, default);
        return role;
    }

    /// <exception cref="InvalidOperationException">Somebody summons without end.</exception>
    private void Place(BattleRoleInstance role, BattleTeamInstance team, Vector2 at)
    {
        if (RoleList.Count(static one => !one.Stat.IsDead) == MostAlive)
            throw new InvalidOperationException("场上站不下了");
        BattleLogger.GameInfo("生成角色：{0}@{1}", role.Name, at);
        role.Transform.PositionVec3 = new(at.x, 0, at.y);
        role.Transform.Rotation = QuaternionServer.Euler(0, team.Id == 0 ? 90 : -90, 0);
        role.Movement.SyncPositionToPlugin();
        _battle.UpdateAction += role.OnUpdate;
        RoleList.Add(role);
    }
}
