namespace K7.BattleSystem;

/// <summary>How heroes come onto the field, go back to the bench, die and return.</summary>
public static class BattleTeamRoleUtility
{
    private const string FreeEntry = "同调珠天衍";

    public static int GetAliveHeroCount(BattleTeamInstance team) => CountHeroes(team.AliveRoleList);

    /// <summary>Without summons.</summary>
    internal static int CountHeroes(List<BattleRoleInstance> roles)
    {
        var count = 0;
        foreach (var role in roles)
        {
            if (!role.Stat.IsSummon)
                count++;
        }
        return count;
    }

    /// <summary>Whether a dead role is gone for good: a summon, or one of a side whose dead vanish.</summary>
    public static bool StaysDead(BattleInstance battle, BattleRoleInstance role) =>
        role.Stat.IsSummon || battle.EnemyDeathMode switch
        {
            BattleEnum.EnemyDeathMode.AllDispear => true,
            BattleEnum.EnemyDeathMode.EnemyDispear => role.Team.Id != 0,
            _ => false,
        };

    /// <summary>On its way to the field it is in nobody's way.</summary>
    public static void ReadySubRole(BattleTeamInstance team, BattleInstance battle, BattleRoleInstance role) => role.Stat.IsCollider = false;

    /// <summary>A hero enters the field. One who died on the way, or is there already, doesn't.</summary>
    public static void SubRole(BattleTeamInstance team, BattleInstance battle, BattleRoleInstance role, Vector2 targetPos)
    {
        role.Stat.IsCollider = true;
        if (role.Stat.IsDead || team.FightingRoleList.Contains(role))
            return;
        role.Transform.PositionVec3 = new(targetPos.x, 0, targetPos.y);
        role.Stat.RoleState = BattleRoleState.IsFighting;
        role.Movement.StopMove();
        battle.View.RoleSub(role);
        team.FightingRoleList.Add(role);

        role.Trigger.Fire(BattleTriggerKey.OnSub, role);
        role.Trigger.AfterSelfActiveSub();
        foreach (var other in battle.RoleHelper.GetFightingRoleList())
        {
            if (other.Team != team)
                other.Trigger.OnEnemySub(role);
            else if (other != role)
                other.Trigger.OnFriendSub(role);
        }
        team.GiveAll([role], "同调珠白刃");
        if (team.Bonus(FreeEntry) is > 0 and var enough)
            CountEntry(team, role, enough);

        battle.View.RoleIdle(role, onBench: false);
        battle.BattleObservable.Timer((role.Skill.SubSkill?.PreCastTime ?? 0) + 0.2f, _ => battle.View.RoleEndSub(role));
    }

    /// <summary>A hero who fights goes back to the bench. Nobody else does: summons have no seat there, and the dead stay dead.</summary>
    public static void DropRole(BattleTeamInstance team, BattleInstance battle, BattleRoleInstance role)
    {
        if (!role.Stat.IsFighting || role.Stat.IsSummon)
            return;
        role.LastBattlePos = role.Transform.PositionVec3;
        role.Trigger.Fire(BattleTriggerKey.OnDrop, role);
        role.Movement.StopMove();
        role.Stat.RoleState = BattleRoleState.OnBench;
        role.Summon.EndBound();
        role.AI.ClearLockedEnemy();
        team.FightingRoleList.Remove(role);
        GoToBench(team, battle, role);

        foreach (var mate in battle.RoleHelper.GetTeammates(team.Id))
        {
            if (mate != role)
                mate.Trigger.OnFriendDrop(role);
        }
        team.GiveAll(battle.RoleHelper.GetFightingTeammates(team.Id), "同调珠折戟");
        role.Buff.RemoveWhere(static buff => buff.RemoveWhenRoleDrop);
        battle.RoleHelper.GetEnemies(team.Id).ForEach(enemy => enemy.Trigger.OnEnemyDrop(role));

        battle.View.RoleDrop(role);
        battle.View.RoleIdle(role, onBench: true);
        battle.View.RoleHideLockedEnemy(role);
    }

    /// <summary>A role dies. Heroes go to the bench, and come back from there if there are souls for it.</summary>
    public static void SetRoleDeath(BattleTeamInstance team, BattleInstance battle, BattleRoleInstance role)
    {
        if (role.Stat.IsDead)
            return;
        team.AliveRoleList.Remove(role);
        team.FightingRoleList.Remove(role);
        role.Stat.RoleState = BattleRoleState.IsDead;
        role.Movement.StopMove();
        if (StaysDead(battle, role))
            return;

        role.Buff.RemoveWhere(static buff => buff.RemoveWhenRoleDie);
        GoToBench(team, battle, role);
        team.DeathCount++;
        var souls = team.SoulSystem;
        if (!team.ValueDict.ContainsKey("同调珠千澜"))
            souls.AddSoul(-souls.MaxSoul * BattleSettings.SoulCostPerRoleDead);
        role.Stat.CanRevive = souls.TryFreezeSoul(BattleSettings.MinHpNeedForRoleRevive * role.Attr.MaxHp);
        if (role.Stat.CanRevive)
            return;
        team.CardSystem.ForceCostRoleCard(role);
        // With nobody left to stand up again, what remains of them would only drag out a fight that is lost.
        if (!team.RoleList.Exists(static mate => !mate.Stat.IsSummon && (!mate.Stat.IsDead || mate.Stat.CanRevive)))
            souls.AddSoul(-souls.Soul);
    }

    /// <summary>Back among the living, on the bench.</summary>
    public static void SetRoleRevive(BattleTeamInstance team, BattleRoleInstance role)
    {
        if (!team.AliveRoleList.Contains(role))
            team.AliveRoleList.Add(role);
        var stat = role.Stat;
        stat.CanRevive = false;
        stat.blockTimer = stat.blockAttackTimer = stat.AttackTimer = 0;
        stat.RoleState = BattleRoleState.OnBench;
    }

    /// <summary>Sends a role to the bench. It can't come back at once: its entry has to cool down, as a skill and as a card.</summary>
    private static void GoToBench(BattleTeamInstance team, BattleInstance battle, BattleRoleInstance role)
    {
        role.Skill.SubSkill?.ResetCD();
        role.SitDown();
        team.CardSystem.DartCardToRoleSubCard(role);
        team.CardSystem.RefreshRoleCard(role);
        BattleCardInstanceUtility.FindRoleSubCard(team.CardSystem.DartHandPile, role)?.ResetCDTimer();
        battle.CommandSystem.CancelRoleSkillCmds(role.Id, false, null);
    }

    /// <summary>With an orb of the team, after so many entries the next one is free and armoured.</summary>
    private static void CountEntry(BattleTeamInstance team, BattleRoleInstance role, int enough)
    {
        const string IsNextFree = "同调珠天衍霸体", SavedCost = "CMD__COST_";
        var entries = team.CardSystem.DartHandPile.OfType<RoleSubCardInstance>();
        var flags = team.battleFlags;
        if (flags.GetValueOrDefault(IsNextFree) > 0)
        {
            role.Buff.AddBuff("霸体", 2, 1, role.Level, team.CardSystem.VirtualCaster, false);
            flags[IsNextFree] = 0;
            foreach (var card in entries)
            {
                card.ResetCost(flags.TryGetValue(SavedCost + card.BindKey, out var cost) ? (int)MathF.Floor(cost) : -1);
                flags[SavedCost + card.BindKey] = -1;
            }
        }
        if (!team.CountsTo(enough, FreeEntry))
            return;
        flags[IsNextFree] = 1;
        foreach (var card in entries)
        {
            flags[SavedCost + card.BindKey] = card.Cost;
            card.Cost = 0;
        }
    }
}
