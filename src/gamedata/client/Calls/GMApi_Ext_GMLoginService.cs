using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The way in for game masters.</summary>
public static class GMApi_Ext_GMLoginService
{
    public static Task<SMsgLogin> GMLogin(this GMApi api, string username, string password, params object[] members) =>
        api.RpcClient!.Expect<SMsgLogin>().CallAsync2(nameof(GMLogin), username, password, CallDetail.Flying, members: members);

    public static Task<int> GMTokenLogin(this GMApi api, string token, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(GMTokenLogin), token, CallDetail.Flying, members: members);
}
