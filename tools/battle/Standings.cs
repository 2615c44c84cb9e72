using System.Globalization;

namespace BattleTool;

/// <summary>
/// Lets drawn teams of equal level fight, and says how often each hero and each card was on the winning side. Then each card helps a team
/// that plays by itself against the same heroes without any.
/// </summary>
internal static class Standings
{
    public static int Tell(Request request)
    {
        var fights = new (BattleRunner Battle, int Winner)[request.Count];
        Parallel.For(0, request.Count, i =>
        {
            var seed = request.Seed + i;
            var battle = new BattleRunner(GameContent.Field, Teams.Draw(0, seed), Teams.Draw(1, seed), "BattlePvp", null, seed);
            fights[i] = (battle, battle.Run());
        });
        Show("侠客", team => team.RoleList.Where(static role => !role.Stat.IsSummon).Select(static role => role.Name ?? ""));
        Show("武学", static team => team.CardSystem.CardPool.Where(static card => card.Type == BattleCardType.FuncCard).Select(static card => card.ShowName ?? ""));
        ShowHelp(request);
        return 0;

        void Show(string title, Func<BattleTeamInstance, IEnumerable<string>> members)
        {
            var shares = from fight in fights
                         from team in fight.Battle.Battle.TeamHelper.TeamList
                         from name in members(team).Distinct()
                         group team.Id == fight.Winner ? 100f : 0 by name into results
                         orderby results.Average() descending
                         select (Name: results.Key, Share: results.Average());
            Console.WriteLine(title);
            foreach (var (name, share) in shares)
                Tell(share, name);
        }
    }

    private static void ShowHelp(Request request)
    {
        Console.WriteLine("武学，对手空手");
        var cards = ConfigTable.GetAll<Gamecard>().Where(static card => card.Type == GameCardType.SKILL).ToArray();
        var won = new int[cards.Length];
        var each = Math.Max(2, request.Count / cards.Length);
        Parallel.For(0, cards.Length * each, i =>
        {
            var (card, seed) = (i / each, request.Seed + i % each);
            // The same heroes on both sides, and the card once on each.
            var side = seed % 2;
            ClientTeamInfo left = Teams.Draw(0, seed), right = Teams.Draw(0, seed);
            right.TeamId = 1;
            (left.Cards, right.Cards) = ([], []);
            (side == 0 ? left : right).Cards = [new(cards[card].key!, left.TeamLevel)];
            if (new BattleRunner(GameContent.Field, left, right, "BattlePvp", null, seed).Run() == side)
                Interlocked.Increment(ref won[card]);
        });
        foreach (var (i, card) in cards.Index().OrderByDescending(one => won[one.Index]))
            Tell(100f * won[i] / each, card.showname!);
    }

    private static void Tell(float share, string name) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{share,6:0.0}%  {name}"));
}
