/*
 * Builds the two teams of a battle and keeps them in TeamList. CreateTeam with a ClientTeamInfo
 * makes an empty side, gives it level and bonuses, then adds heroes and cards, and finally draws
 * the first hand. OnBattleStartTeamEvent is a separate step that needs a finished team and puts a
 * bonus companion on the field.
 */
using System.Globalization;

namespace K7.BattleSystem;

/// <summary>Sets up the two sides, each at its end of the field.</summary>
public sealed class BattleTeamHelper(BattleInstance battle) : BattleSystemBase(battle)
{
    public static Vector2 LEFT_BASE_POINT => new(-6, 0);
    public static Vector2 RIGHT_BASE_POINT => new(8, 0);
    /// <summary>
    /// Three behind the base point: -6 becomes -9 here, and 8 becomes 11 on the right. Each call
    /// makes a new array, so teams don't share one.
    /// </summary>
    public static Vector3[] LEFT_BENCH_POS => Bench(-9);
    public static Vector3[] RIGHT_BENCH_POS => Bench(11);
    public static Vector3[] LEFT_BENCH_ROT => Facing(100);
    public static Vector3[] RIGHT_BENCH_ROT => Facing(-100);

    /// <summary>The left one first.</summary>
    public List<BattleTeamInstance> TeamList { get; } = [];

    /// <summary>
    /// Null if no team has this id.
    /// </summary>
    public BattleTeamInstance? GetTeam(int teamId) => TeamList.Find(team => team.Id == teamId);

    /// <summary>With everybody and everything that it brings along.</summary>
    public BattleTeamInstance CreateTeam(ClientTeamInfo teamInfo)
    {
        var team = CreateTeam((short)teamInfo.TeamId, teamInfo.IsAI);
        // Level and bonuses come before the heroes, whose creation reads the bonus to their health
        // from ValueDict.
        team.TeamLevel = teamInfo.TeamLevel;
        team.ValueDict = teamInfo.ValueDict;
        foreach (var role in teamInfo.Roles)
            CreateRoleAndRoleCard(team, role);
        foreach (var card in teamInfo.Cards)
            CreateFuncCard(team, card);
        // Comes last, when the cards of heroes and team have been created.
        team.CardSystem.FirstDrawCard();
        return team;
    }

    /// <summary>A side with nobody in it.</summary>
    public BattleTeamInstance CreateTeam(short teamId, bool isAI)
    {
        // Id 0 is the left side; any other id goes to the right.
        var team = teamId == 0
            ? BattleTeamInstance.Create(_battle, teamId, LEFT_BASE_POINT, LEFT_BENCH_POS, LEFT_BENCH_ROT, isAI)
            : BattleTeamInstance.Create(_battle, teamId, RIGHT_BASE_POINT, RIGHT_BENCH_POS, RIGHT_BENCH_ROT, isAI);
        team.CardSystem.InitSystem();
        // From here on the team gets the battle's updates, so its card system is initialised
        // beforehand.
        _battle.UpdateAction += team.OnUpdate;
        TeamList.Add(team);
        return team;
    }

    /// <summary>A hero sits down on the bench, and its cards join the deck. One whom the content doesn't know is left out.</summary>
    public void CreateRoleAndRoleCard(BattleTeamInstance team, ClientRoleInfo roleInfo)
    {
        if (!BattleRoleInstance.IsRoleKeyValid(roleInfo.RoleKey ?? ""))
            return;
        var role = _battle.RoleHelper.CreateRole(roleInfo, team, default);
        // Without the bonus this adds 0.
        role.AddAttribute("maxhp", team.ValueDict.GetValueOrDefault("teamHeroHpAdd"), "team");
        role.JoinBattle(true);
        // Set after joining, so that it has the last word on health. Fractions are cut off: 99.9
        // gives 99.
        if (roleInfo.ValueDict.TryGetValue("ForceSetHP", out var hp))
            role.Stat.Hp = (int)hp;
        team.SoulSystem.AddSoulFromRole(role);
        _battle.CardHelper.CreateRoleCard(role);
    }

    public void CreateFuncCard(BattleTeamInstance team, ClientCardInfo cardInfo)
    {
        // A card that can't be made gives null and brings no soul.
        if (_battle.CardHelper.CreateFuncCard(cardInfo, team) is { } card)
            team.SoulSystem.AddSoulFromCard(card);
    }

    /// <summary>Whoever comes along by a bonus, as strong as the journey has become.</summary>
    public void OnBattleStartTeamEvent(BattleTeamInstance team)
    {
        // Having the entry is enough; its value isn't looked at.
        if (!team.ValueDict.ContainsKey("跟屁狼"))
            return;
        var variables = _battle.PveSystem.ClientDefineVars;
        // Starts at 1 unless DefaultLv says otherwise, and gains one level for every three full
        // rounds: DefaultLv 5 in Round 7 gives 5 + 7 / 3 = 7. A text that isn't a whole number
        // throws.
        var level = variables.TryGetValue("DefaultLv", out var text) ? int.Parse(text, CultureInfo.InvariantCulture) : 1;
        if (variables.TryGetValue("Round", out var round))
            level += int.Parse(round, CultureInfo.InvariantCulture) / 3;
        var wolf = BattleRoleInstance.Create(_battle, team, "伥怪_召唤狼", level, true, "", false);
        wolf.SummonInBattle(team.BasePos, 1e10f, 30, 1, 0, false, null);
        // The view is told after the wolf has been summoned, so that it is among the roles synced,
        // and before its bonuses are taken.
        _battle.View.SyncTeamsAndRoles();
        wolf.TakeSummonBonuses();
    }

    /// <summary>
    /// Four places in a column, two apart, from z = 3 down to -3.
    /// </summary>
    private static Vector3[] Bench(float x) => [new(x, 0, 3), new(x, 0, 1), new(x, 0, -1), new(x, 0, -3)];

    /// <summary>
    /// One rotation for each of the four places of Bench; the two counts must agree.
    /// </summary>
    private static Vector3[] Facing(float angle) => [.. Enumerable.Repeat(new Vector3(0, angle, 0), 4)];
}
