using K7.BattleSystem;
using Scripts.GUI.Logic;

namespace GameHost.Rooms;

/// <summary>Brings two sides of a ranked match together: a player, and one of those who are always there.</summary>
internal static class Opponents
{
    private const int Near = 5;
    private const int HighestLevel = 15;
    private const int FirstScore = 1500;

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
        return Team(rival.heroes, rival.skills, Math.Clamp((int)Math.Round(levels) + (score - FirstScore) / PointsForLevel, 1, HighestLevel), other.TeamLevel);
    }

    public static ClientTeamInfo Team(IEnumerable<string> heroes, IEnumerable<string> skills, int cardLevel, int playerLevel) => new()
    {
        TeamId = 1, IsAI = true, TeamLevel = playerLevel,
        Roles = [.. heroes.Select(key => new ClientRoleInfo(key, cardLevel))],
        Cards = [.. skills.Select(key => new ClientCardInfo(key, cardLevel))],
    };
}

/// <summary>The best of those who are always there fight each other, too: on each day on which somebody wants to learn from them.</summary>
internal static class MastersMatch
{
    private const int Masters = 6;

    /// <summary>Some teams take ten minutes, which nobody watches.</summary>
    private const int LongestSeconds = 180;

    public static async Task OfToday(Host host)
    {
        if (host.Records.All<Rank>(Records.Everybody).Any(match => match.UidA >= Ladder.FirstRival && match.CreateAt.Date == host.UtcNow.Date))
            return;
        await BattleAssetLoader.InitASync();
        var masters = Standings.Of(host).Users.Where(user => user.UID >= Ladder.FirstRival).Take(Masters).ToArray();
        host.Random.Shuffle(masters);
        foreach (var pair in masters.Chunk(2))
        {
            var (a, b) = (Side(host, pair[0], 0), Side(host, pair[1], 1));
            var battle = new BattleRunner(null, a.Data!, b.Data!, "BattlePvp", null, host.Random.Next(), watched: true);
            if (battle.Run(LongestSeconds) is >= 0 and var winner)
                RankedResult.Record(host, a, b, winner, DirectProtoBufTools.Serialize(battle.Task.GetRecordData()!.Data));
        }
    }

    private static RoomPlayerInfo Side(Host host, RankUser master, int index)
    {
        var known = Opponents.Known(host, master);
        var team = Opponents.Team(known.heroes, known.skills, known.cardLevel, known.level);
        team.TeamId = index;
        return new() { Uid = master.UID, Name = master.Name, Avata = master.Avata, Index = index, Data = team };
    }
}
