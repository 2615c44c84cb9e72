/*
 * Static entry points that take a battle or a team and pass the work on to its helpers, so no
 * state is kept here. Roles are made, joined to the battle and then given cards; cards are played
 * by looking them up in a pile by role key.
 */
namespace K7.BattleSystem;

/// <summary>What the scripts of a battle can ask of it.</summary>
public static class BattleLogic
{
    public static void Pause(BattleInstance battle) => battle.PauseBattle();

    public static void Resume(BattleInstance battle) => battle.ResumeBattle();

    public static void AddTimerTrigger(BattleInstance battle, float executeTime, Action? callback) =>
        battle.AddTimerTrigger(executeTime, callback);

    /// <summary>
    /// Fixes two of the battle's arguments at 0 and 1; a script can't choose them through this
    /// method.
    /// </summary>
    public static void AddConditionTrigger(BattleInstance battle, string condition, Action? callback) =>
        battle.AddConditionTrigger(condition, 0, 1, callback);

    public static BattleTeamInstance? GetTeam(BattleInstance battle, int teamId) => battle.TeamHelper.GetTeam(teamId);

    /// <summary>
    /// Team 0 is the player's by convention, here and in GetPlayerRole.
    /// </summary>
    public static BattleTeamInstance? GetPlayerTeam(BattleInstance battle) => GetTeam(battle, 0);

    /// <summary>
    /// Null either when the team is missing or when no role has the key; the first match wins.
    /// </summary>
    public static BattleRoleInstance? GetRole(BattleInstance battle, int teamId, string roleKey) =>
        GetTeam(battle, teamId)?.RoleList.Find(role => role.Key == roleKey);

    public static BattleRoleInstance? GetPlayerRole(BattleInstance battle, string roleKey) => GetRole(battle, 0, roleKey);

    /// <summary>Into the field, and with its cards if it is to fight.</summary>
    public static BattleRoleInstance CreateRole(
        BattleInstance battle, string roleKey, int level, BattleTeamInstance team, float x, float y, bool isAlive)
    {
        var role = battle.RoleHelper.CreateRole(roleKey, level, team, new Vector2(x, y));
        // Otherwise the role is only created and returned: it hasn't joined and has no cards from
        // here.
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
        var role = battle.RoleHelper.CreateRole(roleKey, level, team);
        // True puts it on the bench, where CreateRole passes false for the field.
        role.JoinBattle(true);
        battle.CardHelper.CreateRoleCard(role);
        return role;
    }

    public static BattleCardInstanceBase? CreateFuncCard(BattleInstance battle, string cardKey, int level, BattleTeamInstance team) =>
        battle.CardHelper.CreateFuncCard(cardKey, level, team);

    /// <summary>
    /// Looks in DartHandPile, while PlayRoleAoyiCard looks in HandPile; the rest is the same.
    /// </summary>
    public static void PlayRoleSubCard(BattleTeamInstance team, string roleKey, float x, float y) =>
        Play(team.CardSystem.DartHandPile, roleKey, new(x, y));

    public static void PlayRoleAoyiCard(BattleTeamInstance team, string roleKey, float x, float y) =>
        Play(team.CardSystem.HandPile, roleKey, new(x, y));

    /// <summary>There is none yet.</summary>
    public static Vector2? GetRandomPoint(BattleInstance battle, string posInfo) => null;

    private static void Play(List<BattleCardInstanceBase> pile, string roleKey, Vector2 at)
    {
        // Without a match nothing happens, and the caller isn't told. The first match is tried at
        // its own level.
        if (pile.Find(card => card.BindKey == roleKey) is { } card)
            card.TryPlay(new BattleCastContext { CardLevel = card.Level, TargetPos = at });
    }
}
