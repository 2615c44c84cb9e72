namespace K7.BattleSystem;

/// <summary>What the scripts of a battle can ask of it, between two of its passes.</summary>
public static class BattleLogic
{
    public static void Pause(BattleInstance battle)
    {
        using var gate = Enter(battle);
        battle.PauseBattle();
    }

    public static void Resume(BattleInstance battle)
    {
        using var gate = Enter(battle);
        battle.ResumeBattle();
    }

    public static void AddTimerTrigger(BattleInstance battle, float executeTime, Action? callback)
    {
        using var gate = Enter(battle);
        battle.AddTimerTrigger(executeTime, callback);
    }

    public static void AddConditionTrigger(BattleInstance battle, string condition, Action? callback)
    {
        using var gate = Enter(battle);
        battle.AddConditionTrigger(condition, 0, 1, callback);
    }

    public static BattleTeamInstance? GetTeam(BattleInstance battle, int teamId) => battle.TeamHelper.GetTeam(teamId);

    public static BattleTeamInstance? GetPlayerTeam(BattleInstance battle) => GetTeam(battle, 0);

    public static BattleRoleInstance? GetRole(BattleInstance battle, int teamId, string roleKey)
    {
        using var gate = Enter(battle);
        return GetTeam(battle, teamId)?.RoleList.Find(role => role.Key == roleKey);
    }

    public static BattleRoleInstance? GetPlayerRole(BattleInstance battle, string roleKey) => GetRole(battle, 0, roleKey);

    /// <summary>Into the field, and with its cards if it is to fight.</summary>
    public static BattleRoleInstance CreateRole(
        BattleInstance battle, string roleKey, int level, BattleTeamInstance team, float x, float y, bool isAlive)
    {
        using var gate = Enter(battle);
        var role = battle.RoleHelper.CreateRole(roleKey, level, team, new Vector2(x, y));
        if (isAlive)
        {
            role.JoinBattle(false);
            battle.CardHelper.CreateRoleCard(role);
        }
        return role;
    }

    /// <summary>Onto the bench, with its cards.</summary>
    public static BattleRoleInstance CreateRoleCard(BattleInstance battle, string roleKey, int level, BattleTeamInstance team)
    {
        using var gate = Enter(battle);
        var role = battle.RoleHelper.CreateRole(roleKey, level, team);
        role.JoinBattle(true);
        battle.CardHelper.CreateRoleCard(role);
        return role;
    }

    public static BattleCardInstanceBase? CreateFuncCard(BattleInstance battle, string cardKey, int level, BattleTeamInstance team)
    {
        using var gate = Enter(battle);
        return battle.CardHelper.CreateFuncCard(cardKey, level, team);
    }

    public static void PlayRoleSubCard(BattleTeamInstance team, string roleKey, float x, float y) =>
        Play(team, team.CardSystem.DartHandPile, roleKey, new(x, y));

    public static void PlayRoleAoyiCard(BattleTeamInstance team, string roleKey, float x, float y) =>
        Play(team, team.CardSystem.HandPile, roleKey, new(x, y));

    /// <summary>No field has such points yet, so the answer is always null.</summary>
    public static Vector2? GetRandomPoint(BattleInstance battle, string posInfo) => null;

    private static void Play(BattleTeamInstance team, List<BattleCardInstanceBase> pile, string roleKey, Vector2 at)
    {
        using var gate = Enter(team.Battle);
        if (pile.Find(card => card.BindKey == roleKey) is { } card)
            card.TryPlay(new BattleCastContext { CardLevel = card.Level, TargetPos = at });
    }

    private static Lock.Scope Enter(BattleInstance battle) => battle.GetTask().Gate.EnterScope();
}
