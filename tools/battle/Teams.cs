using System.Globalization;

namespace BattleTool;

internal static class Teams
{
    private const int Size = 4;
    private const int UsualLevel = 10;

    public static bool IsTeam(string text) => BattleAssetLoader.Has<RoleAsset>(text.Split(',', '+', '@')[0]);

    /// <summary>"shi_pan,qi_ye+huichun@10".</summary>
    public static ClientTeamInfo Read(string text, int id)
    {
        var at = text.Split('@');
        var level = at.Length > 1 ? int.Parse(at[1], CultureInfo.InvariantCulture) : UsualLevel;
        var parts = at[0].Split('+');
        return Make(id, level, parts[0].Split(','), parts.Length > 1 ? parts[1].Split(',') : []);
    }

    /// <summary>Of the heroes and cards that players can have.</summary>
    public static ClientTeamInfo Draw(int id, int seed)
    {
        var random = new Random(seed * 2 + id);
        return Make(id, UsualLevel, Some(GameCardType.HERO), Some(GameCardType.SKILL));

        IEnumerable<string> Some(GameCardType type)
        {
            var keys = ConfigTable.GetAll<Gamecard>().Where(card => card.Type == type).Select(card => card.key!).ToArray();
            random.Shuffle(keys);
            return keys.Take(Size);
        }
    }

    private static ClientTeamInfo Make(int id, int level, IEnumerable<string> heroes, IEnumerable<string> cards) => new()
    {
        TeamId = id,
        IsAI = true,
        TeamLevel = level,
        Roles = [.. heroes.Select(hero => new ClientRoleInfo(hero, level))],
        Cards = [.. cards.Select(card => new ClientCardInfo(card, level))],
    };
}
