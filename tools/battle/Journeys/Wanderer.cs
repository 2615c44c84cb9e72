/*
 * Plays a journey by simple rules of worth instead of a player. SetOut hooks the battles of
 * scripts to Win and starts the journey; PlayRound then chooses an event, plays its script, fights
 * its battles, takes the reward and moves on, until the journey ends or a battle is lost. Each
 * battle goes through the fight that was passed in, and a loss is remembered in isLost, which ends
 * the journey.
 */
using K7.BattleGUI;
using K7.BattleSystem.Utility;
using RV58.Roguelike;

namespace BattleTool;

/// <summary>
/// A sensible player on a journey: fights while he is well, looks for companions first, spends what he earns, and rests when he has to.
/// </summary>
/// <param name="fight">Fights a battle: what for, who, and against what. Null when it was lost.</param>
internal sealed class Wanderer(Journey journey, Func<Journey, string, BattleResultInfo?> fight)
{
    private const float Tired = 0.35f;

    private bool isLost;

    /// <summary>The health, as a share of the full one, after each round.</summary>
    public List<float> Health { get; } = [];

    public Journey Journey => journey;

    public bool HasWon => !isLost && journey.IsAtItsEnd;

    /// <summary>A battle that is fought to its end, at once.</summary>
    public static BattleResultInfo? Fight(Journey journey, string key)
    {
        // The computer plays both sides, and the battle's seed comes from the journey's dice. Only
        // a victory of team 0, the traveller's, gives a result; otherwise null tells Win that he
        // lost.
        var team = journey.CreateTeam(journey.PlayerLevel);
        team.IsAI = true;
        var battle = new BattleRunner(GameContent.Field, team, new() { TeamId = 1, IsAI = true }, key, journey.BattleParameters, journey.Dice.Next());
        return battle.Run() == 0 ? new()
        {
            TeamInfoDic = BattleInfoUtility.GetTeamFullInfos(battle.Battle).ToDictionary(team => team.Id),
            RoleInfoDic = BattleInfoUtility.GetRoleFullInfos(battle.Battle).ToDictionary(role => role.Id),
        } : null;
    }

    /// <summary>From the first choice to the last event.</summary>
    /// <param name="skills">Those that the player brings along, with their levels.</param>
    public void Play(IEnumerable<KeyValuePair<string, int>> skills)
    {
        SetOut(skills);
        while (PlayRound()) { }
    }

    /// <inheritdoc cref="Play"/>
    public void SetOut(IEnumerable<KeyValuePair<string, int>> skills)
    {
        // Without this the journey would keep its default, by which battles that scripts start are
        // won without a fight.
        journey.Battle = Win;
        journey.SetOut(journey.Record.key!, [KeyValuePair.Create(journey.Record.PresetKey(), journey.Record.PresetLevel()), .. skills], []);
    }

    /// <summary>False when the journey is over.</summary>
    public bool PlayRound()
    {
        var placed = Choose();
        var row = ConfigTable.Get<RoguelikeEventBean>(placed.CurEventKey!)!;
        var script = row.script!;
        // "lua:foo" plays foo from the common event script, a lone "foo" plays it from the script
        // named after the record. A lone "film" has one part too, so its case must stand before
        // the one that takes any single word. Battles are only let through here and fought below.
        switch (script.Split(':'))
        {
            case ["shop", var kind, ..]:
                Shop(kind);
                break;
            case ["lua", var function, ..]:
                journey.Tell(placed, "Roguelike_Event", function);
                break;
            case ["battle" or "film", ..]:
                break;
            case [var function]:
                journey.Tell(placed, journey.Record.key!, function);
                break;
            default:
                throw new InvalidDataException($"event {row.key}: no wanderer knows what to do at \"{script}\"; tell him in Wanderer.PlayRound");
        }
        // A script may already have lost a battle through journey.Battle, so isLost is asked
        // first. Then script and script2 are fought in that order, and the first defeat ends it
        // before any reward or entry in Health.
        if (isLost || new[] { script, row.script2 }.Any(text => text?.StartsWith("battle:", StringComparison.Ordinal) == true && !Win(text)))
            return false;
        if (row.bonus is { Length: > 0 } bonus)
            TakeReward(bonus.Split(','));
        journey.UpdateRoguelikeData(placed);
        // Noted after the reward, so healing from it counts.
        Health.Add((float)journey.Run.CurHealth / journey.Run.MaxHealth);
        if (journey.IsAtItsEnd)
            return false;
        journey.ExecuteEffect();
        journey.RefreshEvents();
        return true;
    }

    private bool Win(string battleInfo)
    {
        // "battle:key:3" fights key and hands 3 to journey.Win; without a third part it is 1.
        var parts = battleInfo.Split(':');
        if (fight(journey, parts[1]) is { } result)
            journey.Win(result, parts.Length > 2 ? int.Parse(parts[2], CultureInfo.InvariantCulture) : 1);
        else
            isLost = true;
        return !isLost;
    }

    private FakeRoguelikeEventInstance Choose()
    {
        var isTired = journey.Run.CurHealth < Tired * journey.Run.MaxHealth;
        // The dice add up to 2, so that close choices vary: between a battle worth 2 and another
        // event worth 1, the other is taken about one time in eight. When he is tired, an event
        // worth 3 beats any battle.
        return journey.Run.MapEvents.MaxBy(placed => Worth(ConfigTable.Get<RoguelikeEventBean>(placed.CurEventKey!)!) + 2 * journey.Dice.NextSingle())!;

        float Worth(RoguelikeEventBean row) => (row.script!.Split(':')[0], row.bonus) switch
        {
            ("battle", _) when isTired => 0,
            ("battle", "3,roleJoin") when journey.Run.CurRoleCards.Count < RoguelikeCards.TeamSize => 4,
            ("battle", _) => 2,
            ("shop", _) => journey.Run.CurMoney > 150 ? 4 : 0.5f,
            _ => isTired ? 3 : 1,
        };
    }

    private void TakeReward(string[] bonus)
    {
        // "3,roleJoin" draws with 3 and "roleJoin", a plain "3" with an empty kind. Of what is
        // drawn he takes one, the worthiest; when nothing is drawn, he goes without.
        var items = journey.DrawRewards(int.Parse(bonus[0], CultureInfo.InvariantCulture), bonus.Length > 1 ? bonus[1] : "");
        if (items.Count > 0)
            journey.Receive(items.MaxBy(Worth)!);
    }

    private void Shop(string kind)
    {
        // The order is settled before the first purchase, but money and availability are asked
        // anew for each item, since each purchase changes them. What is too dear is skipped, as
        // something cheaper may follow.
        foreach (var (item, price) in journey.GenerateShopItems(kind, 8).OrderByDescending(goods => Worth(goods.Key)))
        {
            if (price > journey.Run.CurMoney || !journey.IsItemAvailable(item.Key!))
                continue;
            journey.Receive(item);
            journey.TryChangeMoney(-price);
        }
        foreach (var (key, price) in journey.GenerateShopItemsTreasures(kind, 3))
        {
            if (price > journey.Run.CurMoney)
                continue;
            journey.AddTreasure(ConfigTable.Get<RoguelikeTreasureBean>(key)!);
            journey.TryChangeMoney(-price);
        }
    }

    private float Worth(RoguelikeItemInstance item)
    {
        var isTired = journey.Run.CurHealth < Tired * journey.Run.MaxHealth;
        // The dice add less than 1 here, so they decide between equals and hardly upset the ranks.
        // Once the team is full, "role" misses its first case and falls to 0.5.
        return journey.Dice.NextSingle() + item.Trigger[0].Name switch
        {
            "role" when journey.Run.CurRoleCards.Count < RoguelikeCards.TeamSize => 6,
            "skill" when journey.Run.CurSkillCards.Count < RoguelikeCards.TeamSize => 4,
            "Recover" => isTired ? 5 : 0,
            "roleLvUp" => journey.IsCardInCurTeam(item.Trigger[0].Argvs[0]) ? 3 : 0,
            "role" or "skill" or "AddMoney" => 0.5f,
            _ => 2,
        };
    }
}
