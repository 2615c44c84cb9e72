using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The way into the game.</summary>
public static class GameHostApi_Ext_GameHostLoginService
{
    public static Task<GameHost_ServerInfo> GetGameHostServerInfo(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<GameHost_ServerInfo>().CallAsync0(nameof(GetGameHostServerInfo), CallDetail.Flying, members: members);

    public static Task<string> Notice(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync0(nameof(Notice), CallDetail.Flying, members: members);

    public static Task<GameHost_TokenLogin> TokenLogin(this GameHostApi api, string token, string analyticsExtra, params object[] members) =>
        api.RpcClient!.Expect<GameHost_TokenLogin>().CallAsync2(nameof(TokenLogin), token, analyticsExtra, CallDetail.Flying, members: members);
}
