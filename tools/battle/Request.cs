using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace BattleTool;

/// <summary>What was asked on the command line.</summary>
internal sealed record Request(string Command, string[] Foes, string Content, int Seed, int Count, float Speed)
{
    public static bool TryRead(string[] args, [NotNullWhen(true)] out Request? request)
    {
        request = new(args.FirstOrDefault() ?? "", [], GameContent.OwnFolder, Random.Shared.Next(10000), args.FirstOrDefault() switch { "road" => 8, "journeys" => 100, "standings" => 4000, _ => 1000 }, 0);
        var words = new List<string>();
        for (var i = 1; i < args.Length; i++)
        {
            if (!args[i].StartsWith("--", StringComparison.Ordinal))
            {
                words.Add(args[i]);
                continue;
            }
            if (i + 1 == args.Length || !float.TryParse(args[i + 1], CultureInfo.InvariantCulture, out var number))
                return false;
            switch (args[i++])
            {
                case "--seed":
                    request = request with { Seed = (int)number };
                    break;
                case "--count":
                    request = request with { Count = (int)number };
                    break;
                case "--speed":
                    request = request with { Speed = number };
                    break;
                default:
                    return false;
            }
        }
        if (request.Command is "check" or "road" or "journeys" or "standings")
        {
            request = request with { Content = words.FirstOrDefault() ?? GameContent.OwnFolder };
            return words.Count < 2;
        }
        request = request with { Foes = [.. words] };
        return request.Command is "fight" or "odds" && words.Count is 1 or 2;
    }

    /// <summary>The battle that is asked for; another number, other dice.</summary>
    public BattleRunner Begin(int seed)
    {
        var field = GameContent.Field;
        var ours = Foes.Length == 2 || Teams.IsTeam(Foes[0]) ? Teams.Read(Foes[0], 0) : Teams.Draw(0, seed);
        if (Foes[^1] is var foe && Teams.IsTeam(foe))
            return new(field, ours, Foes.Length == 2 ? Teams.Read(foe, 1) : Teams.Draw(1, seed), "BattlePvp", null, seed);
        var key = "BattlePve#" + foe.Replace("tower:", "InfiniteTower:").Replace("farm:", "FarmField:");
        return new(field, ours, new() { TeamId = 1, IsAI = true }, key, "Round#1,DefaultLv#10", seed);
    }
}
