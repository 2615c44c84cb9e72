using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Ranked matches.</summary>
public static class GameHostApi_Ext_SPvpService
{
    public static Task<MatchResult> AgreeFriendFightRequest(this GameHostApi api, int he, params object[] members) =>
        api.RpcClient!.Expect<MatchResult>().CallAsync1(nameof(AgreeFriendFightRequest), he, CallDetail.Main, members: members);

    public static Task<MatchResult> BeginMatch(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<MatchResult>().CallAsync0(nameof(BeginMatch), CallDetail.Flying, members: members);

    public static Task BeginMatch1(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(BeginMatch1), CallDetail.Flying, members: members);

    public static Task<SMsgCreateSpvpRoom> CreateSPvpMatchRoom(this GameHostApi api, CMsgCreateSpvpRoom res, params object[] members) =>
        api.RpcClient!.Expect<SMsgCreateSpvpRoom>().CallAsync1(nameof(CreateSPvpMatchRoom), res, CallDetail.Main, members: members);

    public static Task<byte[]> DownloadBytesFromOss(this GameHostApi api, string ossPath, params object[] members) =>
        api.RpcClient!.Expect<byte[]>().CallAsync1(nameof(DownloadBytesFromOss), ossPath, CallDetail.Main, members: members);

    public static Task<RankRecordDTO> DownloadRankReplay(this GameHostApi api, int rankid, params object[] members) =>
        api.RpcClient!.Expect<RankRecordDTO>().CallAsync1(nameof(DownloadRankReplay), rankid, CallDetail.Main, members: members);

    public static Task<List<RunningMatchRoomInfo>> GetAllRunningMatchRooms(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<RunningMatchRoomInfo>>().CallAsync0(nameof(GetAllRunningMatchRooms), CallDetail.Main, members: members).OrEmpty();

    public static Task<List<BattleReplay>> GetBattleReplays(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<BattleReplay>>().CallAsync0(nameof(GetBattleReplays), CallDetail.Main, members: members).OrEmpty();

    public static Task<RankUser> GetOrCreateRankUser(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<RankUser>().CallAsync0(nameof(GetOrCreateRankUser), CallDetail.Flying, members: members);

    public static Task<string> GetRankRanking(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync0(nameof(GetRankRanking), CallDetail.Flying, members: members);

    public static Task<RankListDTO> GetRankRecord(this GameHostApi api, int page, params object[] members) =>
        api.RpcClient!.Expect<RankListDTO>().CallAsync1(nameof(GetRankRecord), page, CallDetail.Main, members: members);

    public static Task<RoomInfo> GetRoomInfo(this GameHostApi api, int id, params object[] members) =>
        api.RpcClient!.Expect<RoomInfo>().CallAsync1(nameof(GetRoomInfo), id, CallDetail.Flying, members: members);

    public static Task<RankListDTO> GetTopRankRecord(this GameHostApi api, int page, params object[] members) =>
        api.RpcClient!.Expect<RankListDTO>().CallAsync1(nameof(GetTopRankRecord), page, CallDetail.Main, members: members);

    public static Task<List<RankUser>> GetTopRankUsers(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<RankUser>>().CallAsync0(nameof(GetTopRankUsers), CallDetail.Main, members: members).OrEmpty();

    public static Task<bool> RankWin(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync0(nameof(RankWin), CallDetail.Main, members: members);

    public static Task<int> RefuseFriendFightRequest(this GameHostApi api, int he, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(RefuseFriendFightRequest), he, CallDetail.Main, members: members);

    public static Task<MatchResult> RequestFriendFight(this GameHostApi api, int uid, params object[] members) =>
        api.RpcClient!.Expect<MatchResult>().CallAsync1(nameof(RequestFriendFight), uid, CallDetail.Main, members: members);

    public static Task<int> StopFriendFightRequest(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(StopFriendFightRequest), CallDetail.Main, members: members);

    public static Task<int> StopMatch(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(StopMatch), CallDetail.Flying, members: members);
}
