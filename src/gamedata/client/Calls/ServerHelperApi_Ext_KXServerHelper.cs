using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Plug-ins of the servers.</summary>
public static class ServerHelperApi_Ext_KXServerHelper
{
    public static Task<Dictionary<string, string>> GetGameHostPlugInMd5(this ServerHelperApi api, params object[] members) =>
        api.RpcClient!.Expect<Dictionary<string, string>>().CallAsync0(nameof(GetGameHostPlugInMd5), CallDetail.Flying, members: members).OrEmpty();

    public static Task UpdateData(this ServerHelperApi api, string file, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(UpdateData), file, CallDetail.Flying, members: members);

    public static Task UpdateGameHostPlugIn(this ServerHelperApi api, string file, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(UpdateGameHostPlugIn), file, CallDetail.Flying, members: members);
}
