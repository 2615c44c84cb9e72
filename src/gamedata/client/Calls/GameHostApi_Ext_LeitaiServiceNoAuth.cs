using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The arena, without a login.</summary>
public static class GameHostApi_Ext_LeitaiServiceNoAuth
{
    public static Task ResetAllLeitaiInfoNoAuth(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(ResetAllLeitaiInfoNoAuth), CallDetail.Flying, members: members);
}
