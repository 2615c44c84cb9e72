namespace GameHost.Services;

/// <summary>Ranked matches: standings, records, and the search for an opponent.</summary>
[KXService("GameHost")]
public sealed class RankService : PlayerService
{
    private const int PageSize = 10;
    private const int NoOpponent = 2010;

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
    public RankListDTO GetRankRecord(int page) => Page(isOwn: true, page);

    [KXSMethod]
    public async Task<RankListDTO> GetTopRankRecord(int page)
    {
        await MastersMatch.OfToday(Host);
        return Page(isOwn: false, page);
    }

    [KXSMethod]
    public RankRecordDTO? DownloadRankReplay(int rankid) => Host.Records.Get<StoredReplay>(Records.Everybody, rankid)?.Open();

    [KXSMethod]
    public List<BattleReplay> GetBattleReplays() => Host.Records.All<BattleReplay>(Records.Everybody);

    /// <summary>Replays by the name that their match has, never a path.</summary>
    [KXSMethod]
    public byte[]? DownloadBytesFromOss(string ossPath) =>
        int.TryParse(ossPath, out var match) ? Host.Records.Get<StoredReplay>(Records.Everybody, match)?.Open().data : null;

    /// <summary>The battle that the player left, or a new one.</summary>
    [KXSMethod]
    public MatchResult BeginMatch() => Pair()();

    /// <summary>The answer comes as a push, since a search takes its time.</summary>
    [KXSMethod]
    public void BeginMatch1()
    {
        var (uid, connection, begin) = (Uid, Connection, Pair());
        Turn.Afterwards(() => Host.Matches.Search(uid, begin, match => Pushes.Send(connection, "BeginMatchResult", match)));
    }

    [KXSMethod]
    public int StopMatch() => Host.Matches.StopSearch(Uid) ? RankReturnCode.MATCH_STOP_SUCCESS : RankReturnCode.MATCH_ALREADY_IN_STOP_MATCH;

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
    public RoomInfo? GetRoomInfo(int id) => Host.Matches.Rooms.FirstOrDefault(room => room.RoomId == id && room.CreatorUid == Uid);

    [KXSMethod]
    public List<RunningMatchRoomInfo> GetAllRunningMatchRooms() => [.. Host.Matches.Rooms.Select(room => new RunningMatchRoomInfo
    {
        Id = room.RoomId, RoomName = room.RoomName, CreatorUid = room.CreatorUid, CreatorName = room.CreatorName, PlayerCount = room.PlayerCount,
    })];

    /// <summary>In which the player and an opponent choose their cards. All of them are equally good there.</summary>
    [KXSMethod]
    public SMsgCreateSpvpRoom CreateSPvpMatchRoom(CMsgCreateSpvpRoom res)
    {
        if (Host.Matches.Running(Uid) is not null)
            return new() { Code = ServerCode.ERROR, Msg = "上一场论剑还没有打完" };
        var terms = new ExtraRoomInfo { IsFairMode = true };
        var own = Opponents.Team(Unlocked(GameCardType.HERO), Unlocked(GameCardType.SKILL), terms.FairLevel, Data.Level);
        if (own.Roles.Count < Cards.InDeck || own.Cards.Count < Cards.InDeck)
            return new() { Code = ServerCode.ERROR, Msg = "侠客与武学各需四张，方可点将论剑" };
        (own.TeamId, own.IsAI) = (0, false);
        var opponent = FindOpponent();
        var all = Opponents.Team(All(GameCardType.HERO), All(GameCardType.SKILL), terms.FairLevel, Data.Level);
        var known = Opponents.Known(Host, opponent);
        var room = Host.Matches.Choose(Me(own), Opponent(opponent, all), [.. known.heroes, .. known.skills], terms);
        return new() { Code = ServerCode.OK, RoomId = room.RoomId, Info = room };

        IEnumerable<string> All(GameCardType type) => Gamecard.GetAllCards().Where(card => card.Type == type).Select(card => card.key!);
        IEnumerable<string> Unlocked(GameCardType type) => All(type).Where(key => Data.GetCurLevel(key, (int)type) > 0);
    }

    /// <returns>Opens the battle's room.</returns>
    private Func<MatchResult> Pair()
    {
        var deck = Data.SelectedRankTeamIndex;
        if (!Cards.IsFull(Data, deck))
            return static () => new() { RtnCode = RankReturnCode.MATCH_ERROR };
        var opponent = FindOpponent();
        var team = Opponents.Team(Data, deck);
        var (me, he) = (Me(team), Opponent(opponent, Opponents.TeamAgainst(Opponents.Known(Host, opponent), team, GetOrCreateRankUser().Score)));
        return () => Host.Matches.Fight(me, he);
    }

    private RankUser FindOpponent()
    {
        var standings = Standings.Of(Host);
        return Opponents.Find(standings, standings.Find(Uid, Data), Host.Random);
    }

    private RoomPlayerInfo Me(ClientTeamInfo team) => new() { Uid = Uid, Name = Data.Name, Avata = Data.Head, Data = team };

    private static RoomPlayerInfo Opponent(RankUser user, ClientTeamInfo team) =>
        new() { Uid = user.UID, Name = user.Name, Avata = user.Avata, Index = 1, IsReady = true, Data = team };

    /// <summary>One more than a page shows, so that the client knows whether there is another.</summary>
    private RankListDTO Page(bool isOwn, int page)
    {
        var matches = Host.Records.All<Rank>(Records.Everybody).Where(match => (match.UidA == Uid || match.UidB == Uid) == isOwn);
        var list = matches.OrderByDescending(match => match.Id).Skip(Math.Max(page, 0) * PageSize).Take(PageSize + 1).ToList();
        var uids = list.SelectMany(match => (int[])[match.UidA, match.UidB]).ToHashSet();
        return new() { list = list, users = Standings.Of(Host).Users.Where(user => uids.Contains(user.UID)).ToDictionary(user => user.UID) };
    }
}
