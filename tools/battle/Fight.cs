/*
 * Runs one battle to its end on the console. Tell begins it from the request's seed, has Introduce
 * mark and list the teams, steps until the runner reports no further step while the log is
 * printed, and lets Conclude print the winner and a table of totals.
 */
namespace BattleTool;

/// <summary>Tells a battle line by line, with its time.</summary>
internal static class Fight
{
    public static int Tell(Request request)
    {
        var battle = request.Begin(request.Seed);
        Introduce(battle.Battle, request.Seed);
        // Write captures this battle for its clock, so it has to be taken off the static log again
        // after the last step.
        BattleLogger.onGameInfo += Write;
        while (battle.Step())
        {
            // Speed divides the pause: 2 halves it, and 0 or less runs without any.
            if (request.Speed > 0)
                Thread.Sleep((int)(BattleTask.UPDATE_MS / request.Speed));
        }
        BattleLogger.onGameInfo -= Write;
        Conclude(battle);
        return 0;

        void Write(string line)
        {
            // Steps are too many to read.
            if (!line.Contains("准备移动到", StringComparison.Ordinal))
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{battle.Battle.BattleTime,6:0.0}  {line}"));
        }
    }

    private static void Introduce(BattleInstance battle, int seed)
    {
        // This changes the roles themselves, so that later output by name shows the side too, even
        // if both teams field the same hero.
        foreach (var role in battle.RoleHelper.RoleList)
            role.Name = (role.Team.Id == 0 ? "左·" : "右·") + role.Name;
        Console.WriteLine($"种子 {seed}");
        foreach (var team in battle.TeamHelper.TeamList)
        {
            var heroes = string.Join("、", team.RoleList.Select(role => $"{role.Name}（{role.Level}级）"));
            // Other types of cards in the pool are left out.
            var cards = string.Join("、", team.CardSystem.CardPool.Where(card => card.Type == BattleCardType.FuncCard).Select(card => card.ShowName));
            Console.WriteLine($"{(team.Id == 0 ? "左方" : "右方")}：{heroes}{(cards == "" ? "" : " · " + cards)}");
        }
    }

    private static void Conclude(BattleRunner runner)
    {
        var battle = runner.Battle;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"\n{(runner.Task.WinTeamId == 0 ? "左方" : "右方")}胜，{battle.BattleTime:0.0} 秒\n"));
        // A Chinese character fills two columns, so these headings are 12, 8, 8, 8 and 6 wide,
        // like the numbers below them.
        Console.WriteLine("        伤害    承伤    治疗    护盾  在场");
        foreach (var role in battle.RoleHelper.RoleList.Where(role => !role.Stat.IsSummon))
        {
            var done = battle.StatisticsSystem;
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"{Of(done.DamageMap),12:0}{Of(done.HitMap),8:0}{Of(done.HealMap),8:0}{Of(done.ShieldMap),8:0}{Of(done.SubDurationMap),6:0}  {role.Name}"));

            // A role without an entry, such as one that never healed, shows 0.
            float Of(Dictionary<int, float> map) => map.GetValueOrDefault(role.Id);
        }
    }
}
