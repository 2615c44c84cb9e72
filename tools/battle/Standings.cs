using System.Globalization;

namespace BattleTool;

/// <summary>
/// Lets drawn teams of equal level fight, and says how often each hero and each card won where only one side had it. Then each card
/// helps a team that plays by itself against the same heroes without any.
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
        ShowHelp(request);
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

    private static void Tell(float share, string name, string remark = "") =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{share,6:0.0}%  {name}{remark}"));
}
