using Microsoft.Data.Sqlite;

namespace GameHost.Rooms;

/// <summary>What a ranked match changes: both scores, the records, and what the winner gets.</summary>
internal static class RankedResult
{
    /// <summary>A flag of the day: matches for which the player hasn't taken his share yet.</summary>
    public const string UnpaidMatch = "rank_unpaid";

    /// <summary>Points that go from the loser to the winner.</summary>
    public const int Stake = 20;

    /// <summary>Older ones can't be watched any more.</summary>
    private const int MostReplays = 100;

    /// <summary>Until it is counted, the match is one that its player has lost with the host.</summary>
    public static async Task Expect(Host host, RoomPlayerInfo a, RoomPlayerInfo b)
    {
        using var turn = await Turn.Begin(host, null);
        host.Records.Put(a.Uid, "", new BegunMatch { Player = a, Rival = b });
        turn.Commit(-1, nameof(BegunMatch), null);
    }

    /// <summary>Matches in whose middle the last host ended without a word.</summary>
    public static async Task CountLost(Host host)
    {
        try
        {
            foreach (var (_, match) in host.Records.OfAllOwners<BegunMatch>())
                await Count(host, match.Player!, match.Rival!, match.Rival!.Data!.TeamId, null);
        }
        catch (SqliteException) when (host.Database.IsFull)
        {
            // The next one counts them. Players are told of the disk when they log in.
        }
    }

    public static async Task Count(Host host, RoomPlayerInfo a, RoomPlayerInfo b, int winningTeam, byte[]? replay)
    {
        using var turn = await Turn.Begin(host, null);
        host.Records.Remove<BegunMatch>(a.Uid, "");
        var match = Record(host, a, b, winningTeam, replay);
        host.Records.Put(a.Uid, match.Id, new FinishedMatch { IsWon = match.WinnerUid == a.Uid });
        turn.Commit(-1, "RankedMatch", null);
    }

    /// <summary>What others see of it.</summary>
    public static Rank Record(Host host, RoomPlayerInfo a, RoomPlayerInfo b, int winningTeam, byte[]? replay)
    {
        var standings = Standings.Of(host);
        var (userA, userB) = (standings.Users.Find(user => user.UID == a.Uid)!, standings.Users.Find(user => user.UID == b.Uid)!);
        var (winner, loser) = winningTeam == a.Data!.TeamId ? (userA, userB) : (userB, userA);
        var match = new Rank
        {
            Id = host.Records.NextId<Rank>(), UidA = a.Uid, UidB = b.Uid, PreScoreA = userA.Score, PreScoreB = userB.Score,
            WinnerUid = winner.UID, LoserUid = loser.UID, Winner = winningTeam, CreateAt = host.UtcNow,
            PickHeroesA = Keys(a, heroes: true), PickHeroesB = Keys(b, heroes: true), PickSkillsA = Keys(a, heroes: false), PickSkillsB = Keys(b, heroes: false),
        };
        match.BattleReplayPath = replay is null ? "" : match.Id.ToString(CultureInfo.InvariantCulture);
        Move(winner, Stake, match);
        Move(loser, -Stake, match);
        standings.Keep(winner);
        standings.Keep(loser);
        (match.PostScoreA, match.PostScoreB) = (userA.Score, userB.Score);
        host.Records.Put(Records.Everybody, match.Id, match);
        if (replay is not null)
            host.Records.Put(Records.Everybody, match.Id, new StoredReplay { Zip = KXPackTool.DeflateZip(replay), TeamA = a.Data, TeamB = b.Data });
        host.Records.Remove<StoredReplay>(Records.Everybody, match.Id - MostReplays);
        return match;
    }

    /// <summary>What the player has of matches that ended since his last call. It goes to him with the answer of this one.</summary>
    public static void Deliver(Host host, int uid, GameData data)
    {
        foreach (var match in host.Records.All<FinishedMatch>(uid))
        {
            data.AddDailyFlag(UnpaidMatch, 1);
            if (!match.IsWon)
                continue;
            data.AddDailyFlag(DailyTaskNode.WIN_RANK, 1);
            data.Count("win_rank");
            new Grants(host.Random).Give(data, KeyValuesBean.GetString("win_rank"));
        }
        host.Records.RemoveAll<FinishedMatch>(uid);
    }

    private static void Move(RankUser user, int points, Rank match)
    {
        user.Score = Math.Max(0, user.Score + points);
        user.HighestScore = Math.Max(user.HighestScore, user.Score);
        (user.LastRankId, user.LastRankAt) = (match.Id, match.CreateAt);
        if (points > 0)
        {
            user.Win++;
            user.MaxWinStreak = Math.Max(user.MaxWinStreak, ++user.WinStreak);
            user.LoseStreak = 0;
        }
        else
        {
            user.Lose++;
            user.MaxLoseStreak = Math.Max(user.MaxLoseStreak, ++user.LoseStreak);
            user.WinStreak = 0;
        }
    }

    private static string Keys(RoomPlayerInfo player, bool heroes) =>
        string.Join('#', heroes ? player.Data!.Roles.Select(role => role.RoleKey) : player.Data!.Cards.Select(card => card.CardKey));
}

/// <summary>A ranked match that has no result yet.</summary>
public sealed class BegunMatch
{
    public RoomPlayerInfo? Player { get; set; }
    public RoomPlayerInfo? Rival { get; set; }
}

/// <summary>A ranked match from which its player has got nothing yet.</summary>
public sealed class FinishedMatch
{
    public bool IsWon { get; set; }
}
