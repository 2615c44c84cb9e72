using System.Collections.Concurrent;
using K7.BattleGUI;
using K7.GameMap;
using RV58.Roguelike;

namespace Battle.Tests;

/// <summary>Whole journeys with the game's content, played by somebody sensible.</summary>
public class JourneyTests
{
    private const int Count = 200;

    private static readonly string[] records = ["yuchi", "tingyu", "changguai", "qianji", "yumo"];

    [Theory]
    [InlineData("yuchi")]
    [InlineData("tingyu")]
    [InlineData("changguai")]
    [InlineData("qianji")]
    [InlineData("yumo")]
    public void A_thousand_journeys_come_to_their_end_and_none_is_like_another(string record)
    {
        var ways = new ConcurrentBag<string>();
        Parallel.For(0, Count, seed =>
        {
            using var journey = Begin(record, seed);
            var wanderer = new Wanderer(journey, Skirmish);
            wanderer.SetOut([]);
            do
            {
                var map = journey.Run.MapEvents;
                Assert.NotEmpty(map);
                Assert.Equal(map.Count, map.DistinctBy(placed => placed.CurEventKey).Count());
                Assert.Equal(map.Count, map.DistinctBy(placed => placed.Pos).Count());
                Assert.All(map, placed => Assert.InRange(placed.Pos, 1, 9));
                Assert.True(journey.Reload(), "What was saved isn't what was loaded");
            }
            while (wanderer.PlayRound());
            Assert.Empty(journey.Complaints);
            Assert.True(wanderer.HasWon || journey.Run.Round <= journey.Rounds.Length);
            // Fights may come again, stories don't.
            var history = journey.Run.ChooseHistory.ConvertAll(placed => placed.CurEventKey!);
            var stories = history.Where(key => ConfigTable.Get<RoguelikeEventBean>(key)!.script!.StartsWith("lua", StringComparison.Ordinal)).ToList();
            Assert.Equal(stories.Distinct(), stories);
            ways.Add(string.Join(' ', history) + string.Join(' ', journey.Run.Items.Select(item => item.Key)));
        });
        Assert.Equal(Count, ways.Distinct().Count());
    }

    [Fact]
    public void A_fair_share_of_journeys_is_won_and_each_record_goes_its_own_way()
    {
        GameContent.Load();
        var won = new List<int>();
        var met = new Dictionary<string, HashSet<string>>();
        foreach (var record in records)
        {
            var wanderers = new Wanderer[12];
            Parallel.For(0, wanderers.Length, seed =>
            {
                using var journey = Begin(record, seed);
                wanderers[seed] = new(journey, Wanderer.Fight);
                wanderers[seed].Play([KeyValuePair.Create("huichun", 8), KeyValuePair.Create("polu", 8)]);
            });
            won.Add(wanderers.Count(wanderer => wanderer.HasWon));
            met[record] = [.. wanderers.SelectMany(wanderer => wanderer.Journey.Run.ChooseHistory).Select(placed => placed.CurEventKey!)];
        }
        // The first is for beginners.
        Assert.All(won, number => Assert.InRange(number, 3, 12));
        Assert.InRange(won.Sum(), 25, 54);
        foreach (var (record, events) in met)
            foreach (var (other, others) in met)
                Assert.True(record == other || events.Intersect(others).Count() < 0.7 * events.Count, $"{record} is like {other}");
    }

    [Fact]
    public void A_script_that_fails_is_named_with_its_event_and_line()
    {
        using var journey = Begin("yuchi", 1);
        var error = Assert.Throws<ScriptError>(() => journey.Tell(new("nowhere", 1, 1, 1, 0), "Roguelike_Event", "function() error('断') end"));
        Assert.Matches(@"^event nowhere: roguelike/Roguelike_Event\.lua:\d+: 断", error.Message);
    }

    private static Journey Begin(string record, int seed)
    {
        GameContent.Load();
        Solo<INJson, NJsonImpl>.Bind();
        return new(GameContent.OwnFolder, ConfigTable.Get<RecordBean>(record)!, seed);
    }

    /// <summary>A battle that takes no time: it wounds, and is lost by those who are weak already.</summary>
    private static BattleResultInfo? Skirmish(Journey journey, string key)
    {
        Assert.NotNull(ConfigTable.Get<BattleFieldDataBean>(key));
        var team = journey.CreateTeam(journey.PlayerLevel);
        Assert.NotEmpty(team.Roles);
        if (journey.Run.CurHealth < journey.Run.MaxHealth / 20 && journey.Dice.Next(3) == 0)
            return null;
        return new()
        {
            TeamInfoDic = { [0] = new() { Id = 0, Soul = (int)(journey.Run.CurHealth * (0.9 + 0.1 * journey.Dice.NextDouble())) } },
            RoleInfoDic = team.Roles.Select((role, id) => new RoleInfo { Id = id, Key = role.RoleKey, MaxHp = (int)role.ValueDict["maxhp"], Hp = journey.Dice.Next((int)role.ValueDict["maxhp"]) }).ToDictionary(role => role.Id),
        };
    }
}
