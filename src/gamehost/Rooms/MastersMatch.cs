using K7.BattleSystem;

namespace GameHost.Rooms;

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
