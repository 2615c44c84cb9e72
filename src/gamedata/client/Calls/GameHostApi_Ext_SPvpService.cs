namespace K7.ServerAPI;

/// <summary>Ranked matches.</summary>
public static partial class GameHostApi_Ext_SPvpService
{
    public static partial Task<MatchResult> AgreeFriendFightRequest(this GameHostApi api, int he, params object[] members);
    [Flying] public static partial Task<MatchResult> BeginMatch(this GameHostApi api, params object[] members);
    [Flying] public static partial Task BeginMatch1(this GameHostApi api, params object[] members);
    public static partial Task<SMsgCreateSpvpRoom> CreateSPvpMatchRoom(this GameHostApi api, CMsgCreateSpvpRoom res, params object[] members);
    public static partial Task<byte[]> DownloadBytesFromOss(this GameHostApi api, string ossPath, params object[] members);
    public static partial Task<RankRecordDTO> DownloadRankReplay(this GameHostApi api, int rankid, params object[] members);
    public static partial Task<List<RunningMatchRoomInfo>> GetAllRunningMatchRooms(this GameHostApi api, params object[] members);
    public static partial Task<List<BattleReplay>> GetBattleReplays(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<RankUser> GetOrCreateRankUser(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<string> GetRankRanking(this GameHostApi api, params object[] members);
    public static partial Task<RankListDTO> GetRankRecord(this GameHostApi api, int page, params object[] members);
    [Flying] public static partial Task<RoomInfo> GetRoomInfo(this GameHostApi api, int id, params object[] members);
    public static partial Task<RankListDTO> GetTopRankRecord(this GameHostApi api, int page, params object[] members);
    public static partial Task<List<RankUser>> GetTopRankUsers(this GameHostApi api, params object[] members);
    public static partial Task<bool> RankWin(this GameHostApi api, params object[] members);
    public static partial Task<int> RefuseFriendFightRequest(this GameHostApi api, int he, params object[] members);
    public static partial Task<MatchResult> RequestFriendFight(this GameHostApi api, int uid, params object[] members);
    public static partial Task<int> StopFriendFightRequest(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<int> StopMatch(this GameHostApi api, params object[] members);
}
