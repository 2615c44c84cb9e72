using Scripts.GUI.Logic;

namespace GameHost.Rooms;

/// <summary>Brings two sides of a ranked match together: a player, and one of those who are always there.</summary>
internal static class Opponents
{
    private const int Near = 5;
    private const int HighestLevel = 15;

    /// <summary>Above the first score, opponents have a card level more for so many points; below it, one less.</summary>
    private const int PointsForLevel = 50;

    /// <summary>Somebody whose score is near.</summary>
    public static RankUser Find(Standings standings, RankUser player, Random random)
    {
        var near = standings.Users.Where(user => user.UID >= Ladder.FirstRival).OrderBy(user => Math.Abs(user.Score - player.Score)).Take(Near).ToList();
        return near[random.Next(near.Count)];
    }

    public static Rival Known(Host host, RankUser opponent) => host.Content.Rivals[opponent.UID - Ladder.FirstRival];

    /// <summary>One of the player's decks, as it fights.</summary>
    public static ClientTeamInfo Team(GameData data, int deck)
    {
        var orb = data.GetEquippedSynchroOrbByTeamIndex(deck);
        var team = BattleFactoryServer.CreateTeamInfo(data, data.GetDeckRoleCards(deck), data.GetDeckSkillCards(deck), data.Level, orb?.UUID);
        team.ValueDict = BattleFactoryServer.GetOrbEffect(orb);
        return team;
    }

    /// <summary>His own deck, with cards about as good as those of the other side.</summary>
    public static ClientTeamInfo TeamAgainst(Rival rival, ClientTeamInfo other, int score)
    {
        var levels = other.Roles.Select(role => role.Level).Concat(other.Cards.Select(card => card.Level)).Average();
        return Team(rival.heroes, rival.skills, Math.Clamp((int)Math.Round(levels) + (score - Standings.FirstScore) / PointsForLevel, 1, HighestLevel), other.TeamLevel);
    }

    public static ClientTeamInfo Team(IEnumerable<string> heroes, IEnumerable<string> skills, int cardLevel, int playerLevel) => new()
    {
        TeamId = 1, IsAI = true, TeamLevel = playerLevel,
        Roles = [.. heroes.Select(key => new ClientRoleInfo(key, cardLevel))],
        Cards = [.. skills.Select(key => new ClientCardInfo(key, cardLevel))],
    };
}
