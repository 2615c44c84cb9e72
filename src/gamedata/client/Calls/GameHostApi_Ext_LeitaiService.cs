using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The arena.</summary>
public static class GameHostApi_Ext_LeitaiService
{
    public static Task AddLeitaiTicket(this GameHostApi api, int count, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(AddLeitaiTicket), count, CallDetail.Main, members: members);

    public static Task<Dictionary<int, LeitaiInfo>> GetLeitaiInfoList(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<Dictionary<int, LeitaiInfo>>().CallAsync0(nameof(GetLeitaiInfoList), CallDetail.Main, members: members).OrEmpty();

    public static Task<LeitaiInfo> GetOrCreateLeitaiInfo(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<LeitaiInfo>().CallAsync0(nameof(GetOrCreateLeitaiInfo), CallDetail.Flying, members: members);

    public static Task ResetAllLeitaiInfo(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(ResetAllLeitaiInfo), CallDetail.Main, members: members);

    public static Task<LeitaiRetCode> UpdateLeitaiTeamInfo(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<LeitaiRetCode>().CallAsync0(nameof(UpdateLeitaiTeamInfo), CallDetail.Main, members: members);

    public static Task<LeitaiRetCode> UseLeitaiTicket(this GameHostApi api, int heUid, params object[] members) =>
        api.RpcClient!.Expect<LeitaiRetCode>().CallAsync1(nameof(UseLeitaiTicket), heUid, CallDetail.Main, members: members);
}
