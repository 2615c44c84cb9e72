using RV58.Roguelike;

namespace BattleTool;

/// <summary>Says how many journeys of each record are won, and how the travellers fare on the way.</summary>
internal static class Journeys
{
    public static int Tell(Request request)
    {
        Solo<INJson, NJsonImpl>.Bind();
        foreach (var record in ConfigTable.GetAll<RecordBean>())
        {
            var journeys = new Wanderer[request.Count];
            Parallel.For(0, request.Count, i => journeys[i] = Play(request.Content, record, request.Seed + i));
            var won = journeys.Where(journey => journey.HasWon).ToList();
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"\n{record.showname}：{100f * won.Count / journeys.Length:0}% 通关"));
            Console.WriteLine($"  气血 {string.Join(' ', record.roundInfos!.Select((_, i) => Middle(journeys.Where(journey => journey.Health.Count > i).Select(journey => 100 * journey.Health[i]))))}");
            Console.WriteLine($"  止步 {string.Join(' ', record.roundInfos!.Select((_, i) => $"{journeys.Count(journey => !journey.HasWon && journey.Health.Count == i),2}"))}");
            Console.WriteLine($"  通关时 金币 {Middle(won.Select(End => (float)End.Journey.Run.CurMoney))}，侠客等级 {Middle(won.Select(End => (float)End.Journey.Run.CurRoleCards.Average(key => End.Journey.Run.RoleCards[key])))}，宝物 {Middle(won.Select(End => (float)End.Journey.Run.Treasures.Count))}，物品 {Middle(won.Select(End => (float)End.Journey.Run.Items.Count))}，得分 {Middle(won.Select(End => (float)End.Journey.Run.GameScore))}");
        }
        return 0;
    }

    private static Wanderer Play(string content, RecordBean record, int seed)
    {
        using var journey = new Journey(content, record, seed);
        var skills = ConfigTable.GetAll<Gamecard>().Where(card => card.Type == GameCardType.SKILL && card.key != record.forbiddencards).Select(card => card.key!).ToArray();
        journey.Dice.Shuffle(skills);
        var wanderer = new Wanderer(journey, Wanderer.Fight);
        wanderer.Play(skills.Take(2).Select(key => KeyValuePair.Create(key, record.PresetLevel() - 2)));
        return wanderer;
    }

    private static string Middle(IEnumerable<float> numbers) =>
        numbers.Order().ToArray() is { Length: > 0 } sorted ? sorted[sorted.Length / 2].ToString("0", CultureInfo.InvariantCulture).PadLeft(2) : "--";
}
