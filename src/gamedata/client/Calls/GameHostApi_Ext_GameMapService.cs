using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Story maps.</summary>
public static class GameHostApi_Ext_GameMapService
{
    public static Task DeleteGameMapSave(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(DeleteGameMapSave), CallDetail.Main, members: members);

    public static Task<ServerStoryResult> ExecuteServerStory(this GameHostApi api, string luaFile, string func, params object[] members) =>
        api.RpcClient!.Expect<ServerStoryResult>().CallAsync2(nameof(ExecuteServerStory), luaFile, func, CallDetail.Main, members: members);

    public static Task<int> UpdateGameMapInfo(this GameHostApi api, CMsgGameMapUpdate req, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(UpdateGameMapInfo), req, CallDetail.Main, members: members);
}
