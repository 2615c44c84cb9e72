using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The main road.</summary>
public static class GameHostApi_Ext_InfiniteTowerService
{
    public static Task<int> CalcIdleMoney(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(CalcIdleMoney), CallDetail.Main, members: members);

    public static Task<int> GatherIdleMoney(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(GatherIdleMoney), CallDetail.Main, members: members);

    public static Task<BonusMsgDTO> WinInfiniteFloor(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<BonusMsgDTO>().CallAsync0(nameof(WinInfiniteFloor), CallDetail.Main, members: members);
}
