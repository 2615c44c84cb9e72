using Scripts.GUI.Logic;

namespace BattleTool;

/// <summary>
/// Lets drawn teams of equal level fight, and says how often each hero and each card won where only one side had it. Then each card
/// helps a team that plays by itself against the same heroes without any, and each orb against the same team without one.
/// </summary>
internal static class Standings
{
    public static int Tell(Request request)
    {
        var fights = new (string[] Left, string[] Right, int Winner)[request.Count];
        Parallel.For(0, request.Count, i =>
        {
            var seed = request.Seed + i;
            ClientTeamInfo left = Teams.Draw(0, seed), right = Teams.Draw(1, seed);
            fights[i] = (Members(left), Members(right), new BattleRunner(GameContent.Field, left, right, "BattlePvp", null, seed).Run());
        });
        Show("侠客，只在一方时的胜率", GameCardType.HERO);
        Show("武学，只在一方时的胜率", GameCardType.SKILL);
        ShowHelpOfCards(request);
        ShowHelpOfOrbs(request);
        return 0;

        static string[] Members(ClientTeamInfo team) => [.. team.Roles.Select(static role => role.RoleKey!), .. team.Cards.Select(static card => card.CardKey!)];

        void Show(string title, GameCardType type)
        {
            Console.WriteLine(title);
            foreach (var card in ConfigTable.GetAll<Gamecard>().Where(card => card.Type == type).Select(Of).OrderByDescending(static card => card.Share))
                Tell(card.Share, card.Name, $"（{card.Count} 场）");
        }

        (string Name, float Share, int Count) Of(Gamecard card)
        {
            var alone = fights.Where(fight => fight.Left.Contains(card.key) != fight.Right.Contains(card.key)).ToList();
            var won = alone.Count(fight => fight.Left.Contains(card.key) == (fight.Winner == 0));
            return (card.showname!, 100f * won / alone.Count, alone.Count);
        }
    }

    private static void ShowHelpOfCards(Request request) => ShowHelp(
        request, "武学，对手空手", request.Count,
        [.. ConfigTable.GetAll<Gamecard>().Where(static card => card.Type == GameCardType.SKILL)
            .Select(static card => (card.showname!, new Action<ClientTeamInfo>(team => team.Cards = [new(card.key!, team.TeamLevel)])))],
        static team => team.Cards = []);

    /// <summary>Without the levels that an orb gives to cards, since these are of its own choice.</summary>
    private static void ShowHelpOfOrbs(Request request) => ShowHelp(
        request, "契印，对手没有", 4 * request.Count,
        [.. from orb in ConfigTable.GetAll<SynchroOrbBean>()
            from level in (int[])[1, ConstValues.SynchroOrbMaxLevel]
            select ($"{orb.showname} {level} 级", new Action<ClientTeamInfo>(team => team.ValueDict = Effect(orb, level)))],
        static _ => { });

    private static Dictionary<string, double> Effect(SynchroOrbBean orb, int level)
    {
        var domain = SPojoContextCurrent.SharedDummy;
        return BattleFactoryServer.GetOrbEffect(new(domain) { Level = level, MainTrigger = new(domain, false, orb.trigger!.Name, "") });
    }

    /// <summary>How often a side wins that has one thing more than the very same side without it.</summary>
    private static void ShowHelp(
        Request request, string title, int count, (string Name, Action<ClientTeamInfo> Give)[] things, Action<ClientTeamInfo> prepare)
    {
        Console.WriteLine(title);
        var won = new int[things.Length];
        var each = Math.Max(2, count / things.Length);
        Parallel.For(0, things.Length * each, i =>
        {
            var (thing, seed) = (i / each, request.Seed + i % each);
            // Once on each side.
            var side = seed % 2;
            ClientTeamInfo left = Teams.Draw(0, seed), right = Teams.Draw(0, seed);
            right.TeamId = 1;
            prepare(left);
            prepare(right);
            things[thing].Give(side == 0 ? left : right);
            if (new BattleRunner(GameContent.Field, left, right, "BattlePvp", null, seed).Run() == side)
                Interlocked.Increment(ref won[thing]);
        });
        foreach (var (i, thing) in things.Index().OrderByDescending(one => won[one.Index]))
            Tell(100f * won[i] / each, thing.Name);
    }

    private static void Tell(float share, string name, string remark = "") =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{share,6:0.0}%  {name}{remark}"));
}
