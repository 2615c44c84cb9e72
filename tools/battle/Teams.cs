namespace BattleTool;

internal static class Teams
{
    private const int Size = 4;
    private const int UsualLevel = 10;

    public static bool IsTeam(string text) => text.AsSpan().ContainsAny(',', '+', '@') || BattleAssetLoader.Has<RoleAsset>(text);

    /// <summary>"shi_pan,qi_ye+huichun@10".</summary>
    public static ClientTeamInfo Read(string text, int id)
    {
        var at = text.Split('@');
        var level = at.Length > 1 ? Request.Whole(at[1], 1) : UsualLevel;
        var parts = at[0].Split('+');
        return Make(id, level, parts[0].Split(','), parts.Length > 1 ? parts[1].Split(',') : []);
    }

    /// <summary>Names whoever of a team isn't there, and a level that can't be.</summary>
    public static void Check(string text)
    {
        var team = Read(text, 0);
        if (team.Roles.Select(static role => role.RoleKey!).FirstOrDefault(static key => !BattleAssetLoader.Has<RoleAsset>(key)) is { } hero)
            throw new FormatException(BattleAssetLoader.Has<CardAsset>(hero) ? $"{hero} is a card, and stands behind a +" : $"{hero}: there is no such hero");
        if (team.Cards.Select(static card => card.CardKey!).FirstOrDefault(static key => !BattleAssetLoader.Has<CardAsset>(key)) is { } unknown)
            throw new FormatException($"{unknown}: there is no such card");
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
