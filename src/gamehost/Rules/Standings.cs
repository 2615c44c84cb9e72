/*
 * Loads the ranking from the records that all players share and keeps it in memory as a sorted
 * list. Of is the way in: it fills an empty ranking with rivals from the content before handing it
 * out. Find gives a player's entry, creating it on first use, and Keep writes an entry back after
 * a change. Keep doesn't sort, so a changed score moves its entry only at the next sort.
 */
namespace GameHost.Rules;

/// <summary>Who stands where in ranked matches, the best first.</summary>
internal sealed class Standings
{
    /// <summary>Everybody begins with it.</summary>
    public const int FirstScore = 1500;

    private const int RivalsHere = 20;

    private readonly Records records;

    private Standings(Records records)
    {
        this.records = records;
        Users = records.All<RankUser>(Records.Everybody);
        // Nobody wins or loses here without a fight.
        Users.ForEach(static user => (user.RealWin, user.RealLose) = (user.Win, user.Lose));
        Sort();
    }

    public List<RankUser> Users { get; }

    public static Standings Of(Host host)
    {
        var standings = new Standings(host.Records);
        if (standings.Users.Count == 0)
        {
            var rivals = host.Content.Rivals.Take(RivalsHere).ToList();
            for (var i = 0; i < rivals.Count; i++)
            {
                // With 20 rivals the first leads by 250 and scores 1750, the eleventh gets 1500
                // and the last 1275. A lead also becomes extra wins and a deficit extra losses,
                // one for each whole stake.
                var lead = (rivals.Count / 2 - i) * 25;
                standings.Add(new()
                {
                    UID = Ladder.FirstRival + i,
                    Name = rivals[i].name,
                    Avata = rivals[i].head,
                    Level = rivals[i].level,
                    Score = FirstScore + lead,
                    Win = rivals[i].level + Math.Max(0, lead / RankedResult.Stake),
                    Lose = rivals[i].level + Math.Max(0, -lead / RankedResult.Stake),
                });
            }
            // Add neither sorts nor sets RealWin and RealLose. Reading the stored rivals again
            // does both.
            standings = new(host.Records);
        }
        return standings;
    }

    public RankUser Find(int uid, GameData data)
    {
        if (Users.Find(known => known.UID == uid) is not { } user)
        {
            user = Add(new() { UID = uid, Score = FirstScore, HighestScore = FirstScore });
            Sort();
        }
        // Entries carry a copy of name, head and level, which is written only when it differs from
        // the player's.
        if ((user.Name, user.Avata, user.Level) != (data.Name, data.Head, data.Level))
        {
            (user.Name, user.Avata, user.Level) = (data.Name, data.Head, data.Level);
            Keep(user);
        }
        return user;
    }

    public void Keep(RankUser user) => records.Put(Records.Everybody, user.UID, user);

    private RankUser Add(RankUser user)
    {
        user.Id = records.NextId<RankUser>();
        user.HighestScore = Math.Max(user.HighestScore, user.Score);
        Users.Add(user);
        Keep(user);
        return user;
    }

    /// <summary>
    /// Swapping a and b puts higher scores first. On equal scores the lower id leads, which keeps
    /// the order fixed, as List.Sort alone doesn't for equals.
    /// </summary>
    private void Sort() => Users.Sort((a, b) => (b.Score, a.Id).CompareTo((a.Score, b.Id)));
}
