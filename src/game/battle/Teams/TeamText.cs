/*
 * Turns a developer's one-line team description into a ClientTeamInfo. Read cuts off the level at
 * the "@", parts heroes from cards at the "+", and checks each key against the loaded assets
 * before Make builds the result.
 */
using System.Globalization;
using K7.BattleSystem.ServerShared;

namespace K7.BattleSystem;

/// <summary>A team as developers write it: its heroes, its cards and the level of all, <c>shi_pan,qi_ye+huichun,polu@10</c>.</summary>
public static class TeamText
{
    public const int UsualLevel = 10;

    /// <summary>
    /// A lone key has no separator to give it away, so it counts only if it names a hero.
    /// </summary>
    public static bool IsTeam(string text) => text.AsSpan().ContainsAny(',', '+', '@') || BattleAssetLoader.Has<RoleAsset>(text);

    /// <exception cref="FormatException">Names whoever isn't there, or a level that can't be.</exception>
    public static ClientTeamInfo Read(string text, int id)
    {
        var at = text.Split('@');
        var level = UsualLevel;
        if (at.Length > 1 && !(int.TryParse(at[1], NumberStyles.None, CultureInfo.InvariantCulture, out level) && level > 0))
            throw new FormatException($"{at[1]}: not a whole number from 1 on");
        var parts = at[0].Split('+');
        var heroes = parts[0].Split(',');
        var cards = parts.Length > 1 ? parts[1].Split(',') : [];
        // FirstOrDefault gives null when all keys are known, and the pattern then doesn't match.
        if (heroes.FirstOrDefault(static key => !BattleAssetLoader.Has<RoleAsset>(key)) is { } hero)
            throw new FormatException(BattleAssetLoader.Has<CardAsset>(hero) ? $"{hero} is a card, and stands behind a +" : $"{hero}: there is no such hero");
        if (cards.FirstOrDefault(static key => !BattleAssetLoader.Has<CardAsset>(key)) is { } card)
            throw new FormatException($"{card}: there is no such card");
        return Make(id, level, heroes, cards);
    }

    public static ClientTeamInfo Make(int id, int level, IEnumerable<string> heroes, IEnumerable<string> cards) => new()
    {
        TeamId = id,
        IsAI = true,
        TeamLevel = level,
        Roles = [.. heroes.Select(hero => new ClientRoleInfo(hero, level))],
        Cards = [.. cards.Select(card => new ClientCardInfo(card, level))],
    };
}
