/*
 * Turns the command line into a Request, checks its foes, and makes battles from it. Read comes
 * first, then CheckFoes once the content is loaded, then Begin for each seed. Begin needs one or
 * two foes, which Read ensures for "fight" and "odds" alone. Where a side isn't named, Teams draws
 * it from the seed.
 */
using System.Globalization;
using RV58.Roguelike;

namespace BattleTool;

/// <summary>What was asked on the command line. Whatever can't be read is a <see cref="FormatException"/>.</summary>
internal sealed record Request(string Command, string[] Foes, string Content, int Seed, int Count, int Fights, float Speed)
{
    public static Request Read(string[] args)
    {
        var command = args.FirstOrDefault() ?? "";
        // What no option changes: a seed from 0 to 9999 by chance, and a count that suits the
        // command.
        var request = new Request(
            command, [], GameContent.OwnFolder, Random.Shared.Next(10000),
            Count: command switch { "road" => 8, "journeys" => 100, "standings" => 4000, _ => 1000 }, Fights: 8, Speed: 0);
        var words = new List<string>();
        for (var i = 1; i < args.Length; i++)
        {
            if (!args[i].StartsWith("--", StringComparison.Ordinal))
            {
                words.Add(args[i]);
                continue;
            }
            var value = i + 1 < args.Length ? args[i + 1] : throw new FormatException($"{args[i]}: its value is missing");
            // The i++ here steps onto the value, and the loop's own steps past it. A speed that
            // isn't a number misses its case and ends as unknown.
            request = args[i++] switch
            {
                "--seed" => request with { Seed = Whole(value, 0) },
                "--count" => request with { Count = Whole(value, 1) },
                "--fights" => request with { Fights = Whole(value, 1) },
                "--speed" when float.TryParse(value, CultureInfo.InvariantCulture, out var speed) => request with { Speed = speed },
                var option => throw new FormatException($"{option} {value}: unknown"),
            };
        }
        return (command, words.Count) switch
        {
            ("fight" or "odds", 1 or 2) => request with { Foes = [.. words] },
            ("fight" or "odds", _) => throw new FormatException($"{command}: name one foe, or two"),
            ("check" or "road" or "journeys" or "standings", 0) => request,
            ("check" or "road" or "journeys" or "standings", 1) => Directory.Exists(Path.Combine(words[0], "Rows")) ? request with { Content = Path.GetFullPath(words[0]) }
                : throw new FormatException($"{words[0]}: there is no content"),
            ("", _) => throw new FormatException("What is to be done?"),
            _ => throw new FormatException($"{string.Join(' ', args)}: unknown"),
        };
    }

    /// <summary>Names a foe that the content doesn't know.</summary>
    public void CheckFoes()
    {
        foreach (var foe in Foes)
        {
            // The team that is read is dropped; the call is there so that a mistake in it comes
            // out before any battle.
            if (TeamText.IsTeam(foe))
                TeamText.Read(foe, 0);
            else if ((foe.Split(':') switch
            {
                ["tower", var floor] => InfiniteFloorBean.Get(floor),
                ["farm", var field] => FarmFieldBean.Get(field),
                _ => (object?)ConfigTable.Get<BattleFieldDataBean>(foe),
            }) is null)
                throw new FormatException($"{foe}: there is no such foe");
        }
    }

    /// <summary>The battle that is asked for; another number, other dice.</summary>
    public BattleRunner Begin(int seed)
    {
        var field = GameContent.Field;
        // A single team stands on our side and gets a drawn opponent; a single field is fought by
        // a drawn team. Of two foes the first is ours, and is read as a team.
        var ours = Foes.Length == 2 || TeamText.IsTeam(Foes[0]) ? TeamText.Read(Foes[0], 0) : Teams.Draw(0, seed);
        if (Foes[^1] is var foe && TeamText.IsTeam(foe))
            return new(field, ours, Foes.Length == 2 ? TeamText.Read(foe, 1) : Teams.Draw(1, seed), "BattlePvp", null, seed);
        // "tower:12" becomes "BattlePve#InfiniteTower:12"; a key without such a prefix stays as it
        // is.
        var key = "BattlePve#" + foe.Replace("tower:", "InfiniteTower:").Replace("farm:", "FarmField:");
        return new(field, ours, new() { TeamId = 1, IsAI = true }, key, When(foe), seed);
    }

    /// <summary>On a journey: the first round that can have this foe, with what the traveller set out with.</summary>
    private static string When(string foe)
    {
        // Gathers the events that fight this foe, then takes the first round, by record and round,
        // that lists one of them before a '#'. "tower:12" can't match, since scripts are split at
        // colons, and gets the default at the end.
        var events = ConfigTable.GetAll<RoguelikeEventBean>().Where(row => Fights(row.script) || Fights(row.script2)).Select(static row => row.key).ToHashSet();
        foreach (var record in ConfigTable.GetAll<RecordBean>())
            foreach (var round in record.roundInfos!)
                if (round.eventInfo!.Split('\n').Any(line => events.Contains(line.Split('#')[0])))
                    return $"Round#{round.round},DefaultLv#{record.PresetLevel()}";
        return "Round#1,DefaultLv#10";

        bool Fights(string? script) => script?.Split(':') is ["battle", var key, ..] && key == foe;
    }

    /// <summary>
    /// Digits only: "-1", "+5", " 5" and numbers too large for an int are refused. With least 1, so
    /// is 0.
    /// </summary>
    internal static int Whole(string text, int least) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number >= least
            ? number
            : throw new FormatException($"{text}: not a whole number from {least} on");
}

internal static class Teams
{
    private const int Size = 4;

    /// <summary>Of the heroes and cards that players can have.</summary>
    public static ClientTeamInfo Draw(int id, int seed)
    {
        // Gives each side of each battle its own number: seed 7 makes 14 and 15, seed 8 makes 16
        // and 17. The same id and seed draw the same team again, which Standings relies on to set
        // a team against its equal.
        var random = new Random(seed * 2 + id);
        return TeamText.Make(id, TeamText.UsualLevel, Some(GameCardType.HERO), Some(GameCardType.SKILL));

        IEnumerable<string> Some(GameCardType type)
        {
            // The shuffle goes on with the same dice for heroes, then for cards, so swapping the
            // two calls would change each drawn team.
            var keys = ConfigTable.GetAll<Gamecard>().Where(card => card.Type == type).Select(card => card.key!).ToArray();
            random.Shuffle(keys);
            return keys.Take(Size);
        }
    }
}
