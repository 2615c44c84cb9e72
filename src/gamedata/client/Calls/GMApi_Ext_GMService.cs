using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>What game masters may do.</summary>
public static class GMApi_Ext_GMService
{
    public static Task<bool> SendSystemMsgAll(this GMApi api, string content, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(SendSystemMsgAll), content, CallDetail.Flying, members: members);
}
