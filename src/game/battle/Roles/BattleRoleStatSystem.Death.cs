namespace K7.BattleSystem;

public sealed partial class BattleRoleStatSystem
{
    /// <summary>The share of its hit points that a role on the bench gains in a second, for as many souls.</summary>
    private const float RecoveryPerSecond = 0.05f;

    /// <summary>After death, until the screen takes the body away.</summary>
    private const float SecondsLying = 2;

    private float recoveryRest;

    /// <summary>Dies when it has no hit points left, or a summon no time.</summary>
    public void CheckDeath()
    {
        if (IsDead || Hp > 0 && !(IsSummon && LifeTimer <= 0))
            return;
        // The dead go to their bench; where they fell is what everybody sees.
        var fallen = _role.Transform.Position;
        _role.LastBattlePos = _role.Transform.PositionVec3;
        var team = _role.Team;

        _role.Summon.ExecuteDeathEvent();
        BattleTeamRoleUtility.SetRoleDeath(team, _battle, _role);
        BattleLogger.GameInfo("{0}死亡", _role.Name);
        _role.Trigger.OnDie(_role);
        _battle.CommandSystem.CancelRoleSkillCmds(_role.Id, false, null);

        var roles = _battle.RoleHelper;
        var enemies = roles.GetEnemies(team.Id);
        enemies.ForEach(enemy => enemy.Trigger.OnEnemyDie(_role));
        roles.GetTeammates(team.Id).ForEach(mate => mate.Trigger.OnFriendDie(_role));

        team.GiveAll(roles.GetFightingTeammates(team.Id), "同调珠折戟");
        if (enemies is [var enemy, ..])
            enemy.Team.GiveAll(enemies, "同调珠贪狼");

        _battle.View.RoleStopTimeline(_role);
        _battle.View.RoleShowDeath(_role, fallen, CanRevive);
        _battle.BattleObservable.Timer(SecondsLying, _ =>
        {
            if (BattleTeamRoleUtility.StaysDead(_battle, _role))
                _battle.View.RoleDestroy(_role);
            else
                _battle.View.RoleWithdraw(_role);
        });
        _battle.RvoHelper.DeleteAgent(_role.Id);
        _role.Movement.SyncPositionToPlugin();
    }

    /// <summary>On the bench, souls of its team turn into hit points; the dead live on those that were kept for them.</summary>
    public void CheckSoulExchange(float dt)
    {
        if (IsSummon || !IsDead && !IsOnBench)
            return;
        var most = _role.Attr.MaxHp;
        if (Hp < most && (IsOnBench || CanRevive))
            Recover(most, dt);
        // Hit points are whole: those who stood up before may have taken the last bit of what was kept for this one.
        if (IsDead && CanRevive && (Hp >= BattleSettings.MinHpNeedForRoleRevive * most || _role.Team.SoulSystem.FreezingSoul <= 0))
        {
            BattleTeamRoleUtility.SetRoleRevive(_role.Team, _role);
            _battle.View.RoleShowRevive(_role);
        }
    }

    private void Recover(int most, float dt)
    {
        var souls = _role.Team.SoulSystem;
        var available = IsDead ? souls.FreezingSoul : souls.Soul;
        if (available <= 0)
            return;
        // A pass is worth a fraction of a point to the weak: it is carried over.
        var amount = (1 + (float)_role.Attr["魂值转化速率"]) * most * RecoveryPerSecond * dt + recoveryRest;
        var whole = (int)Math.Round(amount);
        recoveryRest = amount - whole;
        // The last payment takes what is left.
        var points = Math.Min(Math.Min(whole, most - Hp), (int)MathF.Ceiling(available));
        if (points <= 0)
            return;
        var cost = (1 + (float)_role.Attr["魂值节约效率"]) * points;
        Hp = Math.Min(most, Hp + (int)((1 + (float)_role.Attr["魂值转化效率"]) * points));
        if (IsDead)
            souls.CostFreezingSoul(cost);
        else
            souls.AddSoul(-cost);
        _battle.StatisticsSystem.CostSoulMap.AddIfWatched(_role.Id, cost);
    }
}
