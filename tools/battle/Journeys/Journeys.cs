/*
 * Sends request.Count travellers through each record and prints what became of them. Each plays a
 * journey of his own with his own seed, in parallel, and is kept as a Wanderer; the figures are
 * then read from these, once all have come to an end.
 */
using RV58.Roguelike;

namespace BattleTool;

/// <summary>Says how many journeys of each record are won, and how the travellers fare on the way.</summary>
internal static class Journeys
{
    public static int Tell(Request request)
    {
        foreach (var record in ConfigTable.GetAll<RecordBean>())
        {
            var travellers = new Wanderer[request.Count];
            // Each index fills just its own slot, so the threads need no lock.
            Parallel.For(0, request.Count, i => travellers[i] = Play(request.Content, record, request.Seed + i));
            var won = travellers.Where(traveller => traveller.HasWon).ToList();
            var rounds = Enumerable.Range(0, record.roundInfos!.Length).ToList();
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"\n{record.showname}：{100f * won.Count / travellers.Length:0}% 通关"));
            // Only those who finished the round count, so later figures rest on fewer travellers.
            Console.WriteLine("  气血 " + string.Join(' ', rounds.Select(round => Middle(travellers.Where(traveller => traveller.Health.Count > round), traveller => 100 * traveller.Health[round]))));
            // A lost round leaves no health behind: who lost with two entries was stopped in the
            // third round.
            Console.WriteLine("  止步 " + string.Join(' ', rounds.Select(round => $"{travellers.Count(traveller => !traveller.HasWon && traveller.Health.Count == round),2}")));
            Console.WriteLine(
                $"  通关时 金币 {AtTheEnd(run => run.CurMoney)}，侠客等级 {AtTheEnd(run => (float)run.CurRoleCards.Average(key => run.RoleCards[key]))}，" +
                $"宝物 {AtTheEnd(run => run.Treasures.Count)}，物品 {AtTheEnd(run => run.Items.Count)}，得分 {AtTheEnd(run => run.GameScore)}");

            string AtTheEnd(Func<FakeRoguelikeRuntimeData, float> what) => Middle(won, traveller => what(traveller.Journey.Run));
        }
        return 0;
    }

    private static Wanderer Play(string content, RecordBean record, int seed)
    {
        // Disposing closes the scripts but leaves Run, which the figures at the end still read.
        using var journey = new Journey(content, record, seed);
        var skills = ConfigTable.GetAll<Gamecard>().Where(card => card.Type == GameCardType.SKILL && card.key != record.forbiddencards).Select(card => card.key!).ToArray();
        // Shuffled with the journey's own dice, so that the seed also decides which two skills he
        // brings.
        journey.Dice.Shuffle(skills);
        var wanderer = new Wanderer(journey, Wanderer.Fight);
        wanderer.Play(skills.Take(2).Select(key => KeyValuePair.Create(key, record.PresetLevel() - 2)));
        return wanderer;
    }

    /// <summary>Half of them have more.</summary>
    private static string Middle(IEnumerable<Wanderer> travellers, Func<Wanderer, float> number) =>
        travellers.Select(number).Order().ToArray() is { Length: > 0 } sorted ? sorted[sorted.Length / 2].ToString("0", CultureInfo.InvariantCulture).PadLeft(2) : "--";
}
