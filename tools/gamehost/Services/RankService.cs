namespace GameHost.Services;

/// <summary>Ranked matches: standings, records, and the search for an opponent.</summary>
[KXService("GameHost")]
public sealed class RankService : PlayerService
{
    private const int PageSize = 10;

    [KXSMethod]
    public RankUser GetOrCreateRankUser() => Standings.Of(Host).Find(Uid, Data);

    /// <summary>The player's place.</summary>
    [KXSMethod]
    public string GetRankRanking()
    {
        var standings = Standings.Of(Host);
        return (standings.Users.IndexOf(standings.Find(Uid, Data)) + 1).ToString(CultureInfo.InvariantCulture);
    }

    [KXSMethod]
    public List<RankUser> GetTopRankUsers() => [.. Standings.Of(Host).Users.Take(100)];

    [KXSMethod]
    public RankListDTO GetRankRecord(int page) => Page(Host.Records.All<Rank>(Records.Everybody).Where(match => match.UidA == Uid || match.UidB == Uid), page);

    [KXSMethod]
    public RankListDTO GetTopRankRecord(int page) => Page(Host.Records.All<Rank>(Records.Everybody), page);

    [KXSMethod]
    public RankRecordDTO? DownloadRankReplay(int rankid) => Host.Records.Get<StoredReplay>(Records.Everybody, rankid)?.Open();

    [KXSMethod]
    public List<BattleReplay> GetBattleReplays() => Host.Records.All<BattleReplay>(Records.Everybody);

    /// <summary>Replays by the name that their match has, never a path.</summary>
    [KXSMethod]
    public byte[]? DownloadBytesFromOss(string ossPath) =>
        int.TryParse(ossPath, out var match) ? Host.Records.Get<StoredReplay>(Records.Everybody, match)?.Data : null;

    [KXSMethod]
    public MatchResult BeginMatch() => new() { RtnCode = NoOpponent };

    /// <summary>The answer comes as a push, since a search may take its time.</summary>
    [KXSMethod]
    public void BeginMatch1()
    {
        var connection = Connection;
        Turn.Afterwards(() => Pushes.Send(connection, "BeginMatchResult", new MatchResult { RtnCode = NoOpponent }));
    }

    [KXSMethod]
    public int StopMatch() => 2007;

    [KXSMethod]
    public bool RankWin() => false;

    // Fights with friends need a second player at the same host.

    [KXSMethod]
    public MatchResult RequestFriendFight(int uid) => new() { RtnCode = NoOpponent };

    [KXSMethod]
    public MatchResult AgreeFriendFightRequest(int he) => new() { RtnCode = NoOpponent };

    [KXSMethod]
    public int RefuseFriendFightRequest(int he) => 0;

    [KXSMethod]
    public int StopFriendFightRequest() => 0;

    [KXSMethod]
    public RoomInfo? GetRoomInfo(int id) => null;

    [KXSMethod]
    public List<RunningMatchRoomInfo> GetAllRunningMatchRooms() => [];

    [KXSMethod]
    public SMsgCreateSpvpRoom CreateSPvpMatchRoom(CMsgCreateSpvpRoom res) => new() { Code = ServerCode.ERROR, Msg = "这里没有第二位大侠" };

    private const int NoOpponent = 2010;

    /// <summary>One more than a page shows, so that the client knows whether there is another.</summary>
    private static RankListDTO Page(IEnumerable<Rank> matches, int page)
    {
        var list = matches.OrderByDescending(match => match.Id).Skip(Math.Max(page, 0) * PageSize).Take(PageSize + 1).ToList();
        var uids = list.SelectMany(match => (int[])[match.UidA, match.UidB]).ToHashSet();
        return new() { list = list, users = Standings.Of(Host).Users.Where(user => uids.Contains(user.UID)).ToDictionary(user => user.UID) };
    }
}
