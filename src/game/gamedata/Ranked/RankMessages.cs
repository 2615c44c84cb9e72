/*
 * Defines the numbers that ranked operations answer with, and the messages that carry their
 * results: the outcome of a search, the outcome of a match, a page of matches, and recorded bytes
 * with both teams. The codes are plain ints, as is MatchResult.RtnCode, so the compiler doesn't
 * tie one to the other. RankResult can also print itself, in a short form and in a longer one that
 * adds the teams.
 */
namespace RV58.Server.Shared;

/// <summary>What ranked operations answer.</summary>
public static class RankReturnCode
{
    public const int OK = 0;
    public const int BAN_PICK_FINISH = 1;
    public const int DISPATCH_BATTLE_COMPUTE_NOTIFY = 100;
    public const int INTERNAL_DATA_ERROR = 1100;
    public const int IS_INVAILD_USER = 1101;
    public const int BANPICK_TURN_ERROR = 1102;
    public const int MATCH_SUCCESS = 2000;
    public const int MATCH_ALREADY_IN_MATCH = 2001;
    public const int MATCH_ALREADY_IN_GAME = 2002;
    public const int MATCH_NO_DB_USER = 2003;
    public const int MATCH_TIMEOUT = 2004;
    public const int MATCH_SAVE_TO_DB_FAIL = 2005;
    public const int MATCH_CREATE_ROOM_FAIL = 2006;
    public const int MATCH_STOP_SUCCESS = 2007;
    public const int MATCH_ALREADY_IN_STOP_MATCH = 2008;
    public const int MATCH_ERROR = 2009;
    public const int MATCH_FRIEND_NOT_ONLINE = 2010;
    /// <summary>
    /// The numbers 2003 to 2010 occur a second time from here on, so a code can be read only
    /// together with the operation that answered it: 2004 is MATCH_TIMEOUT for a search, but
    /// NOT_ACTIVE_BANPICK_RANK during the picks.
    /// </summary>
    public const int RANKID_NOT_EXIST = 2003;
    public const int NOT_ACTIVE_BANPICK_RANK = 2004;
    public const int NOT_YOUR_RANK = 2005;
    public const int DUPLICATE_BAN = 2006;
    public const int MAX_BAN_LIMIT = 2007;
    public const int NOT_YOUR_TURN = 2008;
    public const int NOT_ACITVE_HERO = 2009;
    public const int HERO_BANNED = 2010;
    public const int DUPLICATE_PICK = 2011;
    public const int MAX_PICK_LIMIT = 2012;
    public const int NOT_ENOUGH_PICK_NUMBER = 2013;
    public const int BANPICK_TIMEOUT = 2014;
    public const int NOT_EXIST_RANKBATTLE = 2015;
    public const int SUBMIT_TIMEOUT = 2016;
    public const int NOT_READY_SUBMIT = 2017;
    public const int DUPLICATE_SUBMIT = 2018;
    /// <summary>
    /// Has the number of DUPLICATE_SUBMIT, so one switch can't hold a case for both.
    /// </summary>
    public const int ONE_GIVEUP = 2018;
    public const int NOT_READY_TASK = 3001;
    public const int DUPLICATE_TASK = 3002;
    public const int INVITE_CANCELED = 4001;
    public const int INVITE_SELF = 4002;
    public const int INVITE_REFUSED = 4003;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankResult
{
    public int RankId { get; set; }
    public int Winner { get; set; }
    public int WinnerStartScore { get; set; }
    public int WinnerEndScore { get; set; }
    public int Loser { get; set; }
    public int LoserStartScore { get; set; }
    public int LoserEndScore { get; set; }
    public string? WinnerTeam { get; set; }
    public string? LoserTeam { get; set; }

    /// <summary>
    /// The invariant culture keeps the text the same on any server, for example Rank:7; Winner:1,
    /// 1500 to 1520;Loser:2, 1500 to 1480.
    /// </summary>
    public override string ToString() => string.Create(System.Globalization.CultureInfo.InvariantCulture,
        $"Rank:{RankId}; Winner:{Winner}, {WinnerStartScore} to {WinnerEndScore};Loser:{Loser}, {LoserStartScore} to {LoserEndScore}");

    /// <summary>
    /// {this} calls ToString, so a change there shows here, too. A team that is null leaves nothing
    /// after its colon.
    /// </summary>
    public string ToCompleteStr() => $"{this}\r\nWinner team:{WinnerTeam}\r\nLoser team:{LoserTeam}";
}

/// <summary>What came of looking for an opponent.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class MatchResult
{
    public int RtnCode { get; set; }
    public RoomPlayerInfo? PlayerA { get; set; }
    public RoomPlayerInfo? PlayerB { get; set; }
    public ClientTeamInfo? TeamA { get; set; }
    public ClientTeamInfo? TeamB { get; set; }
    public RoomInfo? RInfo { get; set; }
}

/// <summary>A page of matches, and who fought them.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankListDTO
{
    /// <summary>
    /// protobuf-net writes nothing for an empty list, so a page without matches can arrive as null.
    /// </summary>
    public List<Rank>? list { get; set; }
    public Dictionary<int, RankUser>? users { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankRecordDTO
{
    public byte[]? data { get; set; }
    public ClientTeamInfo? teamA { get; set; }
    public ClientTeamInfo? teamB { get; set; }
}
